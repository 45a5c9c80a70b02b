#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/StateTimer.h"

class BitmapText;
class Node;
class Text;

// How a meter writes its value; the first of price, price with fraction, decimal, tight comma and comma wins.
namespace SlotMeterFlags {
enum : unsigned {
    Comma = 0x01,
    Price = 0x02,
    Abbreviate = 0x04, // Only with Comma.
    Decimal = 0x08, // Two places.
    EmptyAtZero = 0x10,
    PriceFraction = 0x20,
    TightComma = 0x40,
};
}

// Makes a layout's text a number display that can roll up and down, with sounds that follow the amount.
// Sound indices are those of the bridge; 0 is none. The text's own actions drive the roll-up.
class SlotMeter {
public:
    SlotMeter(const std::shared_ptr<Node>& label, unsigned flags);
    ~SlotMeter();
    SlotMeter(const SlotMeter&) = delete;
    SlotMeter& operator=(const SlotMeter&) = delete;

    void setValue(int64_t value, bool stopLoop, bool final); // `final` ends a running roll-up with its tail sound.
    void setValue(const std::string& text);
    void rollupValue(int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength);
    void rollupTimedValue(int64_t target, float seconds, int loopSoundIndex, int duckedIndex, bool fullLength);
    void rollupIndexedValue(int64_t target, int row, int loopSoundIndex, int duckedIndex, bool quiet);
    void rolldownValue(int64_t target, int loopSoundIndex, int duckedIndex, bool quiet);
    void rolldownTimedValue(int64_t target, float seconds, int loopSoundIndex, int duckedIndex);

    void setOpacity(int64_t opacity); // Bitmap texts only.
    void setMaxWidth(float width) { m_maxWidth = width; } // 0 is none.
    void setMode(unsigned flags) { m_flags = flags; }
    void setSoundGroup(const std::string& group) { m_soundGroup = group; }
    bool isRollingUp() const { return m_isRolling; }
    const std::shared_ptr<Text>& getLabel() const { return m_text; } // Null for a bitmap text.

private:
    std::string formatted() const;
    void show(const std::string& text);
    void stopActions();
    void stopLoopSound();
    void begin(int64_t target, int loopSoundIndex, int duckedIndex);
    void beginTimed(float seconds);
    void configureRollup(bool quiet);
    void startRow(int row, bool quiet);
    void tick(bool isRollup);
    void interpolate();

    int64_t m_value = 0;
    int64_t m_target = 0;
    int64_t m_start = 0;
    std::shared_ptr<Text> m_text;
    std::shared_ptr<BitmapText> m_bitmapText;
    bool m_isRolling = false;
    bool m_isFullLength = false; // Keeps the table's time under the ultra spin style.
    uint32_t m_loopSound = 0;
    uint32_t m_creditUpSound = 0;
    uint32_t m_duckedSound = 0;
    float m_seconds = 0;
    StateTimer m_timer;
    float m_maxWidth = 0;
    float m_fontSize = 0;
    std::string m_soundGroup = "Meter";
    unsigned m_flags = 0;
    std::shared_ptr<bool> m_isAlive = std::make_shared<bool>(true); // The label may outlive its meter.
};
