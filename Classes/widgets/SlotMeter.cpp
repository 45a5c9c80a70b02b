#include "widgets/SlotMeter.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "base/NumberFormat.h"
#include "base/SoundData.h"
#include "engine/BitmapText.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kTickSeconds = 1.0f / 30;
constexpr int kUltraSpinStyle = 2;
constexpr const char* kTailSound = "Main_Cr_Up_tail.ogg";

// How long a rise takes and sounds, by its size in bets.
struct creditData {
    int threshold; // -1: any.
    float seconds;
    const char* sound;
};
constexpr creditData kRollupTable[] = {
    {15, 0.36f, "Main_Cr_Up_1.ogg"},
    {60, 1.04f, "Main_Cr_Up_2.ogg"},
    {140, 1.37f, "Main_Cr_Up_3.ogg"},
    {360, 2.4f, "Main_Cr_Up_4.ogg"},
    {800, 5.5f, "Main_Cr_Up_5.ogg"},
    {1500, 8.2f, "Main_Cr_Up_6.ogg"},
    {3000, 11.0f, "Main_Cr_Up_7.ogg"},
    {6000, 16.45f, "Main_Cr_Up_8.ogg"},
    {-1, 22.0f, "Main_Cr_Up_9.ogg"},
};

// Smaller for long numbers, on the two texts whose frames are narrow.
void scaleToLength(BitmapText& text, size_t length)
{
    if (text.name() == "label_play")
        text.setScale(length >= 8 ? 0.6f : length == 7 ? 0.75f : 1);
    else if (text.name() == "label_multiple")
        text.setScale(length >= 6 ? 0.7f : length == 5 ? 0.9f : 1);
}
}

SlotMeter::SlotMeter(const std::shared_ptr<Node>& label, unsigned flags)
    : m_text(std::dynamic_pointer_cast<Text>(label))
    , m_bitmapText(std::dynamic_pointer_cast<BitmapText>(label))
    , m_flags(flags)
{
    if (m_text)
        m_fontSize = m_text->fontSize();
    else if (!m_bitmapText)
        log(LogLevel::Error, "", "SlotMeter: Unknown label class: %s", label ? label->description().c_str() : "none");
    setValue(0, true, false);
}

SlotMeter::~SlotMeter() { *m_isAlive = false; }

std::string SlotMeter::formatted() const
{
    if (m_flags & SlotMeterFlags::Price)
        return priceString(m_value);
    if (m_flags & SlotMeterFlags::PriceFraction)
        return priceStringFloat(m_value);
    if (m_flags & SlotMeterFlags::Decimal)
        return decimalString(m_value, 2);
    if (m_flags & SlotMeterFlags::TightComma)
        return tightCommaString(m_value, true);
    if (m_flags & SlotMeterFlags::Comma)
        return commaString(m_value, (m_flags & SlotMeterFlags::Abbreviate) != 0);
    return std::to_string(m_value);
}

void SlotMeter::show(const std::string& text)
{
    if (m_text) {
        m_text->setText(text);
        if (m_maxWidth > 1 && m_fontSize > 1) {
            m_text->setFontSize(m_fontSize);
            resizeLabel(*m_text, m_maxWidth);
        }
    }
    if (m_bitmapText)
        m_bitmapText->setText(text);
}

void SlotMeter::setValue(int64_t value, bool stopLoop, bool final)
{
    m_value = value;
    const std::string text = formatted();
    if (m_bitmapText && m_flags & SlotMeterFlags::Comma)
        scaleToLength(*m_bitmapText, text.size());
    show(m_flags & SlotMeterFlags::EmptyAtZero && value == 0 ? "" : text);
    if (stopLoop || final)
        stopLoopSound();
    if (!final)
        return;
    if (const uint32_t sound = std::exchange(m_creditUpSound, 0)) {
        PlatformLink::stopSoundWithIndex(sound);
        PlatformLink::playSoundFile(m_soundGroup, "", {.main = kTailSound, .volume = 1}, false);
    }
    m_target = value;
    stopActions();
    m_isRolling = false;
}

void SlotMeter::setValue(const std::string& text)
{
    m_value = m_target = 0;
    stopActions();
    m_isRolling = false;
    show(text);
}

void SlotMeter::setOpacity(int64_t opacity)
{
    if (m_bitmapText && opacity >= 0 && opacity <= 255)
        m_bitmapText->setOpacity(static_cast<uint8_t>(opacity));
}

