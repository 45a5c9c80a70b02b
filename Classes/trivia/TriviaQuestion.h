#pragma once

#include <string>

// One trivia question with its answers, as the cloud holds it.
struct TriviaQuestion_t {
    std::string question {};
    std::string answer_a {}; // The right one.
    std::string answer_b {};
    std::string answer_c {};
    std::string answer_d {};
    std::string followup {}; // Shown once the question is settled.
    std::string category {};
    int questionIndex = 0; // Its number in its database.
};
