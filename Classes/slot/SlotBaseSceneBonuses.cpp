// The bonuses that a title offers, by the names of their templates, and how a play goes through those that it brings.
#include "slot/SlotBaseScene.h"

#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "bonus/SlotBonusPick.h"
#include "bonus/SlotBonusPickSpin.h"
#include "bonus/SlotBonusShark.h"
#include "bonus/SlotBonusStamp.h"
#include "bonus/SlotBonusSuperSequence.h"
#include "bonus/SlotBonusVerticalReels.h"
#include "bonus/SlotBonusWheel.h"
#include "engine/Log.h"
#include "shell/GameApplication.h"
#include "trivia/SlotBonusTrivia.h"
#include "trivia/SlotBonusTriviaTsm.h"
#include "trivia/TriviaManager.h"
#include "widgets/AssetFolder.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr const char* kTsmTemplate = "triviaTsm";
using BonusMaker = std::shared_ptr<SlotBonus> (*)(SlotBaseScene&);
template <class Bonus> std::shared_ptr<SlotBonus> make(SlotBaseScene& scene) { return std::make_shared<Bonus>(scene); }

struct BonusRow {
    const char* name;
    BonusMaker make;
};
// Each template has an object of its own, also where several share a class.
constexpr BonusRow kBonuses[] = {
    {"freespin", make<SlotBonusFreespin>},
    {"FS1", make<SlotBonusFreespin>},
    {"FS2", make<SlotBonusFreespin>},
    {"FS3", make<SlotBonusFreespin>},
    {"FS4", make<SlotBonusFreespin>},
    {"FS5", make<SlotBonusFreespin>},
    {"FS6", make<SlotBonusFreespin>},
    {"shark", make<SlotBonusShark>},
    {"stamp", make<SlotBonusStamp>},
    {"superTwister", make<SlotBonusSuperTwister>},
    {"superSequence", make<SlotBonusSuperSequence>},
    {"verticalReels", make<SlotBonusVerticalReels>},
    {"pickSpin", make<SlotBonusPickSpin>},
    {"pickEm", make<SlotBonusPick>},
    {"triggerPick", make<SlotBonusPick>},
    {"wheel", make<SlotBonusWheel>},
    {"trivia", make<SlotBonusTrivia>},
    {kTsmTemplate, make<SlotBonusTriviaTsm>},
};
}

bool SlotBaseScene::loadBonusTemplates()
{
    for (const std::string& name : m_spec->getStringArray("bonuses"))
        if (!loadBonus(name))
            return false;
    return !m_tsmConfig || loadBonus(kTsmTemplate);
}

void SlotBaseScene::requestTrivia(SlotResultSet& result, int stop, const std::string& database, bool isOfTheDay)
{
    TriviaManager& trivia = *TriviaManager::getInstance();
    if (isOfTheDay)
        trivia.requestTriviaQoD(static_cast<int32_t>(getEpochDay()), result, stop, database);
    else
        trivia.requestTrivia(result, stop, database);
}

bool SlotBaseScene::loadBonus(const std::string& templateName)
{
    for (const BonusRow& row : kBonuses) {
        if (row.name != templateName)
            continue;
        auto bonus = row.make(*this);
        const bool isTsm = templateName == kTsmTemplate;
        if (!bonus->loadData(templateName, isTsm ? m_tsmConfig : m_spec, isTsm ? assetFolder("Trivia") : m_scenePath))
            return false;
        m_bonuses[templateName] = std::move(bonus);
        return true;
    }
    log(LogLevel::Error, "", "Unknown Bonus Template: %s", templateName.c_str());
    return false;
}

const bonusevent* SlotBaseScene::skipToPlayable(SlotResultSet& result, int stop, const bonusevent* event) const
{
    while (event && (event->triggerOnly != 0 || !getBonusTemplate(event->templateName)))
        event = result.getNextBonusEvent(stop);
    return event;
}

void SlotBaseScene::startBonus(const bonusevent* event, int startStop)
{
    m_currentBonus = getBonusTemplate(event->templateName);
    m_currentBonus->reset(event, 0, startStop);
}

void SlotBaseScene::endBonuses()
{
    m_currentBonus = nullptr;
    startBackgroundCycle();
    m_bonusTriggered = m_replicatorTriggered = m_burstingActive = false;
    m_stickyEvals.clear();
    m_stuckEvals.clear();
}

bool SlotBaseScene::state_bonus(bool entered)
{
    stopHeadersWhenZoomed();
    if (entered) {
        if (m_currentBonus)
            endBonuses();
        if (const bonusevent* event = skipToPlayable(*m_result, 0, m_result->getFirstBonusEvent(0))) {
            stopBackgroundCycle();
            hideZID();
            stopHeaders();
            clearHoldToPlay();
            m_reelsTapOut->disable();
            stopReelSpinSound();
            startBonus(event, 1);
        }
        return true;
    }
    if (m_currentBonus) {
        if (m_currentBonus->update(m_frameSeconds))
            return true;
        const int next = m_currentBonus->getStopIndex();
        if (const bonusevent* event = skipToPlayable(*m_result, 0, m_result->getNextBonusEvent(0)))
            startBonus(event, next);
        else
            endBonuses();
        return true;
    }
    startHeaders();
    GameApplication::purgeTextures();
    showZID();
    return false;
}