void SlotMeter::stopActions()
{
    if (m_text)
        m_text->stopAllActions();
    if (m_bitmapText)
        m_bitmapText->stopAllActions();
}

void SlotMeter::stopLoopSound()
{
    PlatformLink::stopSoundWithIndex(std::exchange(m_loopSound, 0));
    PlatformLink::resetVolume(std::exchange(m_duckedSound, 0));
}

void SlotMeter::begin(int64_t target, int loopSoundIndex, int duckedIndex)
{
    stopActions();
    stopLoopSound();
    PlatformLink::stopSoundWithIndex(std::exchange(m_creditUpSound, 0));
    m_loopSound = static_cast<uint32_t>(loopSoundIndex);
    m_duckedSound = static_cast<uint32_t>(duckedIndex);
    m_target = target;
}

void SlotMeter::beginTimed(float seconds)
{
    m_seconds = seconds;
    m_start = m_value;
    m_timer.mark();
}

void SlotMeter::rollupValue(int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength)
{
    m_isFullLength = fullLength;
    begin(target, loopSoundIndex, duckedIndex);
    configureRollup(quiet);
    tick(true);
}

void SlotMeter::rollupTimedValue(int64_t target, float seconds, int loopSoundIndex, int duckedIndex, bool fullLength)
{
    m_isFullLength = fullLength;
    begin(target, loopSoundIndex, duckedIndex);
    beginTimed(seconds);
    tick(true);
}

void SlotMeter::rollupIndexedValue(int64_t target, int row, int loopSoundIndex, int duckedIndex, bool quiet)
{
    if (!ENGINE_ASSERT(row >= 0 && row < static_cast<int>(std::size(kRollupTable)), "no such roll-up row"))
        return;
    begin(target, loopSoundIndex, duckedIndex);
    startRow(row, quiet);
    tick(true);
}

void SlotMeter::rolldownValue(int64_t target, int loopSoundIndex, int duckedIndex, bool quiet)
{
    begin(target, loopSoundIndex, duckedIndex);
    configureRollup(quiet);
    tick(false);
}

void SlotMeter::rolldownTimedValue(int64_t target, float seconds, int loopSoundIndex, int duckedIndex)
{
    begin(target, loopSoundIndex, duckedIndex);
    beginTimed(seconds);
    tick(false);
}

void SlotMeter::configureRollup(bool quiet)
{
    const int64_t multiple = std::max(DataManager::getInstance()->getBetMultiple(), 1);
    int64_t units = std::abs(m_target - m_value) / multiple;
    if (multiple > 4)
        units *= 5;
    const bool isUltra = !m_isFullLength && DataManager::getInstance()->getSpinStyle() == kUltraSpinStyle;
    const auto fits = [&](const creditData& row) { return isUltra || row.threshold == -1 || row.threshold >= units; };
    const auto row = std::find_if(std::begin(kRollupTable), std::end(kRollupTable), fits);
    startRow(static_cast<int>(row - std::begin(kRollupTable)), quiet);
}

void SlotMeter::startRow(int row, bool quiet)
{
    beginTimed(kRollupTable[row].seconds);
    if (quiet)
        return;
    const SoundData_t sound {.main = kRollupTable[row].sound, .volume = 1};
    m_creditUpSound = PlatformLink::playSoundFile(m_soundGroup, "", sound, false);
}

void SlotMeter::interpolate()
{
    if (m_seconds <= 0) {
        m_value = m_target;
        return;
    }
    const float part = m_timer.elapsed() / m_seconds;
    const auto rise = static_cast<double>(m_target - m_start);
    m_value = part >= 1 ? m_target : m_start + static_cast<int64_t>(part * rise);
}

// One step of a roll-up or, mirrored, of a roll-down. Never passes the target.
void SlotMeter::tick(bool isRollup)
{
    const auto isShort = [&] { return isRollup ? m_value < m_target : m_value > m_target; };
    if (isShort())
        interpolate();
    if (!isShort())
        m_value = m_target;
    setValue(m_value, false, false);
    const std::shared_ptr<Node> label = m_text ? std::shared_ptr<Node>(m_text) : m_bitmapText;
    if (!label)
        m_value = m_target; // Nothing would drive the next step.
    m_isRolling = isShort();
    if (!m_isRolling)
        return stopLoopSound(); // A credit-up sound plays out.
    const auto next = [this, isRollup, isAlive = m_isAlive] {
        if (*isAlive)
            tick(isRollup);
    };
    label->callAfter(kTickSeconds, next);
}
