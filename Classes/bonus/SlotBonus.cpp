/*
 * Carries a bonus from its decision to its end on the screen. decide() works out the pay through
 * evaluate(), which also keeps the result and the random source for later calls; reset() then
 * picks the event to show, and update() runs the state handlers, one step a frame, until it
 * returns false. Bonuses can nest: evaluateBonus() decides another template within this one, and
 * startNested() and updateNested() play it. The result is kept by address, so it must outlive the
 * presentation.
 */
#include "bonus/SlotBonus.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/SpriteFrames.h"
#include "hud/ScreenCover.h"
#include "platform/PlatformLink.h"
#include "rules/PaytableSet.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelSymbol.h"
#include "slot/SlotBaseScene.h"
#include "widgets/ManagedAnimation.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kCelebrationSeconds = 3;
constexpr float kPlaySeconds = 3;
constexpr double kLaunchSeconds = 2.5;
constexpr double kExitSeconds = 6;
constexpr const char* kMusic[] = {"sound_messageIn", "sound_FS_effect", "sound_BonusWait", "sound_reelspin"};

// A configured 0 counts as not given: a launchDelay of 0 waits 2.5 seconds, not none. For a near
// immediate step the configuration needs a small positive number.
bool hasPassed(const StateTimer& timer, double seconds, double otherwise)
{
    return timer.waitFor(static_cast<float>(seconds == 0 ? otherwise : seconds));
}
}

SlotBonus::~SlotBonus()
{
    // The counterpart of addSheet() in loadData().
    if (m_config.hasSymbolSheet())
        SpriteFrames::removeSheet(m_config.symbolSheet);
}

bool SlotBonus::loadData(
    const std::string& templateName, std::shared_ptr<const ConfigManager> spec, const std::string& scenePath)
{
    m_templateName = templateName;
    m_spec = std::move(spec);
    m_scenePath = scenePath;
    // The getSpec functions read through m_keys, so it has to be filled before the first of them
    // is called.
    m_keys.emplace(*m_spec, templateName);
    m_triggerCelebrationTime = static_cast<float>(getSpecDouble(".triggerCelebrationTime"));
    // Also covers a time of 0, which would end the celebration almost as soon as it began.
    if (m_triggerCelebrationTime < 0.1f)
        m_triggerCelebrationTime = kCelebrationSeconds;
    m_backgroundFile = getSpecString(".bonusBackground");
    // The outcome is kept and not returned at once, so the sheet and preLoad() get their turn even
    // after a failed load. isFaultless() is asked only if the load succeeded.
    const bool isLoaded = loadSpecData();
    if (m_config.hasSymbolSheet()) {
        log("Adding Bonus spritesheet: %s", m_config.symbolSheet.c_str());
        SpriteFrames::addSheet(m_config.symbolSheet);
    }
    preLoad();
    return isLoaded && m_config.isFaultless(*m_keys);
}

bool SlotBonus::loadSpecData()
{
    return m_config.loadConfigData(m_scenePath, *m_spec, m_templateName, m_scene.getSlotName());
}

std::string SlotBonus::getSpecString(const char* key) const { return m_keys->text(key); }
double SlotBonus::getSpecDouble(const char* key) const { return m_keys->number(key); }
int SlotBonus::getSpecInt(const char* key) const { return m_keys->integer(key); }

int64_t SlotBonus::decide(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    // Marks the whole evaluation, including bonuses nested in it. evaluateBonus() refuses a
    // template with this mark, which stops one that leads back to itself from recursing without
    // end.
    m_isUnderWay = true;
    const int64_t pay = evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
    m_isUnderWay = false;
    return pay;
}

// Only stores its arguments: it pays nothing and leaves the stop alone. evaluateBonus() and
// addFurtherStop() rely on the result stored here, so they need this to have run first.
int64_t SlotBonus::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    m_result = &result;
    m_random = &random;
    m_triggerSymbol = triggerSymbol;
    m_symbolCount = triggerCount;
    m_reelCounts = countsByReel;
    m_triggerStopIndex = m_stopIndex = stop;
    return 0;
}

