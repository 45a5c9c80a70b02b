// What happens before and after the wheel turns: the button, the celebration, the pay, the super wheel.
#include "minigames/SAB_Wheel.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GP_YouWon.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kRollupSeconds = 4.2f;
constexpr float kTotalSeconds = 5.5f;

enum State : uint32_t { LaunchBonus = 14, Rollup = 18, SuperWheel = 19, PrizeCelebrate = 24, Done = 26 };

uint32_t stateAfter(WheelSegmentType type)
{
    switch (type) {
    case WheelSegmentType::Numeric:
    case WheelSegmentType::Bells: return Rollup;
    case WheelSegmentType::SuperWheel: return SuperWheel;
    case WheelSegmentType::Bonus: return LaunchBonus;
    case WheelSegmentType::Prize: return PrizeCelebrate;
    }
    return Done;
}
}

bool SAB_Wheel::waitHere(bool entered, float seconds)
{
    if (entered)
        m_timer.mark();
    return entered || !m_timer.waitFor(seconds);
}

bool SAB_Wheel::Wheel_State_Reveal(bool entered)
{
    if (entered) {
        runAction(Action::ease(Ease::BackOut, Action::moveTo(0.5f, m_revealPosition)));
        PlatformLink::muteWithExceptions("Wheel");
        playWheelSound("S_Wheelin.caf");
    }
    return waitHere(entered, 0.5f);
}

bool SAB_Wheel::Wheel_State_Wait_Button(bool entered)
{
    const auto button = getButton(kButtonTag);
    if (entered) { // It may have been pressed while the wheel came in.
        m_waitSound = PlatformLink::playSoundFile(
            "Wheel", m_assetPath, m_setup.config->getSound(m_setup.dataSection + ".sounds.sound_BonusWait"), true);
        genericPulseLoop(button, 1.1f, 0.5f);
        return true;
    }
    if (!m_isPressed)
        return true;
    cancelPulse(button);
    PlatformLink::stopSoundWithIndex(m_waitSound);
    startSpin();
    return false;
}

bool SAB_Wheel::Wheel_State_Spin_Begin(bool entered)
{
    if (entered) {
        const auto button = getButton(kButtonTag);
        button->setEnabled(false);
        button->setVisible(false);
        m_cap->detach();
        m_wheel->addChild(m_cap, 11);
        m_cap->setVisible(true);
        m_stopIndex = getWheelStop();
        m_winAmount = getSegmentValue(m_wheelIndex, m_stopIndex) * DataManager::getInstance()->getBetMultiple();
    }
    return waitHere(entered, 0.5f);
}

bool SAB_Wheel::Wheel_State_Celebrate(bool entered)
{
    if (entered) {
        const auto segment = getSegment(m_stopIndex);
        segment->detach();
        segment->setRotation(0);
        segment->setScale(1);
        segment->setAnchor({0.5f, 0.5f});
        segment->setPosition({0, segment->boundingBox().size.height / 2});
        m_wheel->addChild(segment, 10);
        segment->runAction(Action::sequence({Action::scaleTo(0.3f, -1.2f, 1.2f), Action::scaleTo(0.3f, 1.4f, 1.4f),
            Action::call(whileAlive([this] { pulseSegment(getSegment(m_stopIndex)); }))}));
        playWheelSound("S_Wheel_Segment_Flyout.caf");
    }
    if (waitHere(entered, 1))
        return true;
    m_state.setNext(stateAfter(getWinType()));
    if (getWinType() == WheelSegmentType::Bonus)
        PlatformLink::unMute();
    return true;
}

// A wheel outside the slots knows one bonus, a further wheel. Any other name starts none.
bool SAB_Wheel::Wheel_State_Launch_Bonus(bool entered)
{
    if (!entered || stopSegment().name != "trivia")
        return false;
    WheelSetup nested = m_setup;
    nested.multiplier = 1;
    nested.analyticsCategory = "placeholder";
    nested.analyticsItem = "trivia";
    nested.onDrawn = nullptr;
    m_nestedWheel = create(std::move(nested));
    if (m_nestedWheel)
        m_nestedWheel->RunBonus(parent(), m_revealPosition, z() + 2);
    return false;
}

bool SAB_Wheel::Wheel_State_Wait_Bonus(bool) { return m_nestedWheel && !m_nestedWheel->IsBonusDone(); }

bool SAB_Wheel::Wheel_State_Bonus_Done(bool)
{
    if (const auto nested = std::exchange(m_nestedWheel, nullptr))
        nested->EndBonus();
    return false;
}

