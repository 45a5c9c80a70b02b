#include "social/AppRateNode.h"

#include "base/NumberFormat.h"
#include "base/TimeHelpers.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Text.h"
#include "engine/TextField.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { CloseButton = 12329, SubmitButton, FeedbackButton, RateButton, FirstStar, CoinsLabel = 12338 };
constexpr int kStars = 5;
constexpr int kReward = 200'000;
constexpr float kGrowSeconds = 0.15f;
constexpr float kSmallScale = 0.01f;
constexpr const char* kVersionKey = "lastRateCheckVersion";
constexpr const char* kDayKey = "lastRateCheckEpochDelay";
constexpr const char* kField = "textfield_feedback";

struct ButtonName {
    int tag;
    const char* name;
};
constexpr ButtonName kButtons[] = {{CloseButton, "button_close"}, {SubmitButton, "button_submit"},
    {FeedbackButton, "button_feedback"}, {RateButton, "button_rate"}};
}

bool AppRateNode::offer(const std::string& folder, const std::shared_ptr<Node>& layer, bool isForced)
{
    if (!HUDManager::getInstance()->mayAsk())
        return false;
    const std::string current = PlatformLink::getAppVersion();
    const std::string last = PlatformLink::getLocalStringForKey(kVersionKey);
    log("Check app version %s, %s", last.c_str(), current.c_str());
    if (!isForced && (last == current || getEpochDay() < PlatformLink::getLocalIntForKey(kDayKey) + 2))
        return false;
    log("generating node");
    const auto popup = create(folder, kReward);
    popup->setPosition({960, 540});
    layer->addChild(popup);
    return true;
}

std::shared_ptr<AppRateNode> AppRateNode::create(const std::string& folder, int reward)
{
    const auto popup = initialised(new AppRateNode(folder, reward));
    popup->scheduleUpdate();
    return popup;
}

void AppRateNode::buttonAction(int tag)
{
    const int star = tag - FirstStar;
    if (tag == CloseButton) {
        m_isClosePressed = true;
    } else if (tag == SubmitButton || tag == FeedbackButton || tag == RateButton) {
        m_isActionPressed = true;
    } else if (star >= 0 && star < kStars) {
        m_rating = star + 1;
        showStars(m_rating);
        enableSubmit(true);
    } else {
        log(LogLevel::Error, "", "AppRateNode::buttonAction: ERROR: unknown button touched.  Tag: %d", tag);
    }
}

void AppRateNode::showStars(int count) const
{
    for (int i = 0; i < kStars; ++i)
        show(deepGetChildByName(m_panel, "gold_star_" + std::to_string(i)), i < count);
}

void AppRateNode::enableSubmit(bool isEnabled) const
{
    const auto submit = getButton(SubmitButton);
    if (!submit)
        return;
    submit->setEnabled(isEnabled);
    submit->setBright(isEnabled);
}

void AppRateNode::payReward() const
{
    DataManager& data = *DataManager::getInstance();
    data.addCreditsIndexed(data.takeOwedCredits(m_reward), 0, 0, 0, 2, "RateUs", false);
    PlatformLink::analyticsSource("RateUs", m_reward);
}

void AppRateNode::showPanel(const char* name, const char* file, AppRateState next)
{
    m_panel = loadLayout(file);
    if (!m_panel) {
        log(LogLevel::Error, "", "AppRateNode::stateEngine: unable to load %s file: %s", name, file);
        return setNext(AppRateState::Unmask);
    }
    addChild(m_panel);
    m_isActionPressed = m_isClosePressed = false;
    configurePanel();
    ignoreFirstTaps(*m_panel); // Its button may lie where the last panel's was.
    m_panel->setScale(kSmallScale);
    m_panel->runAction(Action::scaleTo(kGrowSeconds, 1));
    setNext(next);
}

// Whatever the panel holds of all that the four have.
void AppRateNode::configurePanel()
{
    for (const ButtonName& button : kButtons)
        if (deepGetChildByName(m_panel, button.name))
            configureButton(m_panel, button.tag, button.name);
    for (int i = 0; i < kStars; ++i)
        if (const std::string name = "button_star_" + std::to_string(i); deepGetChildByName(m_panel, name))
            configureButton(m_panel, FirstStar + i, name);
    showStars(0);
    enableSubmit(false);
    const auto coins = deepGetChildByName<Text>(m_panel, "label_coins");
    if (!coins)
        return;
    coins->setText(commaString(m_reward, true) + " Coins!");
    genericPulseLoop(coins, 1.1f, 0.5f);
}

