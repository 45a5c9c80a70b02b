#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"
#include "minigames/PickPrizes.h"

class ConfigManager;
class Sprite;
class Text;

// Shows one prize of a pick game: a picture, or one or two lines of text. It can sit in one box only.
class PickAward : public Node {
public:
    static std::shared_ptr<PickAward> create(
        const ConfigManager& config, const std::string& keyPrefix, const PickPrize& prize); // Null without its picture.

    void setDisabled(bool isDisabled); // Grey: nobody opened its box.

private:
    PickAward() = default;
    bool build(const ConfigManager& config, const std::string& keyPrefix, const PickPrize& prize);
    std::shared_ptr<Text> addLine(const std::string& text, const std::string& font, int size, Color4 color, float y);

    std::shared_ptr<Sprite> m_sprite; // Null for a prize of text.
    std::shared_ptr<Text> m_award;
    std::shared_ptr<Text> m_message;
};
