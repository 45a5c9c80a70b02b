#include "minigames/StandAloneBonus.h"

#include <utility>

#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kMaskTag = 17401;
constexpr int kOwnZ = 2;
constexpr unsigned kFormat = SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate;
}

StandAloneBonus::~StandAloneBonus() { log("StandAloneBonus deleted"); }

bool StandAloneBonus::init()
{
    if (!Node::init())
        return false;
    restartStates();
    setZ(kOwnZ);
    return loadBonusFiles() && loadLabels() && loadButtons();
}

std::shared_ptr<Widget> StandAloneBonus::findButton(const std::shared_ptr<Node>& root, const std::string& name) const
{
    auto button = deepGetChildByName<Widget>(root, name);
    if (!button)
        log(LogLevel::Error, "", "StandAloneBonus::findButton: failed to find button: %s", name.c_str());
    return button;
}

bool StandAloneBonus::configureButton(int tag, const std::shared_ptr<Widget>& button)
{
    if (!button)
        return true;
    m_widgets.bindButton(
        button, tag, whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    button->setEnabled(true);
    return true;
}

bool StandAloneBonus::configureButtonNamed(const std::string& name, int tag, const std::shared_ptr<Node>& root)
{
    return configureButton(tag, deepGetChildByName<Widget>(root, name));
}

void StandAloneBonus::buttonListener(Widget& sender, WidgetEvent event)
{
    log("StandAloneBonus::buttonListener");
    if (event == WidgetEvent::Ended)
        log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", sender.tag());
}

bool StandAloneBonus::configureLabel(const std::shared_ptr<Node>& root, const std::string& name, int tag)
{
    if (!root)
        return false;
    const auto label = root->getChildByName(name);
    if (!label) {
        log(LogLevel::Error, "", "Error: Label %s not found", name.c_str());
        return false;
    }
    label->setTag(tag);
    if (const auto text = std::dynamic_pointer_cast<Text>(label)) {
        text->clearEffects();
        text->setShadow();
    }
    return m_meters.configureLabel(root, name, tag, kFormat);
}

void StandAloneBonus::setMeterValue(int tag, int64_t value)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->setValue(value, true, false);
}

void StandAloneBonus::setMeterString(int tag, const std::string& text)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->setValue(text);
}

void StandAloneBonus::rollupMeterValue(
    int tag, double seconds, int64_t target, int loopSoundIndex, int duckedIndex, bool fullLength)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->rollupTimedValue(target, static_cast<float>(seconds), loopSoundIndex, duckedIndex, fullLength);
    else
        PlatformLink::stopSoundWithIndex(loopSoundIndex);
}

void StandAloneBonus::RunBonus(const std::shared_ptr<Node>& parent, Vec2 position, int z, float scale)
{
    m_isRunning = true;
    setPosition(position);
    if (scale != 0)
        setScale(scale);
    parent->addChild(std::static_pointer_cast<Node>(shared_from_this()), z);
    StartStateEngine();
}

void StandAloneBonus::StopBonus()
{
    StopStateEngine();
    clearMeters();
    EndBonus();
}

void StandAloneBonus::StartStateEngine()
{
    if (!std::exchange(m_isEngineRunning, true))
        scheduleUpdate();
}

void StandAloneBonus::StopStateEngine()
{
    if (std::exchange(m_isEngineRunning, false))
        unscheduleUpdate();
}

void StandAloneBonus::update(float seconds)
{
    m_frameSeconds = seconds;
    if (m_isEngineRunning)
        StateEngine();
}

std::shared_ptr<Panel> StandAloneBonus::getMaskPanel() const
{
    const auto mask = Panel::create({1920, 1080});
    mask->setName("maskpanel");
    mask->setTouchEnabled(true);
    mask->setSwallowing(true);
    mask->setFill({0, 0, 0, 128});
    mask->setTag(kMaskTag);
    return mask;
}

void StandAloneBonus::restartStates()
{
    m_state.resetToState(0);
    m_hasRestarted = true;
}

bool StandAloneBonus::nextState()
{
    m_state.next();
    return std::exchange(m_hasRestarted, false) || m_state.stateChanged();
}
