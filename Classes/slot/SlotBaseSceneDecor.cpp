// What changes around the reels: headers, backgrounds, the mask, badges and the zoom.
#include "slot/SlotBaseScene.h"

#include "engine/Panel.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelZoomView.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kFadeSeconds = 0.5f;
constexpr float kLeaveSeconds = 0.6f;
constexpr float kBackgroundSeconds = 15;
constexpr float kBackgroundFadeSeconds = 5;
constexpr Color4 kMaskFill {0, 0, 0, 155};

void runAfter(const std::shared_ptr<Node>& node, float seconds, ActionPtr action)
{
    node->runAction(Action::sequence({Action::delay(seconds), std::move(action)}));
}

// One face for each answer; none for a title without the feature.
void showBadge(const std::shared_ptr<Node>& dashboard, const std::string& feature, bool isEnabled, bool isEligible)
{
    const auto on = dashboard ? deepGetChildByName(dashboard, feature + "_enabled") : nullptr;
    const auto off = dashboard ? deepGetChildByName(dashboard, feature + "_disabled") : nullptr;
    if (!on || !off)
        return;
    on->setVisible(isEnabled && isEligible);
    off->setVisible(isEnabled && !isEligible);
}
}

void SlotBaseScene::startHeaders()
{
    if (m_areHeadersRunning || reelsAreZoomed() || m_config.headerTime < 0.1f || m_config.headers.empty())
        return;
    if (m_config.headers.size() == 1 || getActionLayer()->getChildByName("progressive_header"))
        m_showsHeader = true;
    m_nextHeader = 0;
    m_areHeadersRunning = true;
}

void SlotBaseScene::stopHeaders()
{
    m_nextHeader = 0;
    m_areHeadersRunning = false;
    m_showsHeader = true;
    if (const auto header = std::exchange(m_currentHeader, nullptr)) {
        header->stopAllActions();
        runAfter(header, kLeaveSeconds, Action::fadeOut(kLeaveSeconds));
    }
}

void SlotBaseScene::checkHeaders()
{
    show(m_jackpotSign, !reelsAreZoomed());
    if (m_areHeadersRunning && m_headerTimer.waitFor(m_config.headerTime))
        showNextHeader();
}

// A single header stays: it is shown once.
void SlotBaseScene::showNextHeader()
{
    const auto& headers = m_config.headers;
    if (headers.size() > 1)
        hideCurrentHeader();
    if (reelsAreZoomed())
        return stopHeaders();
    if (m_nextHeader >= headers.size())
        m_nextHeader = 0;
    if (m_showsHeader) {
        m_currentHeader = getActionLayer()->getChildByName(headers[m_nextHeader]);
        if (m_currentHeader) {
            m_currentHeader->setOpacity(0);
            runAfter(m_currentHeader, kFadeSeconds, Action::fadeIn(kFadeSeconds));
        }
        m_showsHeader = headers.size() != 1;
    }
    ++m_nextHeader;
    m_headerTimer.mark();
}

void SlotBaseScene::hideCurrentHeader()
{
    for (const std::string& name : m_config.headers) {
        const auto header = getActionLayer()->getChildByName(name);
        if (!header || header == m_currentHeader)
            continue;
        header->setOpacity(0);
        header->stopAllActions();
    }
    if (const auto header = std::exchange(m_currentHeader, nullptr))
        header->runAction(Action::fadeOut(kFadeSeconds));
}

void SlotBaseScene::hideHeaders(const std::shared_ptr<Node>& root)
{
    for (const std::string& name : m_config.headers)
        if (const auto header = root->getChildByName(name))
            runAfter(header, 0.2f, Action::fadeOut(kLeaveSeconds));
}

void SlotBaseScene::startBackgroundCycle()
{
    m_isCyclingBackgrounds = true;
    m_nextBackground = 0;
    showNextBackground();
}

void SlotBaseScene::stopBackgroundCycle()
{
    m_isCyclingBackgrounds = false;
    hideCurrentBackground();
}

