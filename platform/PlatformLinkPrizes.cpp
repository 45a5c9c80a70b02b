#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "hud/HUDManager.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "prizes/PrizeOrder.h"
#include "prizes/PrizeWheelFlow.h"
#include "store/MS_MyPrizesNode.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kShippingKeys[]
    = {"shipName", "shipAddress1", "shipAddress2", "shipCity", "shipState", "shipZip", "shipCountry", "shipEmail"};

void addShippingAddress(JsonValue& payload)
{
    for (const char* key : kShippingKeys)
        payload.WithString(key, forCloud(DataManager::getInstance()->getProfileData(key)));
}

void setFlagLater(const std::string& name, bool hasSucceeded)
{
    post([=] { DataManager::getInstance()->setFlag(name, hasSucceeded ? 1 : 2); });
}

// Leaves when the device's file no longer has what the player gives for it: else the next start could order it again.
void sendOrder(
    const std::string& function, const JsonValue& payload, const std::function<void(bool hasSucceeded)>& onAnswer)
{
    const auto send = [=] {
        UnconfirmedFile::get().write();
        const bool hasSucceeded = changeByFunction(function, payload,
            {.headline = function + " call NOT successful", .errorName = function + " error"}, Delivery::AtMostOnce);
        post([=] { onAnswer(hasSucceeded); });
    };
    post([=] { startThread(function, send); }); // Behind the frame's own changes to the file.
}

// One of the functions on the stock of prizes.
struct StockQuestion {
    const char* function;
    const char* member; // Of the reply.
    FailureReport failure {};
    const char* unreadableMessage;
    Delivery delivery = Delivery::AtLeastOnce;
};

// Answers with a text, empty when there is none.
void ask(const StockQuestion& question, const std::string& prizeEvent, const std::string& prizeKey,
    const std::function<void(const std::string&)>& onText)
{
    const JsonValue payload = jsonObject(
        {{"prizeKey", prizeKey}, {"tablePrefix", PlatformLink::getTablePrefix()}, {"prizeEvent", prizeEvent}});
    startThread(question.function, [=] {
        const auto reply = askFunction(question.function, payload, question.failure, question.failure.line,
            question.unreadableMessage, question.delivery);
        post([=, text = reply ? textMember(reply->View(), question.member) : ""] { onText(text); });
    });
}
}

void PlatformLink::shipGoodsByEmail2(const std::string& prizeName, int prizeCost, const std::string& handlerEmail,
    const std::string& handlerTemplate, const std::string& customerTemplate, const std::string& emailSubject)
{
    JsonValue payload = jsonObject({{"playerUUID", DataManager::getInstance()->getPlayerUUID()},
        {"tablePrefix", getTablePrefix()}, {"prizeName", prizeName}});
    payload.WithInteger("prizeCost", prizeCost);
    payload.WithString("shipHandlerEmail", forCloud(handlerEmail));
    payload.WithString("customerTemplate", forCloud(customerTemplate));
    payload.WithString("handlerTemplate", forCloud(handlerTemplate));
    payload.WithString("emailSubject", forCloud(emailSubject));
    payload.WithString("derivedBucketName", forCloud(derivedBucketName()));
    addShippingAddress(payload);
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    sendOrder(
        "shipGoodsByEmail", payload, [=](bool hasSucceeded) { PrizeOrder::shipped(uuid, prizeCost, hasSucceeded); });
}

void PlatformLink::prizeWheelEmail(
    const std::string& prizeName, const std::string& prizeCode, const std::string& handlerEmail)
{
    JsonValue payload = jsonObject({{"playerUUID", DataManager::getInstance()->getPlayerUUID()},
        {"tablePrefix", getTablePrefix()}, {"prizeName", prizeName}, {"shipHandlerEmail", handlerEmail}});
    addShippingAddress(payload);
    payload.WithString("prizeCode", forCloud(prizeCode));
    sendOrder("prizeWheelEmail", payload, [](bool hasSucceeded) { PrizeWheelFlow::get().setOrdered(hasSucceeded); });
}

