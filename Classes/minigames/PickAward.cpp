#include "minigames/PickAward.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kAwardWidth = 200;
constexpr int kOutline = 3;
constexpr Color3 kGrey {166, 166, 166};
constexpr Color4 kGreyText {150, 150, 150, 255};

struct Lines {
    std::string award {};
    std::string message {};
};

Lines countOf(int count, const std::string& thing)
{
    return {"+" + std::to_string(count), thing + (count == 1 ? "" : "s")};
}

// The first that holds. Parameters come before stop and all here, though not in the prize's type.
Lines linesOf(const PickPrize& prize)
{
    if (prize.pickAward >= 1)
        return countOf(prize.pickAward, "pick");
    if (prize.spinAward >= 1)
        return countOf(prize.spinAward, "spin");
    if (prize.coinAward >= 1)
        return {commaString(prize.coins(), false)};
    if (!prize.bonusAward.empty())
        return {"Bonus Game!", "Bonus!"};
    if (!prize.bonusParameters.empty())
        return {"", prize.bonusParameters.front()};
    return {"", prize.stopAward >= 1 ? "Stop" : "All"};
}
}

std::shared_ptr<PickAward> PickAward::create(
    const ConfigManager& config, const std::string& keyPrefix, const PickPrize& prize)
{
    const std::shared_ptr<PickAward> award(new PickAward);
    return award->build(config, keyPrefix, prize) ? award : nullptr;
}

bool PickAward::build(const ConfigManager& config, const std::string& keyPrefix, const PickPrize& prize)
{
    if (!prize.spriteName.empty()) {
        m_sprite = Sprite::create(prize.spriteName);
        if (!m_sprite) {
            log(LogLevel::Error, "", "PickAward::init:Error, unable to load award sprite: %s",
                prize.spriteName.c_str());
            return false;
        }
        m_sprite->setPosition({0, 0});
        addChild(m_sprite);
        return true;
    }
    const auto channel
        = [&](const char* name) { return static_cast<uint8_t>(config.getInt(keyPrefix + ".awardFontColor" + name)); };
    const Color4 color {channel("Red"), channel("Green"), channel("Blue"), channel("Alpha")};
    const std::string font = config.getString(keyPrefix + ".awardFontName");
    const int awardSize = config.getInt(keyPrefix + ".awardFontSize");
    const int messageSize = config.getInt(keyPrefix + ".messageFontSize");
    const Lines lines = linesOf(prize);
    if (prize.stopAward >= 1) {
        addLine(lines.message, font, messageSize, color, 0); // Never grey: it was not a prize to win.
        return true;
    }
    m_award = addLine(lines.award, font, awardSize, color, 0);
    resizeLabel(*m_award, kAwardWidth);
    m_award->setShadow();
    if (!lines.message.empty())
        m_message = addLine(
            lines.message, font, messageSize, color, static_cast<float>(-((awardSize / 2 + messageSize / 2) / 2)));
    return true;
}

std::shared_ptr<Text> PickAward::addLine(
    const std::string& text, const std::string& font, int size, Color4 color, float y)
{
    const auto line = Text::create(text, font, static_cast<float>(size));
    line->setAnchor({0.5f, 0.5f});
    line->setPosition({0, y});
    line->setTextColor(color);
    line->setOutline({0, 0, 0, 255}, kOutline);
    addChild(line);
    return line;
}

void PickAward::setDisabled(bool isDisabled)
{
    if (m_sprite)
        return m_sprite->setColor(isDisabled ? kGrey : kWhite);
    if (!isDisabled)
        return;
    for (const auto& line : {m_award, m_message})
        if (line)
            line->setTextColor(kGreyText);
}
