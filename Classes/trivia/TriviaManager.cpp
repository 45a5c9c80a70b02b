#include "trivia/TriviaManager.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "platform/PlatformLink.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "trivia/SlotBonusTriviaTsm.h"
#include "widgets/AssetFolder.h"

TriviaManager* TriviaManager::getInstance()
{
    static TriviaManager manager;
    return &manager;
}

TriviaManager::TriviaManager()
    : m_triviaCount(GameApplication::getConfigManager()->getInt("triviaCount"))
{
}

bool TriviaManager::loadTrivia()
{
    addSearchPath();
    return (m_specification && m_specification->getStatus() == ConfigStatus::Ready) || loadSpecs();
}

void TriviaManager::addSearchPath() const { addAssetFolder("Trivia"); }

bool TriviaManager::loadSpecs()
{
    const std::string version = GameApplication::getConfigManager()->getString("triviaSpecVersion");
    if (version.empty())
        return true;
    m_specification = std::make_shared<ConfigManager>("SpecsTrivia_" + version + ".json", "Config", kBrand);
    const ConfigManager& specification = *m_specification;
    if (specification.getStatus() != ConfigStatus::Ready)
        return false;
    for (const std::string& name : specification.getKeys("databases")) {
        const std::string prefix = "databases." + name;
        triviaData& database = m_databases[name] = {};
        database.questionsTableName = specification.getString(prefix + ".questionsTableName");
        database.statsTableName = specification.getString(prefix + ".statsTableName");
        database.triviaCount = specification.getInt(prefix + ".triviaCount");
        for (const std::string& category : specification.getKeys(prefix + ".categories"))
            database.categories[category] = specification.getString(prefix + ".categories." + category);
    }
    log("Loading Trivia version: %s", version.c_str());
    return true;
}

triviaData TriviaManager::getTriviaConfig(const std::string& database) const
{
    const std::string name = database.empty() ? "default" : database;
    log("getTriviaConfig: Using Trivia Database: %s", name.c_str());
    const auto found = m_databases.find(name);
    if (found != m_databases.end())
        return found->second;
    PlatformLink::fatalError("getTriviaConfig", 312, "Missing Trivia Database: " + name, "");
    return {};
}

std::string TriviaManager::getPageForCategory(const std::string& category, const std::string& database) const
{
    const triviaData config = getTriviaConfig(database);
    if (category.empty()) {
        log("TriviaManager: getPageForCategory: empty category");
        return "";
    }
    const auto page = config.categories.find(category);
    if (page != config.categories.end())
        return page->second;
    log("TriviaManager: getPageForCategory: category not found: %s", category.c_str());
    return "";
}

int TriviaManager::drawQuestion(const triviaData& database) const
{
    if (database.triviaCount > 0)
        return static_cast<int>(randomBits() % static_cast<uint32_t>(database.triviaCount));
    log(LogLevel::Error, "", "TriviaManager: no questions in %s", database.questionsTableName.c_str());
    return -1;
}

void TriviaManager::requestTrivia(SlotResultSet& results, int stop, const std::string& database) const
{
    const triviaData config = getTriviaConfig(database);
    if (!triviaEnabled())
        return log("requestTrivia: Trivia Disabled!");
    const int index = drawQuestion(config);
    if (index < 0)
        return;
    log("requestTrivia: index: %d for stop: %d", index, stop);
    PlatformLink::requestTrivia(results.weak_from_this(), stop, index, config.questionsTableName);
}

// The same for everybody on that day.
void TriviaManager::requestTriviaQoD(int32_t seed, SlotResultSet& results, int stop, const std::string& database) const
{
    const triviaData config = getTriviaConfig(database);
    if (!triviaEnabled())
        return log("requestTriviaQoD: Trivia Disabled!");
    if (config.triviaCount <= 0)
        return log(LogLevel::Error, "", "TriviaManager: no questions in %s", config.questionsTableName.c_str());
    const uint32_t index = SeededRNG(static_cast<uint32_t>(seed)).randMod(static_cast<uint32_t>(config.triviaCount));
    PlatformLink::requestTrivia(results.weak_from_this(), stop, static_cast<int>(index), config.questionsTableName);
}

void TriviaManager::requestTriviaTsm(
    const std::shared_ptr<SlotBonusTriviaTsm>& bonus, const std::string& database) const
{
    const triviaData config = getTriviaConfig(database);
    if (!triviaEnabled())
        return log("requestTriviaTsm: Trivia Disabled!");
    const int index = drawQuestion(config);
    if (index >= 0)
        PlatformLink::requestTriviaTsm(bonus, index, config.questionsTableName);
}

void TriviaManager::receivedTrivia(SlotResultSet& results, int stop, const TriviaQuestion_t& question) const
{
    results.addTrivia(stop, question);
}

void TriviaManager::requestTriviaData(int index, const std::string& database)
{
    const triviaData config = getTriviaConfig(database);
    m_isDataReceived = false;
    PlatformLink::requestTriviaData(index, ++m_dataRequest, config.questionsTableName);
}

void TriviaManager::receivedTriviaData(int request, const TriviaQuestion_t& question)
{
    if (request != m_dataRequest)
        return;
    m_data = question;
    m_isDataReceived = true;
}
