#include "trivia/TriviaManager.h"

#include <string>

#include "base/Brand.h"
#include "engine/Files.h"
#include "platform/PlatformLink.h"
#include "shell/ConfigManager.h"
#include "shell/GameApplication.h"

TriviaManager* TriviaManager::getInstance()
{
    static TriviaManager manager;
    return &manager;
}

bool TriviaManager::loadTrivia()
{
    Files::addSearchPath(PlatformLink::fullPathToFile(std::string(kBrand) + "/Trivia"));
    if (m_specification && m_specification->getStatus() == ConfigStatus::Ready)
        return true;
    const std::string version = GameApplication::getConfigManager()->getString("triviaSpecVersion");
    m_specification = std::make_shared<ConfigManager>("SpecsTrivia_" + version + ".json", "Config", kBrand);
    return m_specification->getStatus() == ConfigStatus::Ready;
}
