#include "bonus/SlotBonusPickSpin.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "minigames/PickPrizes.h"
#include "platform/PlatformLink.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"
#include "widgets/ManagedAnimation.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr int kCreditsMeter = 11004;
constexpr int kFirstBoxTag = 11008;
constexpr int kStartTag = 11049;
constexpr int kMostBoxes = kStartTag - kFirstBoxTag;
constexpr float kShowSeconds = 1.5f;

template <class Change> void forEachParticles(const std::shared_ptr<Node>& root, Change change)
{
    for (const auto& node : deepSearch(root, "Particle"))
        if (const auto particles = std::dynamic_pointer_cast<Particles>(node))
            change(*particles);
}
}

bool SlotBonusPickSpin::loadSpecData()
{
    const bool isLoaded = SlotBonusFreespin::loadSpecData();
    m_boxCount = getSpecInt(".boxCount");
    m_pickTextName = getSpecString(".pickMsgKey");
    m_revealTextName = getSpecString(".revealMsgKey");
    m_boxPrizes = m_spec->getStringArray(m_templateName + ".boxPrizes");
    m_boxPrizeNames = m_spec->getStringArray(m_templateName + ".boxPrizeNames");
    m_pickBackgrounds = m_spec->getStringArray(m_templateName + ".pickBackgrounds");
    m_nudgeAll = m_config.nudgeAll;
    m_usesWild2x = getSpecInt(".wild2x") != 0;
    const auto count = static_cast<size_t>(std::max(m_boxCount, 0));
    if (count > 0 && m_boxCount <= kMostBoxes && m_boxPrizes.size() >= count && m_boxPrizeNames.size() >= count)
        return isLoaded;
    log(LogLevel::Error, "", "%s: boxes without prizes, or not 1 to %d of them", m_templateName.c_str(), kMostBoxes);
    return false;
}

// The drawn box has a stop of its own, before those of the spins.
int64_t SlotBonusPickSpin::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    m_drawnBox = static_cast<int>(random.randMod(static_cast<uint32_t>(m_boxCount)));
    stop = result.addStop();
    result.addWins(stop, {{.kind = WinKind::PickedBox, .payline = m_drawnBox, .bonusEvent = -1}}, 0);
    result.getBonusFeats().pickedPrizes.push_back(m_boxPrizeNames[m_drawnBox]);
    takeModifier();
    return SlotBonusFreespin::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
}

void SlotBonusPickSpin::takeModifier()
{
    const std::string& prize = m_boxPrizes[m_drawnBox];
    m_awards = m_nudgeAll.empty() ? SymbolNames {prize} : m_nudgeAll;
    m_wild2xPrefix = m_usesWild2x ? prize : "";
    m_config.nudgeSymbols = m_awards;
}

void SlotBonusPickSpin::preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns)
{
    evalNudges(m_awards, result, stop, rows, columns, 0);
    scene().evaluatePreStop(result, stop, m_config);
    if (m_usesWild2x)
        evaluate2XSymbol(result, stop, m_config);
}

void SlotBonusPickSpin::evaluate2XSymbol(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    SymbolNames window = result.getEvalSymbols(stop);
    SymbolNames doubled;
    for (int cell = 0; cell < spec.reelRows * spec.reelColumns; ++cell) {
        const auto entry = static_cast<size_t>(cell / spec.reelRows * (spec.reelRows + 2) + cell % spec.reelRows + 1);
        if (entry >= window.size() || window[entry].text().substr(0, 2) != m_wild2xPrefix)
            continue;
        doubled.push_back(m_wild2xPrefix);
        window[entry] = Symbols::kDoublingWild;
    }
    result.addWild2xValues(stop, std::move(doubled));
    result.addEvalSymbols(stop, std::move(window));
}

std::shared_ptr<Node> SlotBonusPickSpin::addText(const std::shared_ptr<Node>& root, const std::string& name) const
{
    const auto text = root->getChildByName(name);
    show(text, false);
    return text;
}