void AppRateNode::dispatchPanel()
{
    for (int tag = CloseButton; tag < CoinsLabel; ++tag)
        removeButton(tag);
    if (const auto panel = std::exchange(m_panel, nullptr))
        panel->runAction(Action::sequence({Action::scaleTo(kGrowSeconds, kSmallScale), Action::removeSelf()}));
}

void AppRateNode::stateEngine()
{
    const auto state = static_cast<AppRateState>(m_state.next());
    const bool entered = m_state.stateChanged();
    switch (state) {
    case AppRateState::Init: return stateInit();
    case AppRateState::Stars: return showPanel("rateus", "apprate_stars_node.csb", AppRateState::StarsWait);
    case AppRateState::StarsWait:
        if (hasAnswered())
            stateStarsWait();
        return;
    case AppRateState::Rated: return showPanel("rated", "apprate_rated_node.csb", AppRateState::RatedWait);
    case AppRateState::RatedWait:
        if (!hasAnswered())
            return;
        m_goesToStore = !m_isClosePressed;
        return setNext(AppRateState::RatedReward);
    case AppRateState::Feedback:
        payReward();
        return showPanel("feedback", "apprate_feedback_node.csb", AppRateState::FeedbackDelay);
    case AppRateState::FeedbackDelay:
        if (hasAnswered())
            return stateFeedbackWait();
        if (entered)
            m_timer.mark();
        if (entered || !m_timer.waitFor(2))
            return;
        if (const auto field = deepGetChildByName<TextField>(m_panel, kField))
            field->attachKeyboard();
        return setNext(AppRateState::FeedbackWait);
    case AppRateState::FeedbackWait:
        if (hasAnswered())
            stateFeedbackWait();
        return;
    case AppRateState::Thanks: return showPanel("thanks", "apprate_thanks_node.csb", AppRateState::ThanksWait);
    case AppRateState::ThanksWait:
        if (!hasAnswered())
            return;
        dispatchPanel();
        return setNext(AppRateState::Unmask);
    case AppRateState::RatedReward:
        if (entered)
            return payReward();
        if (HUDManager::getInstance()->isRollingUp())
            return;
        dispatchPanel();
        return setNext(AppRateState::Unmask);
    case AppRateState::Unmask:
        ignoreFirstTaps(*this);
        m_mask->removeFromParent();
        return setNext(AppRateState::Finish);
    case AppRateState::Finish:
        if (entered)
            m_timer.mark();
        else if (m_timer.waitFor(0.4f))
            stateFinish();
        return;
    case AppRateState::Done: return;
    }
}

void AppRateNode::stateInit()
{
    setZ(1);
    m_mask = Panel::create({1920, 1080});
    m_mask->setName("mask_panel");
    m_mask->setFill({0, 0, 0, 128});
    m_mask->setTouchEnabled(true);
    parent()->addChild(m_mask);
    PlatformLink::saveLocalStringForKey(PlatformLink::getAppVersion(), kVersionKey);
    setNext(AppRateState::Stars);
}

void AppRateNode::stateStarsWait()
{
    dispatchPanel();
    if (m_isClosePressed)
        return setNext(AppRateState::Unmask);
    PlatformLink::setCounter(DataManager::getInstance()->getPlayerUUID(), "StarRating", m_rating);
    DataManager::getInstance()->oweCredits(m_reward); // The next panel may wait for long.
    setNext(m_rating == kStars ? AppRateState::Rated : AppRateState::Feedback);
}

void AppRateNode::sendFeedback() const
{
    if (const auto field = deepGetChildByName<TextField>(m_panel, kField))
        PlatformLink::logFeedback(field->text());
}

void AppRateNode::stateFeedbackWait()
{
    if (!m_isClosePressed)
        sendFeedback();
    dispatchPanel();
    setNext(m_isClosePressed ? AppRateState::Unmask : AppRateState::Thanks);
}

// After a visit to the store the question rests until the next version.
void AppRateNode::stateFinish()
{
    GameApplication::purgeTextures();
    if (m_goesToStore) {
        PlatformLink::rateUs();
    } else {
        PlatformLink::saveLocalIntForKey(static_cast<int32_t>(getEpochDay()), kDayKey);
        PlatformLink::saveLocalStringForKey("reset", kVersionKey);
    }
    setNext(AppRateState::Done);
    removeFromParent();
}