bool SAB_Wheel::Wheel_State_Rollup(bool entered)
{
    if (entered) {
        const int64_t amount = getSegmentValue(m_wheelIndex, m_stopIndex);
        m_winAmount = amount;
        payWin(amount);
        playWheelSound("S_Wheel_Rollup_0420sec.caf");
        std::string text = "You Won ";
        if (m_setup.multiplier > 1)
            text += commaString(stopSegment().value, true) + " x " + commaString(m_setup.multiplier, true) + " = ";
        showTotal(text + commaString(amount, true));
    }
    return waitForTotal(entered);
}

void SAB_Wheel::payWin(int64_t amount)
{
    DataManager& data = *DataManager::getInstance();
    if (getWinType() == WheelSegmentType::Bells)
        return data.payOwedBells();
    const int64_t owed = data.takeOwedCredits(amount);
    const int64_t free = m_isLobbyWheel ? owed / m_setup.multiplier : 0;
    data.addCreditsTimed(free, 0, owed - free, 0, kRollupSeconds, m_isLobbyWheel ? "LobbyWheel" : "Wheel", 0, 0);
    PlatformLink::analyticsUseItem(m_setup.analyticsCategory, "GRIND", m_setup.analyticsItem, 1, amount);
    coinBurst(static_cast<float>(amount) / (static_cast<float>(std::max(data.getBetMultiple(), 1)) * 50));
}

void SAB_Wheel::showTotal(const std::string& text)
{
    m_total = GP_YouWon::create("HUD", position(), text);
    if (!m_total)
        return;
    parent()->addChild(m_total, z() + 1);
    m_total->presentPanel();
}

bool SAB_Wheel::waitForTotal(bool entered)
{
    if (waitHere(entered, kTotalSeconds))
        return true;
    if (const auto total = std::exchange(m_total, nullptr))
        total->dismissPanel();
    return false;
}

bool SAB_Wheel::Wheel_State_Superwheel_Celebrate(bool entered)
{
    if (entered)
        playWheelSound("S_Wheel_Specialsegment.caf");
    return waitHere(entered, 3);
}

bool SAB_Wheel::Wheel_State_Superwheel_Restore_Segment(bool entered)
{
    const auto segment = getSegment(m_stopIndex);
    if (entered) {
        cancelPulse(segment);
        segment->setScale(1.4f);
        segment->runAction(Action::sequence({Action::scaleTo(0.3f, -1.2f, 1.2f), Action::scaleTo(0.3f, 1, 1)}));
    }
    if (waitHere(entered, 0.7f))
        return true;
    segment->detach();
    segment->setAnchor({0.5f, 0});
    segment->setPosition({0, 0});
    segment->setScale(1);
    segment->setRotation(static_cast<float>(-m_stopIndex) * segmentAngle());
    m_segmentNode->addChild(segment, -m_wheelIndex);
    return false;
}

bool SAB_Wheel::Wheel_State_Superwheel_Restore_Wheel(bool entered)
{
    if (entered) {
        m_wheel->runAction(Action::ease(Ease::BackInOut, Action::scaleTo(1.75f, kSmallScale)));
        m_wheel->runAction(Action::ease(Ease::BackInOut, Action::moveTo(1.75f, {0, 0})));
        show(m_redPointer, false);
    }
    return waitHere(entered, 2);
}

bool SAB_Wheel::Wheel_State_Superwheel_Swap(bool entered)
{
    if (entered)
        swapWheel(m_wheelIndex + 1);
    if (waitHere(entered, static_cast<float>(m_segmentCount) * 0.15f + 0.5f))
        return true;
    ++m_wheelIndex;
    return false;
}

bool SAB_Wheel::Wheel_State_Superwheel_Continue(bool)
{
    const auto button = getButton(kButtonTag);
    button->setEnabled(true);
    button->setVisible(true);
    m_cap->setVisible(false);
    return false;
}

bool SAB_Wheel::Wheel_State_Prize_Celebrate(bool entered) { return Wheel_State_Superwheel_Celebrate(entered); }

bool SAB_Wheel::Wheel_State_Unreveal(bool entered)
{
    if (entered && m_mask) // Else it has left already, for a bonus that it had won.
        hideWheel();
    return waitHere(entered, 0.5f);
}

bool SAB_Wheel::Wheel_State_Done(bool entered)
{
    if (entered)
        PlatformLink::unMute();
    if (waitHere(entered, 0.1f))
        return true;
    if (const auto mask = std::dynamic_pointer_cast<Widget>(m_mask))
        mask->setTouchEnabled(false);
    m_isDone = true;
    return false;
}