bool SlotBonusPickSpin::configurePickem(const std::shared_ptr<Node>& root)
{
    m_boxes.clear();
    m_boxPositions.clear();
    m_boxOrder.clear();
    m_pickButtons.clear();
    m_pickTexts.clear();
    m_revealTexts.clear();
    m_title = root->getChildByName("msg_title");
    configureButton(root, "button_start", kStartTag);
    m_startButton = addText(root, "button_start");
    const auto layer = root->getChildByName("box_layer");
    for (int i = 0; i < m_boxCount; ++i) {
        const std::string number = std::to_string(i);
        const auto holder = layer ? layer->getChildByName("box_" + number) : nullptr;
        const auto box = holder ? ManagedAnimation::create(*m_spec, "", "pickSpin", "box_" + number) : nullptr;
        if (!box) {
            GameApplication::showFatalError("configurePickem", 383, "SlotBonusPickSpin: Unable to load pickem box",
                "An asset loading error has occurred.\nAlerting the mothership...");
            return false;
        }
        forEachParticles(box, [](Particles& particles) { particles.stop(); });
        layer->addChild(box);
        m_boxes.push_back(box);
        m_boxPositions.push_back(holder->position());
        m_boxOrder.push_back(i);
        configureButton(root, "button_" + number, kFirstBoxTag + i);
        m_pickButtons.push_back(root->getChildByName<Widget>("button_" + number));
        m_pickTexts.push_back(addText(root, m_pickTextName + number));
        m_revealTexts.push_back(addText(root, m_revealTextName + number));
    }
    shufflePicks(m_boxOrder);
    placeBoxes();
    return true;
}

void SlotBonusPickSpin::placeBoxes()
{
    for (size_t place = 0; place < m_boxOrder.size(); ++place)
        m_boxes[m_boxOrder[place]]->setPosition(m_boxPositions[place]);
}

void SlotBonusPickSpin::shellGame(int place, int box)
{
    const auto found = std::find(m_boxOrder.begin(), m_boxOrder.end(), box);
    if (found != m_boxOrder.end())
        std::swap(*found, m_boxOrder[place]);
}

void SlotBonusPickSpin::setPickButtons(bool isEnabled)
{
    m_isPickEnabled = isEnabled;
    for (const auto& button : m_pickButtons)
        if (button)
            button->setEnabled(isEnabled);
}

void SlotBonusPickSpin::handleButton(Widget& sender, WidgetEvent event)
{
    const int place = sender.tag() - kFirstBoxTag;
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() == kStartTag) {
        m_isWaitingForStart = false;
    } else if (place < 0 || place >= m_boxCount) {
        SlotBonusFreespin::handleButton(sender, event);
    } else if (m_isPickEnabled) {
        m_pickedPlace = place;
        disablePickButtons();
    }
}

bool SlotBonusPickSpin::playPickem()
{
    static constexpr bool (SlotBonusPickSpin::*kHandlers[])(bool) = {&SlotBonusPickSpin::playPickem_init,
        &SlotBonusPickSpin::playPickem_delay, &SlotBonusPickSpin::playPickem_wait, &SlotBonusPickSpin::playPickem_win,
        &SlotBonusPickSpin::playPickem_reveal, &SlotBonusPickSpin::playPickem_ready,
        &SlotBonusPickSpin::playPickem_done};
    const uint32_t state = m_playState.next();
    if ((this->*kHandlers[state])(m_playState.stateChanged()))
        return true;
    m_playState.setNext(state + 1);
    return state != static_cast<uint32_t>(PickemState::Done);
}

void SlotBonusPickSpin::readDrawnBox()
{
    m_stopIndex = m_startStopIndex;
    for (const windata& win : m_result->getWins(m_stopIndex))
        if (win.kind == WinKind::PickedBox)
            m_drawnBox = win.payline;
    takeModifier();
}

