// What the growing reels bring, and how the bonus turns on its side and back.
#include "bonus/SlotBonusVerticalReels.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Layer.h"
#include "engine/Log.h"
#include "rules/PaylineSet.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr int kCreditsMeter = 11004;
constexpr Size kScreen {1920, 1080};
constexpr float kTurnSeconds = 1;
constexpr float kMessageSeconds = 3;
const SymbolName kExpandingSymbol = "TSS";
}

SlotBonusVerticalReels::SlotBonusVerticalReels(SlotBaseScene& scene)
    : SlotBonusFreespin(scene)
    , m_bonusLayer(Layer::create())
{
    m_bonusLayer->setContentSize(kScreen);
    m_bonusLayer->setAnchor({0.5f, 0.5f});
    if (const auto& modalLayer = scene.getModalLayer()) // There is none when only the rules are played.
        modalLayer->addChild(m_bonusLayer, -2);
}

bool SlotBonusVerticalReels::loadSpecData()
{
    const auto scale = static_cast<float>(getSpecDouble(".bonusScale"));
    m_bonusLayer->setScale(scale == 0 ? 1 : scale);
    loadPaylinePatterns();
    m_fireworkSounds = m_spec->getStringArray(m_templateName + ".fireworkSounds");
    const bool isLoaded = SlotBonusFreespin::loadSpecData();
    const auto isUsable = [this](const std::vector<int>& pattern) {
        return static_cast<int>(pattern.size()) >= m_reelColumns
            && std::all_of(pattern.begin(), pattern.end(), [](int row) { return row >= 0; });
    };
    if (isLoaded && std::all_of(m_paylinePatterns.begin(), m_paylinePatterns.end(), isUsable))
        return true;
    log(LogLevel::Error, "", "%s: a pay line pattern needs a row for each reel", m_templateName.c_str());
    return false;
}

void SlotBonusVerticalReels::loadPaylinePatterns()
{
    m_paylinePatterns.clear();
    for (const std::string& name : m_keys->members(".paylinePatterns"))
        m_paylinePatterns.push_back(m_keys->under(".paylinePatterns", name).integers(""));
}

// Every second pattern is laid from the bottom up.
std::shared_ptr<PaylineSet> SlotBonusVerticalReels::buildPaylineSet(int rows) const
{
    const auto set = PaylineSet::create();
    int number = 0;
    bool isDownwards = true;
    for (const std::vector<int>& pattern : m_paylinePatterns) {
        const auto height = pattern.empty() ? 0 : *std::max_element(pattern.begin(), pattern.end());
        for (int place = 1; place <= rows - height; ++place) {
            const int top = isDownwards ? place : rows - height + 1 - place;
            std::vector<int> line;
            for (int reel = 0; reel < m_config.reelColumns; ++reel)
                line.push_back(pattern[reel] + top);
            set->addPayline(number++, std::move(line));
        }
        isDownwards = !isDownwards;
    }
    return set;
}

void SlotBonusVerticalReels::configureResultStop(int spin, SlotResultSet& result)
{
    SlotBonusFreespin::configureResultStop(spin, result);
    m_reelRows = std::min(spin + kFirstRows, kMostRows);
    result.setPaylines(result.getStopIndex(), buildPaylineSet(m_reelRows));
}

// One that an earlier one has covered already is a wild, and doesn't expand.
void SlotBonusVerticalReels::preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns)
{
    SlotBonusFreespin::preprocessEvalSymbols(result, stop, rows, columns);
    SymbolNames window = result.getEvalSymbols(stop);
    for (int row = -1; row <= rows; ++row)
        for (int reel = 0; reel < columns; ++reel) {
            if (SlotBaseScene::getStopSymbol(window, row, reel, rows, columns) != kExpandingSymbol)
                continue;
            for (int cell = 0; cell < 9; ++cell)
                SlotBaseScene::setStopSymbol(
                    Symbols::kWild, window, row - 1 + cell / 3, reel - 1 + cell % 3, rows, columns);
        }
    result.addEvalSymbols(stop, std::move(window));
}

void SlotBonusVerticalReels::reset(const bonusevent* event, int triggerStop, int startStop)
{
    SlotBonusFreespin::reset(event, triggerStop, startStop);
    m_currentRows = kFirstRows;
}

// Beside the engine's own step, so these reels run twice as fast as a machine's.
bool SlotBonusVerticalReels::update(float seconds)
{
    if (m_reelGroup)
        m_reelGroup->update(seconds);
    return SlotBonusFreespin::update(seconds);
}