void PlatformLink::getRandomPrize(const std::string& prizeEvent, const std::string& prizeKey, bool isRetry)
{
    const FailureReport failure = {.headline = "getRandomPrize call NOT successful",
        .errorName = "getRandomPrize error",
        .line = 20021,
        .displayMessage = "Unable to get Random Prize.",
        .tellsFunctionError = false}; // Its table may be too busy.
    ask({.function = "getRandomPrize",
            .member = "Prize",
            .failure = toldOnce(failure, isRetry),
            .unreadableMessage = "Unable to retrieve Prize data.",
            .delivery = Delivery::AtMostOnce},
        prizeEvent, prizeKey, [](const std::string& prize) {
            log(LogLevel::Debug, kTag, "getRandomPrize: %s", prize.c_str());
            HUDManager::getInstance()->setSpecialPrize(prize);
        });
}

void PlatformLink::getPrizeInventoryCount(const std::string& prizeEvent, const std::string& prizeKey)
{
    constexpr const char* kMessage = "Unable to retrieve Prize inventory.";
    ask({.function = "countPrizes",
            .member = "PrizeCount",
            .failure = {.headline = "getPrizeInventoryCount call NOT successful",
                .errorName = "getPrizeInventoryCount error",
                .line = 20022,
                .displayMessage = kMessage,
                .tellsFunctionError = false},
            .unreadableMessage = kMessage},
        prizeEvent, prizeKey, [prizeEvent](const std::string& count) {
            if (count.empty())
                return;
            log(LogLevel::Debug, kTag, "getPrizeInventoryCount: %s %s", prizeEvent.c_str(), count.c_str());
            DataManager::getInstance()->setPrizeInventoryCount(prizeEvent, static_cast<int>(wholeNumber(count)));
        });
}

void PlatformLink::addPrizePlayer(const std::string& firstName, const std::string& lastName, const std::string& clubID,
    const std::string& dateOfBirth)
{
    JsonValue payload;
    payload.WithObject("queryStringParameters",
        jsonObject({{"playerUUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", getTablePrefix()},
            {"playerNameFirst", firstName}, {"playerNameLast", lastName}, {"playerClubID", clubID},
            {"playerDOB", dateOfBirth}}));
    startThread("addPlayer", [payload] {
        const auto reply = callFunction("addPlayer", payload,
            {.headline = "addPrizePlayer call NOT successful", .errorName = "addPrizePlayer error"});
        if (reply)
            log(LogLevel::Debug, kTag, "addPrizePlayer call successful");
        if (reply && !reply->functionError.empty())
            log(LogLevel::Error, kTag, "%s:  error in addPrizePlayer Lambda invokeResult: %s",
                reply->functionError.c_str(), reply->payload.View().WriteReadable().c_str());
        setFlagLater("addPrizePlayer", reply && reply->functionError.empty());
    });
}

void PlatformLink::saveRedeemablePrize(const std::string& prizeID, const std::string& prizeName, int prizeCost)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("saveRedeemablePrize", [=, date = getISO8601DateStampString()] {
        const bool isSaved = writeTableRow("RPrizes",
            {{"playerUUID", cloudText(uuid)}, {"creationDate", cloudText(date)}, {"prizeID", cloudText(prizeID)},
                {"prizeName", cloudText(prizeName)}, {"receivedDate", cloudText("none")},
                {"prizeCost", cloudNumber(prizeCost)}},
            {.headline = "saveRedeemablePrize call NOT successful",
                .errorName = "saveRedeemablePrize: DynamoDB error"});
        if (isSaved)
            log(LogLevel::Debug, kTag, "saveRedeemablePrize: %s %s", prizeID.c_str(), prizeName.c_str());
        setFlagLater("saveRedeemablePrize", isSaved);
    });
}

void PlatformLink::getPlayerPrizes(const std::shared_ptr<MS_MyPrizesNode>& page)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("getPlayerPrizes", [uuid, weak = std::weak_ptr<MS_MyPrizesNode>(page)] {
        const auto rows = queryTableRows("RPrizes", {"playerUUID", cloudText(uuid)},
            {.headline = "getPlayerPrizes call NOT successful", .errorName = "getPlayerPrizes: fail"});
        if (!rows)
            return;
        log(LogLevel::Debug, kTag, "Found %d Prizes.", static_cast<int>(rows->size()));
        std::vector<MyPrize> prizes;
        for (const CloudRow& row : *rows)
            prizes.push_back(
                {.name = valueAt(row, "prizeName").text, .receivedDate = valueAt(row, "receivedDate").text});
        if (!prizes.empty())
            post([weak, prizes] {
                if (const auto living = weak.lock())
                    living->addPrizes(prizes);
            });
        log(LogLevel::Debug, kTag, "getPlayerPrizes finished.");
    });
}
