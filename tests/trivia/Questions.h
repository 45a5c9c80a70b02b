#pragma once

#include <gtest/gtest.h>

#include "cloud/LocalCloud.h"
#include "platform/PlatformLink.h"
#include "trivia/TriviaManager.h"

// Puts the same question into every row that a draw may ask for.
inline void loadQuestions(
    Item row = {{"question", textValue("Is it?")}, {"answer_a", textValue("Yes")}, {"answer_b", textValue("No")},
        {"answer_c", textValue("Perhaps")}, {"answer_d", textValue("Never")}, {"category", textValue("Science")}})
{
    EXPECT_TRUE(TriviaManager::getInstance()->loadTrivia());
    for (int i = 0; i < TriviaManager::getInstance()->getTriviaConfig("").triviaCount; ++i) {
        row["QuestionID"] = numberValue(i);
        LocalCloud::current()->put("TriviaQuestions", row);
    }
}