int64_t SlotBonus::evaluateBonus(
    const Caller& caller, const std::string& name, int& stop, const std::vector<std::string>& parameters)
{
    SlotBonus* const nested = m_scene.getBonusTemplate(name);
    log("%s:evaluateBonus: %s", caller.className, name.c_str());
    // An unknown template, or one under way, returns 0 before an event or a win has been recorded.
    if (!nested) {
        GameApplication::showFatalError("evaluateBonus", caller.line, "Error loading bonus template: " + name, "");
        return 0;
    }
    if (nested->isUnderWay()) {
        log(LogLevel::Warning, "", "evaluateBonus: %s is under way already", name.c_str());
        return 0;
    }
    // The nested bonus gets stop by reference and may move it on. The event and its win belong to
    // the stop that triggered them, so that index is saved first.
    const int own = stop;
    const int event = m_result->addBonus(name, own, "", m_symbolCount, 0, parameters);
    m_result->getBonusFeats().templates.push_back(name);
    const int64_t pay = nested->decide(*m_result, *m_random, stop, "", m_symbolCount, {});
    // Added only now, when the amount is known. The event's index ties the two together, and
    // slotbonus_init() finds the win by it.
    m_result->getWins(own).push_back({.kind = WinKind::Bonus, .bonusEvent = event, .amount = pay});
    return pay;
}

int SlotBonus::addFurtherStop()
{
    // Read before addStop(), so that it names the stop to copy from. The new stop starts with the
    // same paytables, paylines, symbols and strips.
    const int last = m_result->getStopIndex();
    const int stop = m_result->addStop();
    m_result->setPaytables(stop, m_result->getPaytableSet(last));
    m_result->setPaylines(stop, m_result->getPaylineSet(last));
    m_result->setSymbols(stop, m_result->getSymbolSet(last));
    m_result->setReelStrips(stop, m_result->getReelStripSet(last));
    return stop;
}

// Starts the first playable event of the current stop, or returns false if there is none. At stop
// 4 the nested bonus gets 4 as its trigger and 5 as its first own stop.
bool SlotBonus::startNested()
{
    const bonusevent* const event
        = m_scene.skipToPlayable(*m_result, m_stopIndex, m_result->getFirstBonusEvent(m_stopIndex));
    m_nestedBonus = event ? m_scene.getBonusTemplate(event->templateName) : nullptr;
    if (!m_nestedBonus)
        return false;
    m_nestedBonus->reset(event, m_stopIndex, m_stopIndex + 1);
    return true;
}

bool SlotBonus::updateNested()
{
    if (!m_nestedBonus)
        return false;
    if (m_nestedBonus->update(m_frameSeconds))
        return true;
    // The nested bonus may have used up several stops. Taking over the one it reached lets the
    // next startNested() search there; the pointer is cleared so that updateNested() then answers
    // false.
    m_stopIndex = std::exchange(m_nestedBonus, nullptr)->getStopIndex();
    return false;
}

// Needed before each presentation. Without an event the count becomes 0, and slotbonus_trigger()
// then passes without a celebration.
void SlotBonus::reset(const bonusevent* event, int triggerStop, int startStop)
{
    m_event = event;
    m_bonusState.resetToState(static_cast<uint32_t>(SlotBonusState::Init));
    m_bonusWin = 0;
    m_symbolCount = event ? event->count : 0;
    m_triggerStopIndex = triggerStop;
    m_startStopIndex = startStop;
    for (const char* const name : kMusic)
        PlatformLink::preloadSound(m_scenePath, valueAt(m_config.sounds, name));
}

bool SlotBonus::update(float seconds)
{
    m_frameSeconds = seconds;
    return stateEngine();
}

// A handler returns true to stay in its state and false to go on to the next entry, so the table
// has to follow the values of SlotBonusState. A new state normally starts in the next frame. After
// Depart the machine is set to Idle and the caller gets false, which ends the bonus.
bool SlotBonus::stateEngine()
{
    static constexpr bool (SlotBonus::*kHandlers[])(bool)
        = {&SlotBonus::slotbonus_init, &SlotBonus::slotbonus_idle, &SlotBonus::slotbonus_trigger,
            &SlotBonus::slotbonus_prebonus, &SlotBonus::slotbonus_present, &SlotBonus::slotbonus_setup,
            &SlotBonus::slotbonus_preplay, &SlotBonus::slotbonus_ready, &SlotBonus::slotbonus_play,
            &SlotBonus::slotbonus_postbonus, &SlotBonus::slotbonus_celebrate, &SlotBonus::slotbonus_depart};
    const uint32_t state = m_bonusState.next();
    if (state >= std::size(kHandlers) || (this->*kHandlers[state])(m_bonusState.stateChanged()))
        return true;
    if (state == static_cast<uint32_t>(SlotBonusState::Depart)) {
        m_bonusState.setNext(static_cast<uint32_t>(SlotBonusState::Idle));
        return false;
    }
    m_bonusState.setNext(state + 1);
    // Both wait until nothing is open, and the next one covers the screen: a frame later something may be.
    const bool mayCover = state == static_cast<uint32_t>(SlotBonusState::Prebonus)
        || state == static_cast<uint32_t>(SlotBonusState::Ready);
    // Prebonus and Ready run their successor in the same frame. This goes one level deep, since
    // neither of the two follows the other.
    return !mayCover || stateEngine();
}

