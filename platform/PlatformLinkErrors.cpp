#include "platform/PlatformLink.h"

#include "base/TimeHelpers.h"
#include "engine/Workers.h"
#include "platform/CloudCalls.h"
#include "platform/SignIn.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

void PlatformLink::fatalError(
    const std::string& where, int line, const std::string& message, const std::string& displayMessage)
{
    if (!SignIn::isGivenUp())
        post([=] { GameApplication::showFatalError(where, line, message, displayMessage); });
}

// A failure of this one is only logged: as a fatal error it would be reported in turn, without end.
void PlatformLink::logFatalError(
    const std::string& errorMessage, const std::string& displayMessage, const std::string& functionName, int line)
{
    const DataManager& player = *DataManager::getInstance();
    sendToFunction("logFatalError",
        jsonObject({{"UUID", player.getPlayerUUID()}, {"tablePrefix", getTablePrefix()},
            {"EpochDay", std::to_string(getEpochDay())}, {"ErrorMessage", errorMessage},
            {"DisplayMessage", displayMessage}, {"FacebookID", player.getFBUserID()},
            {"CognitoID", player.getPlayerID()}, {"FunctionName", functionName}, {"LineNumber", std::to_string(line)}}),
        {});
}

void PlatformLink::alertTheMothership(const std::string& message, const std::string& function, int line)
{
    sendToFunction("alertTheMothership",
        jsonObject({{"UUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", getTablePrefix()},
            {"AlertMessage", message}, {"AlertFunction", function}, {"AlertLineNumber", std::to_string(line)}}),
        {.line = 6174, .displayMessage = "Unable to send MS alert."});
}

void PlatformLink::logFeedback(const std::string& message)
{
    sendToFunction("logFeedback",
        jsonObject({{"playerUUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", getTablePrefix()},
            {"feedbackMessage", message}}),
        {.line = 6274, .displayMessage = "Unable to log player feedback."});
}

void PlatformLink::logPlayerEvent(const std::string& eventType, const std::string& eventDetail)
{
    sendToFunction("logPlayerEvent",
        jsonObject({{"playerUUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", getTablePrefix()},
            {"eventDetail", eventDetail}, {"eventType", eventType}}),
        {.line = 6356, .displayMessage = "Unable to log player event."});
}
