#pragma once

#include "shell/LayeredScene.h"

// The question of the day is not there yet: whoever routes to it is told so.
class TriviaScene : public LayeredScene {
public:
    static std::shared_ptr<TriviaScene> creates(
        const std::string&, const std::string&, const std::string&, const std::string&)
    {
        return nullptr;
    }
};
