/*
 * Shows the wins of one stop, first together with their total, then singly in rounds.
 * showAllWins() leads to startWinCycle(), after which cycleWins() clears the boxes and queues both
 * showNextWin() and itself. The steps are delayed actions under one tag, and m_shownStop,
 * m_nextWin and m_isCycling carry the state from one to the next. As the results may go away
 * between two steps, each step that reads them tests them again and ends the cycle if they are
 * gone.
 */
#include "slot/ReelGroupNode.h"

#include <algorithm>

#include "base/MapValue.h"
#include "base/NumberFormat.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/PaylineSet.h"
#include "rules/PaytableSet.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelSymbol.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kWinStepTag = 1;
constexpr float kAllWinsSeconds = 2;
constexpr int kTotalWinZ = 201;
constexpr float kTotalWinSize = 160;
constexpr Color4 kRim {58, 10, 60, 255};
constexpr float kRimPart = 14; // Of the letters' size.
constexpr const char* kTotalWin = "totalWinLabel";
constexpr int kUltraStyle = 2;
constexpr auto kTriggerPay = static_cast<WinKind>(3);
}

void ReelGroupNode::showAllWins(int stop)
{
    stopWinCycle();
    if (!m_results)
        return;
    // The reels must stand on the evaluated stops before boxes are drawn on their rows.
    setReelsToStop(m_results->getEvalStops(stop));
    const std::vector<windata>& wins = m_results->getWins(stop);
    if (wins.empty())
        return;
    // Set before showWin(), which looks up bonus events by this stop.
    m_shownStop = stop;
    m_isCycling = true;
    // With this spin style not even the first round counts as one, so showNextWin() plays no
    // payline sounds.
    m_isFirstCycle = DataManager::getInstance()->getSpinStyle() != kUltraStyle;
    for (const windata& win : wins)
        if (win.amount != 0 && win.kind != kTriggerPay)
            showWin(win, 0, {.isAnimated = true, .isHueCycling = m_config->changeHue});
    if (const int64_t total = m_results->getStopWin(stop); total > 0)
        showTotalWin(total);
    runWinStep(kAllWinsSeconds, &ReelGroupNode::startWinCycle);
}

bool ReelGroupNode::showWin(const windata& win, int64_t amount, PaylineBoxStyle style)
{
    if (win.kind == WinKind::Line) {
        showPaylineWin(win.payline, win.count, amount, style);
        return true;
    }
    const bool isTriggerWin = win.kind == WinKind::Bonus || win.kind == kTriggerPay;
    // The event may be null, and then nothing is drawn and the caller learns it from the result.
    // Callers must have tested m_results.
    const bonusevent* event = isTriggerWin ? m_results->getBonusEvent(m_shownStop, win.bonusEvent) : nullptr;
    if (event)
        showTriggerWin(event->symbol, amount, style);
    return event != nullptr;
}

void ReelGroupNode::runWinStep(float seconds, void (ReelGroupNode::*step)())
{
    const auto wait = Action::sequence({Action::delay(seconds), Action::call([this, step] { (this->*step)(); })});
    wait->setTag(kWinStepTag);
    runAction(wait);
}

void ReelGroupNode::startWinCycle()
{
    m_nextWin = 0;
    hideTotalWin();
    cycleWins();
}

void ReelGroupNode::cycleWins()
{
    // Comes before the tests, so that the last boxes go even when the cycle ends here.
    hidePayline();
    if (!m_results)
        return endWinCycle();
    if (!m_isCycling)
        return;
    double wait = m_config->paylineDelay;
    // With three wins this is reached after the third, when m_nextWin is 3; showNextWin() then
    // goes back to 0. The longer or shorter pause between rounds replaces the one between wins.
    if (m_nextWin >= m_results->getWins(m_shownStop).size()) {
        m_isFirstCycle = false;
        stopSymbolAnimations();
        wait = m_config->paylineSetDelay;
    }
    runWinStep(static_cast<float>(wait), &ReelGroupNode::showNextWin);
    // With a delay of 0.5 and a time of 2 seconds, the win appears after 0.5 and is hidden at 2.5,
    // when the next turn is queued.
    runWinStep(static_cast<float>(wait + m_config->paylineTime), &ReelGroupNode::cycleWins);
}

void ReelGroupNode::showNextWin()
{
    if (!m_isCycling)
        return;
    if (!m_results || m_results->getWins(m_shownStop).empty())
        return endWinCycle();
    const std::vector<windata>& wins = m_results->getWins(m_shownStop);
    if (m_nextWin >= wins.size())
        m_nextWin = 0;
    const windata& win = wins[m_nextWin++];
    const PaylineBoxStyle style {.isAnimated = true, .isHueCycling = m_config->changeHue};
    // showWin() stands before the test for the first round because later rounds must draw the win
    // too, only without sound. A win of 0 still uses up its turn.
    if (win.amount != 0 && showWin(win, win.amount, style) && m_isFirstCycle)
        playRandomPaylineSound();
}