bool SlotBonusPickSpin::playPickem_init(bool)
{
    m_pickedPlace = -1;
    scene().getReelsTapOut()->disable();
    return false;
}

bool SlotBonusPickSpin::playPickem_delay(bool entered) { return entered; }

bool SlotBonusPickSpin::playPickem_wait(bool entered)
{
    if (entered) {
        enablePickButtons();
        m_pickWaitSound = playBonusSound("sound_BonusWait", true);
        for (const auto& box : m_boxes)
            box->animate1("wait", false, false);
    }
    if (m_pickedPlace < 0)
        return true;
    shellGame(m_pickedPlace, m_drawnBox);
    placeBoxes();
    if (m_title)
        m_title->runAction(Action::fadeOut(0.5f));
    pickedBox()->animate1("picked", false, false);
    playBonusSound("sound_pick_box", false);
    playBonusSound("sound_nudge", false);
    return false;
}

bool SlotBonusPickSpin::playPickem_win(bool entered)
{
    if (entered)
        m_timer.mark();
    if (entered || !m_timer.waitFor(kShowSeconds))
        return true;
    forEachParticles(pickedBox(), [](Particles& particles) { particles.restart(); });
    show(m_pickTexts[m_pickedPlace], true);
    playBonusSound("sound_pick_overlay", false);
    return false;
}

bool SlotBonusPickSpin::playPickem_reveal(bool entered)
{
    if (entered) {
        m_timer.mark();
        for (const auto& box : m_boxes)
            if (box != pickedBox())
                box->animate1("reveal", false, false);
        return true;
    }
    if (!m_timer.waitFor(kShowSeconds))
        return true;
    for (int place = 0; place < m_boxCount; ++place)
        if (place != m_pickedPlace)
            show(m_revealTexts[place], true);
    return false;
}

bool SlotBonusPickSpin::playPickem_ready(bool entered)
{
    if (entered) {
        m_isWaitingForStart = m_startButton != nullptr;
        show(m_startButton, true);
        if (m_startButton)
            genericPulseLoop(m_startButton, 1.1f, 0.5f);
    }
    if (m_isWaitingForStart)
        return true;
    PlatformLink::stopSoundWithIndex(std::exchange(m_pickWaitSound, 0));
    m_boxes.clear();
    return false;
}

bool SlotBonusPickSpin::slotbonus_present(bool entered)
{
    if (entered) {
        m_spinsPlayed = 0;
        readDrawnBox();
        m_hasPickem = showMessageIn() && configurePickem(m_messageNode);
        m_timer.mark();
        m_playState.resetToState(static_cast<uint32_t>(PickemState::Init));
        m_areReelsSwapped = false;
        return true;
    }
    if (m_messageNode && m_messageNode->opacity() < 255)
        return true;
    if (!std::exchange(m_areReelsSwapped, true))
        takeOverReels();
    if (m_hasPickem && playPickem())
        return true;
    removeMessageIn();
    showBonusScene();
    setMeterValue(kCreditsMeter, scene().getCredits());
    m_shownTotalSpins = 0;
    updateSpinsMeter();
    return false;
}

void SlotBonusPickSpin::configureBonusScene()
{
    SlotBonusFreespin::configureBonusScene();
    const auto box = static_cast<size_t>(m_drawnBox);
    const auto cover = box < m_pickBackgrounds.size() ? loadPicture(m_pickBackgrounds[box]) : nullptr;
    if (!cover)
        return;
    cover->setAnchor({0.5f, 0.5f});
    scene().addBackgroundCover(cover);
}

bool SlotBonusPickSpin::slotbonus_depart(bool entered)
{
    if (entered)
        scene().clearBackgroundCover();
    return SlotBonusFreespin::slotbonus_depart(entered);
}

bool SlotBonusPickSpin::playFreespin_init(bool entered)
{
    SlotBonusFreespin::playFreespin_init(entered);
    m_stopIndex = m_startStopIndex; // The pick's.
    m_nextStopIndex = m_startStopIndex + 1;
    return false;
}
