#include "widgets/EventTimer.h"

#include <algorithm>
#include <cstdio>

#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kCollectTag = 1;
}

bool EventTimer::setupTimer(const std::string& name)
{
    m_name = name;
    m_usesLimit = getUsesLimit();
    m_usesCount = getSavedUsesCount();
    m_usesDay = getSavedUsesDay();
    if (m_usesDay != getEpochDay())
        resetCount();
    if (!loadScene())
        return false;
    m_state.resetToState(0);
    scheduleUpdate();
    return true;
}

bool EventTimer::loadScene()
{
    const std::string file = getTimerFileName();
    if (!Files::exists(file)) {
        log(LogLevel::Error, "", "EventTimer: Error: can't find panel file: %s", file.c_str());
        return false;
    }
    const auto layout = loadLayout(file);
    if (!layout) {
        log(LogLevel::Error, "", "EventTimer: unable to load scene: %s", file.c_str());
        return false;
    }
    configureTimer(layout);
    addChild(layout);
    return true;
}

bool EventTimer::bindTimer(const std::shared_ptr<Node>& layout, const WidgetNames& names)
{
    m_collectButton = layout->getChildByName<Widget>(names.button);
    if (m_collectButton) {
        m_collectButton->setVisible(false);
        m_collectButton->setTag(kCollectTag);
        m_collectButton->setHandler(
            whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    } else {
        log(LogLevel::Error, "", "configureTimer: Error: unable to find %s.", names.button);
    }
    if (const auto label = layout->getChildByName(names.label)) {
        m_labelMeter = std::make_unique<SlotMeter>(label, SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate);
        m_labelMeter->setSoundGroup(names.soundGroup);
    } else {
        log(LogLevel::Error, "", "configureTimer: Error: unable to find %s.", names.label);
    }
    m_glow = layout->getChildByName("glow");
    showGlow(false);

    m_markTime = PlatformLink::getSyncIntForKey(m_name);
    if (m_markTime == 0) {
        log("configureTimer: First time for timer: %s", m_name.c_str());
        restartCountdown();
    }
    readClock();
    return true;
}

// A mark ahead of the clock was set while a device's date was wrong. Left alone, it would lock the bonus until then.
void EventTimer::readClock()
{
    m_currentTime = getEpochSeconds();
    if (m_markTime > m_currentTime)
        restartCountdown();
}

void EventTimer::markTime()
{
    restartCountdown();
    setNotification();
}

void EventTimer::restartCountdown()
{
    m_markTime = m_currentTime = getEpochSeconds(); // It may have lain ready for hours.
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(m_markTime), m_name);
    PlatformLink::syncDataNow();
}

void EventTimer::setConfiguredDuration(const std::string& name)
{
    const int seconds = GameApplication::getConfigManager()->getInt(name + "Duration");
    if (seconds >= 1)
        m_duration = seconds;
}

int64_t EventTimer::durationOrRestOfDay() const
{
    constexpr int64_t kDay = 86400;
    return isLimitReached() ? (m_markTime / kDay + 1) * kDay - m_markTime : m_duration;
}

void EventTimer::countUp(int64_t amount, int row)
{
    if (!m_labelMeter)
        return;
    m_labelMeter->setValue(0, true, false);
    m_labelMeter->rollupIndexedValue(amount, row, 0, 0, false);
}

bool EventTimer::isTimerActive() const { return getTimerDuration() < m_currentTime - m_markTime; }

int64_t EventTimer::getRemainingSeconds() const
{
    return std::max<int64_t>(getTimerDuration() - (m_currentTime - m_markTime), 0);
}

void EventTimer::setTimerDuration(int64_t seconds)
{
    log("--=--=--=--=--=--= setTimerDuration: %lld", static_cast<long long>(seconds));
    m_duration = seconds;
}

void EventTimer::showTimerText(const std::string& text)
{
    if (m_labelMeter)
        m_labelMeter->setValue(text);
}

void EventTimer::updateTimerLabel()
{
    const auto rest = static_cast<long long>(getRemainingSeconds());
    char text[64];
    std::snprintf(text, sizeof text, "%02lld:%02lld:%02lld", rest / 3600, rest % 3600 / 60, rest % 60);
    showTimerText(text);
}

void EventTimer::clearTimerLabel() { showTimerText(""); }

void EventTimer::setNotification()
{
    PlatformLink::addTimerNotification("Your Bonus Credits are ready to collect!", getRemainingSeconds());
}

void EventTimer::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() != kCollectTag) {
        log(LogLevel::Error, "", "ERROR: unknown button tag: %d", sender.tag());
        return;
    }
    enableButton(false);
    m_isCollected = true;
    PlatformLink::analyticsUI("Timer" + m_name, "Lobby");
}

void EventTimer::resetCount()
{
    m_usesCount = 0;
    m_usesDay = getEpochDay();
    saveUsesCount();
    saveUsesDay();
}

void EventTimer::addCount(int count)
{
    noticeNewDay(); // It may have begun while the button lay ready.
    m_usesCount += count;
    if (m_usesLimit > 0)
        saveUsesCount();
}

void EventTimer::noticeNewDay()
{
    if (m_usesLimit != 0 && m_usesDay != getEpochDay())
        resetCount();
}

bool EventTimer::haveMoreUses()
{
    noticeNewDay();
    return !isLimitReached();
}

bool EventTimer::isLimitReached() const
{
    return m_usesLimit != 0 && m_usesDay == getEpochDay() && m_usesCount >= m_usesLimit;
}

int EventTimer::getUsesLimit() const { return GameApplication::getConfigManager()->getInt(m_name + "Uses"); }
int EventTimer::getSavedUsesCount() const { return PlatformLink::getSyncIntForKey(m_name + "Uses"); }
int EventTimer::getSavedUsesDay() const { return PlatformLink::getSyncIntForKey(m_name + "UsesDay"); }

void EventTimer::saveUsesCount()
{
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(m_usesCount), m_name + "Uses");
}

void EventTimer::saveUsesDay() { PlatformLink::saveSyncIntForKey(static_cast<int32_t>(m_usesDay), m_name + "UsesDay"); }