void ReelGroupNode::endWinCycle()
{
    m_isCycling = false;
    m_isFirstCycle = false;
}

void ReelGroupNode::stopWinCycle()
{
    endWinCycle();
    // cycleWins() leaves two steps waiting under the same tag, so removing one isn't enough.
    while (const auto step = getActionByTag(kWinStepTag))
        stopAction(step);
    hideTotalWin();
    hidePayline();
}

std::shared_ptr<Text> ReelGroupNode::createWinLabel(int64_t amount, float fontSize) const
{
    auto label = Text::create(commaString(amount, false), m_config->winFont, fontSize);
    label->setAnchor({0.5F, 0.5F});
    // At size 160 the rim is 11 wide: 160 / 14 is 11.4, cut to a whole number.
    label->setOutline(kRim, static_cast<int>(fontSize / kRimPart)); // The symbols below may be as bright.
    label->setShadow({0, 0, 0, 255}, {3, -3});
    if (m_config->useWinFontColor)
        label->setColor(m_config->winFontColor);
    return label;
}

void ReelGroupNode::showTotalWin(int64_t amount)
{
    hideTotalWin();
    const auto label = createWinLabel(amount, kTotalWinSize);
    resizeLabel(*label, reelsBox().size.width);
    label->setName(kTotalWin);
    // The label belongs to the group and not to the clip, so the middle is converted from the
    // world; nothing cuts the label at the window.
    label->setPosition(toLocal(getCenterPos()) - Vec2 {0, 25});
    label->runAction(Action::sequence({Action::scaleTo(0.15F, 2), Action::scaleTo(0.15F, 1)}));
    addChild(label, kTotalWinZ);
}

void ReelGroupNode::hideTotalWin()
{
    if (const auto label = getChildByName(kTotalWin))
        label->removeFromParent();
}

int ReelGroupNode::paylineCount() const { return m_paylines->paylineCount(); }

void ReelGroupNode::showPayline(int payline, PaylineBoxStyle style)
{
    hidePayline();
    showPaylineWin(payline, static_cast<int>(m_reels.size()), 0, style);
}

void ReelGroupNode::showPaylineWin(int payline, int count, int64_t amount, PaylineBoxStyle style)
{
    const std::vector<int>& rows = m_paylines->getPayline(payline);
    // The shortest of the three keeps both indexes valid. A count of 4 on 5 reels gives 3, so
    // reels 0 to 3 get boxes and reel 3 the amount; a count of 0 gives -1 and no box.
    const int last = std::min({count, static_cast<int>(m_reels.size()), static_cast<int>(rows.size())}) - 1;
    // Paylines number their rows from 1, the boxes from 0.
    for (int reel = 0; reel <= last; ++reel)
        m_reels[reel]->showPaylineBox(rows[reel] - 1, reel == last ? amount : 0, style);
}

void ReelGroupNode::showTriggerWin(SymbolName symbol, int64_t amount, PaylineBoxStyle style)
{
    SymbolNames names = m_config->getPaytableSet()->getKeyTriggers(symbol);
    names.push_back(symbol);
    // Goes from the right so that the amount lands on the rightmost reel with a match, in its
    // topmost matching row; std::exchange leaves 0 for the other boxes.
    for (auto reel = m_reels.rbegin(); reel != m_reels.rend(); ++reel)
        for (int row = 0; row < m_rows; ++row) {
            const auto shown = (*reel)->getActiveSymbolAtRow(row);
            if (shown && std::ranges::find(names, shown->getSymbol()) != names.end())
                (*reel)->showPaylineBox(row, std::exchange(amount, 0), style);
        }
}

void ReelGroupNode::hidePayline()
{
    for (const auto& reel : m_reels)
        reel->hidePaylineBox();
}

void ReelGroupNode::playRandomPaylineSound()
{
    const std::vector<std::string>& names = m_config->paylineSounds;
    // The test for an empty list also prevents a remainder by zero.
    const SoundData_t sound
        = names.empty() ? SoundData_t {} : valueAt(m_config->sounds, names[randomBits() % names.size()]);
    if (!sound.main.empty())
        PlatformLink::playSoundFile("Reels", m_config->gameFolder, sound, false);
}

void ReelGroupNode::clearResults()
{
    clearAnimation();
    // A running win cycle isn't stopped here; its next step finds no results and ends it.
    m_results = nullptr;
}