void SlotBaseScene::checkBackgrounds()
{
    const float seconds = m_config.backgroundTime == 0 ? kBackgroundSeconds : m_config.backgroundTime;
    if (m_isCyclingBackgrounds && m_backgroundTimer.waitFor(seconds))
        showNextBackground();
}

float SlotBaseScene::backgroundFadeSeconds() const
{
    return m_config.backgroundFade == 0 ? kBackgroundFadeSeconds : m_config.backgroundFade;
}

// The first name of the list stands for the plain background.
void SlotBaseScene::showNextBackground()
{
    const auto& names = m_config.backgrounds;
    if (m_nextBackground >= names.size())
        m_nextBackground = 0;
    if (m_nextBackground == 0) {
        hideCurrentBackground();
    } else if (const auto next = getBackgroundLayer()->getChildByName(names[m_nextBackground])) {
        next->runAction(Action::fadeIn(backgroundFadeSeconds()));
        hideCurrentBackground();
        m_currentBackground = next;
    }
    ++m_nextBackground;
    m_backgroundTimer.mark();
}

void SlotBaseScene::hideCurrentBackground()
{
    if (const auto background = std::exchange(m_currentBackground, nullptr))
        background->runAction(Action::fadeOut(backgroundFadeSeconds()));
}

void SlotBaseScene::SABonusSwapBackground()
{
    const std::string& name = m_config.standAloneBackground;
    const auto background = name.empty() ? nullptr : m_reelGroup->getChildByName(name);
    if (!background)
        return;
    background->runAction(Action::fadeIn(kFadeSeconds));
    m_currentBackground = background;
}

void SlotBaseScene::SABonusRestoreBackground()
{
    if (m_currentBackground)
        m_currentBackground->runAction(Action::fadeOut(kFadeSeconds));
}

void SlotBaseScene::addMask(int)
{
    if (!m_mask) {
        m_mask = Panel::create({1920, 1080});
        m_mask->setName("mask_panel");
        m_mask->setFill(kMaskFill);
        m_mask->setAnchor({0.5f, 0.5f});
        m_mask->setPosition({0, 0});
        m_mask->setOpacity(0);
        m_reelGroup->addChild(m_mask, m_reelGroup->childCount() + 1);
    }
    m_mask->runAction(Action::fadeIn(kFadeSeconds));
    m_mask->setTouchEnabled(true);
    m_mask->setSwallowing(true);
}

void SlotBaseScene::removeMask()
{
    if (!m_mask)
        return;
    m_mask->runAction(Action::fadeOut(kFadeSeconds));
    m_mask->setTouchEnabled(false);
    m_mask->setSwallowing(false);
}

void SlotBaseScene::hideWinLabel()
{
    if (const auto label = m_dashboard ? deepGetChildByName(m_dashboard, "label_win") : nullptr)
        label->setOpacity(0);
}

void SlotBaseScene::revealWinLabel()
{
    if (const auto label = m_dashboard ? deepGetChildByName(m_dashboard, "label_win") : nullptr)
        label->setOpacity(255);
}

void SlotBaseScene::showTSMBadge(bool isEligible)
{
    showBadge(m_dashboard, "tsm", m_config.isEnabledTsm(), isEligible);
}

void SlotBaseScene::showZIDBadge(bool isEligible)
{
    showBadge(m_dashboard, "zid", m_config.isEnabledZID(), isEligible);
}

void SlotBaseScene::showPJBBadge(bool isEligible)
{
    showBadge(m_dashboard, "pjb", m_config.isEnabledPJB(), isEligible);
}

float SlotBaseScene::getReelZoom() const { return m_zoomView ? m_zoomView->zoomScale() : 1; }
bool SlotBaseScene::reelsAreZoomed() const { return getReelZoom() > 1; }

void SlotBaseScene::setReelZoom(float scale)
{
    if (m_zoomView)
        m_zoomView->setZoomScale(scale);
}

int SlotBaseScene::getEvalOffset() const // Two columns of a window.
{
    return m_config.reelRows == 3 || m_config.reelRows == 4 ? 2 * (m_config.reelRows + 2) : 0;
}
