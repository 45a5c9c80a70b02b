#pragma once

#include "shell/LayeredScene.h"

class ConfigManager;

// Video poker is not there yet: whoever routes to it is told so.
class CardPokerScene : public LayeredScene {
public:
    static std::shared_ptr<CardPokerScene> createc(
        const std::string&, const std::string&, const std::string&, const std::shared_ptr<ConfigManager>&)
    {
        return nullptr;
    }
};