// It would cover the store or the friends that the player has opened meanwhile.
bool SlotBonus::slotbonus_prebonus(bool) { return ScreenCover::isAnyOpen(); }

bool SlotBonus::slotbonus_init(bool)
{
    if (ScreenCover::isAnyOpen()) // The player is to see what has triggered it.
        return true;
    m_ownWin = nullptr;
    if (!m_event || !m_result)
        return false;
    std::vector<windata>& wins = m_result->getWins(m_triggerStopIndex);
    const auto own = std::find_if(wins.begin(), wins.end(),
        [this](const windata& win) { return win.kind == WinKind::Bonus && win.bonusEvent == m_event->index; });
    // Points into the result's vector of wins: adding a win to this stop later may move the
    // elements and leave the pointer dangling.
    if (own != wins.end())
        m_ownWin = &*own;
    return false;
}

bool SlotBonus::slotbonus_trigger(bool entered)
{
    // Without trigger symbols there is nothing to celebrate, and the state is left at once.
    if (m_symbolCount < 1)
        return false;
    if (!entered)
        return !m_timer.waitFor(m_triggerCelebrationTime);
    runTriggerCelebration();
    m_timer.mark();
    return true;
}

void SlotBonus::runTriggerCelebration(float pulses, float seconds, const std::string& soundGroup)
{
    playBonusSound("sound_BonusHit", false, soundGroup);
    // The event's symbol goes before the one kept by evaluate(), which may stem from another
    // decision. The trigger is put first, ahead of the key triggers that the paytables name for
    // it.
    const SymbolName trigger = m_event ? m_event->symbol : m_triggerSymbol;
    SymbolNames names = m_scene.getSCD().getPaytableSet()->getKeyTriggers(trigger);
    names.insert(names.begin(), trigger);
    if (const auto group = m_scene.getReelGroup())
        group->animateSymbols(names, pulses, seconds);
}

void SlotBonus::endTriggerCelebration()
{
    const auto group = m_scene.getReelGroup();
    if (m_symbolCount < 1 || !group)
        return;
    // Symbols that are not animating, or have no animation node, are left as they are.
    for (const auto& symbol : group->getVisibleSymbols(SymbolNames {m_event ? m_event->symbol : m_triggerSymbol}))
        if (symbol->isAnimating() && symbol->getAnimationNode())
            symbol->getAnimationNode()->animate2("loop", "outro", true, false);
}

// The entry shows the message and the background; the frames after it wait for the launch delay.
// Then the message goes before the bonus scene comes, so the two do not overlap. A background that
// cannot be loaded is left out without stopping the bonus.
bool SlotBonus::slotbonus_present(bool entered)
{
    if (!entered) {
        if (!hasPassed(m_timer, m_config.launchDelay, kLaunchSeconds))
            return true;
        removeMessageIn();
        showBonusScene();
        return false;
    }
    showMessageIn();
    if (!m_backgroundFile.empty())
        if (const auto cover = loadPicture(m_backgroundFile)) {
            cover->setAnchor({0.5f, 0.5f});
            m_scene.addBackgroundCover(cover);
        }
    m_timer.mark();
    return true;
}

bool SlotBonus::slotbonus_play(bool entered)
{
    if (entered)
        m_timer.mark();
    // The entry frame always stays; after that the state lasts kPlaySeconds.
    return entered || !m_timer.waitFor(kPlaySeconds);
}

bool SlotBonus::slotbonus_depart(bool entered)
{
    if (entered) {
        showMessageOut();
        m_timer.mark();
        return true;
    }
    // The background and the bonus scene stay up behind the closing message until the exit time is
    // over, and only then is everything taken down.
    if (!hasPassed(m_timer, m_config.exitTimer, kExitSeconds))
        return true;
    m_scene.clearBackgroundCover();
    removeMessageOut();
    removeBonusScene();
    return false;
}

std::shared_ptr<Node> SlotBonus::getActionLayer() const { return m_scene.getActionLayer(); }
std::shared_ptr<ReelGroupNode> SlotBonus::getReelGroup() const { return m_scene.getReelGroup(); }

uint32_t SlotBonus::playBonusSound(const std::string& name, bool isLooping, const std::string& group) const
{
    // A name that is not configured gives a record with an empty main file, so 0 is returned and
    // nothing plays. A sound with only a lead or a tail is treated the same way.
    const SoundData_t sound = valueAt(m_config.sounds, name);
    if (sound.main.empty())
        return 0;
    return PlatformLink::playSoundFile(group.empty() ? m_scene.getSlotName() : group, m_scenePath, sound, isLooping);
}