void SlotBonusVerticalReels::addBonusNode(const std::shared_ptr<Node>& node)
{
    const auto black = ColorLayer::create({0, 0, 0, 255});
    scene().getModalLayer()->addChild(black, 100);
    m_bonusLayer->addChild(node, -1);
    black->runAction(
        Action::sequence({Action::ease(Ease::SineInOut, Action::fadeOut(kTurnSeconds)), Action::removeSelf()}));
}

void SlotBonusVerticalReels::rotateBonus(float degrees, const char* sound)
{
    m_bonusLayer->runAction(Action::ease(Ease::SineInOut, Action::rotateTo(kTurnSeconds, degrees)));
    playBonusSound(sound, false);
}

bool SlotBonusVerticalReels::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!SlotBonusFreespin::loadLabels(root))
        return false;
    if (m_paylineHeader)
        configureLabel(m_paylineHeader, "label_paylines", kPaylineMeter);
    return true;
}

void SlotBonusVerticalReels::configureBonusScene()
{
    m_casingTop = m_bonusSceneNode->getChildByName("reel_casing_top");
    m_casingBorderTop = m_bonusSceneNode->getChildByName("reel_casing_border_top");
    m_casingMiddle = m_bonusSceneNode->getChildByName("reel_casing_middle");
    m_paylineHeader = m_bonusSceneNode->getChildByName("payline_header");
    if (m_casingTop)
        m_casingTopHome = m_casingTop->position();
    if (m_casingBorderTop) {
        m_casingBorderTopHome = m_casingBorderTop->position();
        m_casingBorderTop->setZ(10);
    }
    if (m_paylineHeader) {
        m_paylineHeaderHome = m_paylineHeader->position();
        m_paylineHeader->setZ(11);
    }
    SlotBonusFreespin::configureBonusScene();
    loadReels(m_bonusSceneNode);
    setMeterString(kPaylineMeter, "");
}

bool SlotBonusVerticalReels::loadReels(const std::shared_ptr<Node>& root)
{
    m_reelGroup = ReelGroupNode::create(root, m_config, m_spec);
    if (!m_reelGroup)
        return false;
    m_reelGroup->setReelsZOrder(m_config.reelZValues);
    root->addChild(m_reelGroup, 5);
    m_reelGroup->resetReels();
    m_reelGroup->scheduleUpdate();
    return true;
}

bool SlotBonusVerticalReels::slotbonus_present(bool entered)
{
    SlotBaseScene& slot = scene();
    if (entered) {
        m_spinsPlayed = 0;
        showMessageIn();
        slot.dimLowerLayers(slot.getModalLayer(), 255, 1);
        slot.hideLayer(slot.getActionLayer(), 1);
        slot.hideLayer(slot.getUILayer(), 1);
        m_bonusLayer->callAfter(1, [this] { rotateBonus(-90, "sound_rotate_intro"); });
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(kMessageSeconds))
        return true;
    removeMessageIn();
    showBonusScene();
    setMeterValue(kCreditsMeter, slot.getCredits());
    if (m_reelGroup) {
        m_reelGroup->setGroupRows(m_config.reelRows);
        m_reelGroup->resetReels();
    }
    m_shownTotalSpins = 0;
    updateSpinsMeter();
    return false;
}

// Without its scene there are no reels to show: the play pays it all the same.
bool SlotBonusVerticalReels::slotbonus_play(bool entered)
{
    return m_reelGroup && SlotBonusFreespin::slotbonus_play(entered);
}

bool SlotBonusVerticalReels::slotbonus_depart(bool entered)
{
    SlotBaseScene& slot = scene();
    if (!entered) {
        if (!m_timer.waitFor(static_cast<float>(m_config.exitTimer)))
            return true;
        removeMessageOut(); // Or it would lie over the win.
        slot.revealLowerLayers(slot.getModalLayer(), 1);
        slot.revealLayer(slot.getActionLayer(), 0);
        slot.revealLayer(slot.getUILayer(), 0);
        return false;
    }
    if (m_usesShark)
        removeShark();
    showMessageOut();
    m_timer.mark();
    if (const auto fade = m_bonusSceneNode ? m_bonusSceneNode->getChildByName("FadePanel") : nullptr) {
        fade->setZ(101);
        fade->setOpacity(0);
        fade->setVisible(true);
        fade->runAction(Action::fadeIn(1));
    }
    m_bonusLayer->callAfter(1, [this] { removeBonusScene(); });
    m_bonusLayer->callAfter(2, [this] { rotateBonus(0, "sound_rotate_outro"); });
    if (const auto reels = std::exchange(m_reelGroup, nullptr)) {
        reels->stopWinCycle();
        reels->stopSymbolAnimations();
    }
    checkFSAchievements();
    endReelSpinSound();
    slot.callAfter(1, [&slot] { slot.restoreReels(); });
    return true;
}
