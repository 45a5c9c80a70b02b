#pragma once

#include <map>
#include <memory>
#include <string>

#include "trivia/TriviaQuestion.h"

class ConfigManager;
class SlotBonusTriviaTsm;
class SlotResultSet;

// One set of numbered questions in the cloud.
struct triviaData {
    std::map<std::string, std::string> categories {}; // The picture behind the questions of each.
    std::string questionsTableName {};
    std::string statsTableName {};
    int triviaCount = 0; // Questions have the numbers below it.
};

// Decides which question is asked. An empty database name stands for "default". Questions come later, and are dropped
// when nobody waits for them any more.
class TriviaManager {
public:
    static TriviaManager* getInstance();

    bool loadTrivia(); // False when the specification can't be read.
    void addSearchPath() const;
    bool triviaEnabled() const { return m_triviaCount > 0; }
    triviaData getTriviaConfig(const std::string& database) const; // An unknown one is a fatal error.
    std::string getPageForCategory(const std::string& category, const std::string& database) const; // Or empty.

    // Answered into the result's stop, or to the bonus.
    void requestTrivia(SlotResultSet& results, int stop, const std::string& database) const;
    void requestTriviaQoD(int32_t seed, SlotResultSet& results, int stop, const std::string& database) const;
    void requestTriviaTsm(const std::shared_ptr<SlotBonusTriviaTsm>& bonus, const std::string& database) const;
    void receivedTrivia(SlotResultSet& results, int stop, const TriviaQuestion_t& question) const;

    // One question by its number. A later request makes the answer to an earlier one worthless.
    void requestTriviaData(int index, const std::string& database);
    void receivedTriviaData(int request, const TriviaQuestion_t& question);
    bool didReceiveTriviaData() const { return m_isDataReceived; }
    const TriviaQuestion_t& getTriviaData() const { return m_data; }

private:
    TriviaManager();
    bool loadSpecs();
    int drawQuestion(const triviaData& database) const; // -1 when there is none to ask.

    std::shared_ptr<ConfigManager> m_specification;
    std::map<std::string, triviaData> m_databases;
    int m_triviaCount; // The game's switch.
    int m_dataRequest = 0;
    bool m_isDataReceived = false;
    TriviaQuestion_t m_data;
};
