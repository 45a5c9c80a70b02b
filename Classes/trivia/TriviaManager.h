#pragma once

#include <memory>

class ConfigManager;

// Holds the trivia specification for whoever asks questions.
class TriviaManager {
public:
    static TriviaManager* getInstance();
    bool loadTrivia(); // False when the specification can't be read.

private:
    std::shared_ptr<ConfigManager> m_specification;
};
