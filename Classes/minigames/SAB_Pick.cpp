#include "minigames/SAB_Pick.h"

#include <utility>

#include "base/ConfigManager.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/Timeline.h"
#include "minigames/PickAward.h"
#include "platform/PlatformLink.h"
#include "rules/SeededRNG.h"
#include "rules/SpecKeys.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kFirstBoxTag = 17402;
constexpr int kLastBoxTag = 17502;
constexpr float kFadeSeconds = 0.2f;

void playOnce(const std::shared_ptr<Node>& layout, const std::string& file)
{
    const auto timeline = Timeline::create(file);
    if (!timeline)
        return;
    timeline->play(0, false);
    layout->runAction(timeline);
}
}

SAB_Pick::SAB_Pick(const std::string& assetPath, std::shared_ptr<const ConfigManager> config, std::string keyPrefix,
    std::shared_ptr<SeededRNG> random)
    : m_config(std::move(config))
    , m_keyPrefix(std::move(keyPrefix))
    , m_random(std::move(random))
{
    m_assetPath = assetPath;
    setOpacity(0); // It fades in once it runs.
}

std::shared_ptr<SAB_Pick> SAB_Pick::create(const std::string& assetPath, std::shared_ptr<const ConfigManager> config,
    const std::string& keyPrefix, std::shared_ptr<SeededRNG> random)
{
    return initialised(new SAB_Pick(assetPath, std::move(config), keyPrefix, std::move(random)));
}

void SAB_Pick::reset()
{
    restartStates();
    StopStateEngine(); // The next run starts it.
    m_scene->stopAllActions(); // Picks still counting up.
    m_isSequenceReady = m_isSequenceGiven = m_isDone = m_isRunning = m_isAccepting = false;
    m_isBoxChosen = m_isLastPickedBySelf = false;
    m_totalPicks = m_shownTotalPicks = m_picksMade = 0;
    m_totalWin = 0;
    m_pickIndex = -1;
    updatePicksMeter();
    setMeterValue(WinMeter, 0);
    for (const auto& holder : m_holders)
        if (holder)
            holder->removeAllChildren();
    if (m_header) { // It may have shrunk away.
        m_header->stopAllActions();
        m_header->setScale(1);
        if (!m_header->parent())
            m_scene->addChild(m_header);
    }
    hideTotalWin();
    setOpacity(0);
}

void SAB_Pick::buildPickSequence()
{
    m_sequence = m_prizes.drawSequence(*m_random);
    m_isSequenceReady = true;
}

void SAB_Pick::usePickSequence(std::vector<int> sequence)
{
    m_sequence = std::move(sequence);
    m_isSequenceReady = m_isSequenceGiven = true;
}

int SAB_Pick::getStartingPicks() const { return m_prizes.startingPicks(); }

void SAB_Pick::EndBonus() { runAction(Action::sequence({Action::fadeOut(0.5f), Action::removeSelf()})); }

bool SAB_Pick::hasBonusMusic()
{
    m_musicName = m_config->getString(key(".bonusMusicLoop"));
    return !m_musicName.empty();
}

void SAB_Pick::playBonusMusic(float fadeSeconds)
{
    const SoundData_t music = m_config->getSound(key(".sounds.") + m_musicName);
    m_musicSound = PlatformLink::fadeInSoundFile(
        m_keyPrefix, m_assetPath, music.lead, music.main, music.tail, music.volume, true, fadeSeconds);
}

void SAB_Pick::endBonusMusic() { PlatformLink::fadeOutSoundWithIndex(std::exchange(m_musicSound, 0), 0.5f, false); }

float SAB_Pick::secondsOf(const char* name) const
{
    const double seconds = m_config->getDouble(key(name));
    return seconds < 0.01 ? 1 : static_cast<float>(seconds);
}

uint32_t SAB_Pick::playSound(const std::string& name, bool isLooping)
{
    const SoundData_t sound = m_config->getSound(key(".sounds.") + name);
    log("playing sound file: %s", sound.main.c_str());
    return sound.main.empty() ? 0 : PlatformLink::playSoundFile(m_keyPrefix, m_assetPath, sound, isLooping);
}

void SAB_Pick::playRandomSound(const std::vector<std::string>& names)
{
    if (!names.empty())
        playSound(names[names.size() == 1 ? 0 : randomBits() % names.size()]);
}

bool SAB_Pick::loadBonusFiles()
{
    hasBonusMusic();
    const std::string file = m_config->getString(key(".pickScene"));
    m_scene = loadLayout(file);
    if (!m_scene) {
        log(LogLevel::Error, "", "SAB_Pick:loadBonusFiles:Error: Unable to load pick scene file: %s", file.c_str());
        return false;
    }
    addChild(m_scene);
    m_header = m_scene->getChildByName("msg_title");
    return loadPrizes() && loadBoxes();
}

bool SAB_Pick::loadPrizes()
{
    if (!m_prizes.load(SpecKeys(*m_config, m_keyPrefix)))
        return false;
    for (int i = 0; i < m_prizes.count(); ++i) // A missing picture should show now, not in an opened box.
        if (!PickAward::create(*m_config, m_keyPrefix, m_prizes.at(i)))
            return false;
    return true;
}

bool SAB_Pick::loadBoxes()
{
    for (const std::string& name : m_config->getKeys(key(".boxes"))) {
        const std::string box = key(".boxes.") + name;
        m_boxTypes.push_back(
            {.boxScene = m_config->getString(box + ".boxScene"), .boxReveal = m_config->getString(box + ".boxReveal")});
    }
    if (m_boxTypes.empty() || getBoxCount() > kLastBoxTag - kFirstBoxTag + 1) {
        log(LogLevel::Error, "", "SAB_Pick::loadBoxes: %s has no kind of box, or too many boxes", m_keyPrefix.c_str());
        return false;
    }
    for (int i = 0; i < getBoxCount(); ++i) {
        m_boxes.push_back(m_boxTypes[i % m_boxTypes.size()]);
        const auto holder = deepGetChildByName(m_scene, "box_" + std::to_string(i));
        m_holders.push_back(holder);
        m_holderHomes.push_back(holder ? holder->position() : Vec2 {});
    }
    return true;
}

bool SAB_Pick::loadLabels()
{
    if (m_config->getInt(key(".displayPicks")) > 0) {
        configureLabel(m_scene, "label_spins", PicksMeter);
        configureLabel(m_scene, "label_spins_total", TotalPicksMeter);
    }
    if (m_config->getInt(key(".displayWin")) > 0)
        configureLabel(m_scene, "label_win", WinMeter);
    return m_scene != nullptr;
}

bool SAB_Pick::loadBoxButtons()
{
    if (!deepGetChildByName(m_scene, "box_layer")) {
        log(LogLevel::Error, "", "SAB_Pick:loadBoxButtons:Error Unable to find box_layer");
        return false;
    }
    for (const int box : closedBoxes())
        configureButtonNamed("button_box", kFirstBoxTag + box, m_boxes[box].box);
    return true;
}

void SAB_Pick::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const int tag = sender.tag();
    if (tag < kFirstBoxTag || tag >= kFirstBoxTag + getBoxCount())
        return log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", tag);
    if (m_isBoxChosen || !m_isAccepting || m_boxes.at(tag - kFirstBoxTag).picked)
        return;
    m_isBoxChosen = true;
    ++m_pickIndex;
    m_selectedBox = tag - kFirstBoxTag;
    log("Button pressed: %d", m_selectedBox);
}

float SAB_Pick::placeBoxes()
{
    const float revealSeconds = static_cast<float>(m_config->getDouble(key(".boxRevealTime")));
    const float step = revealSeconds > 0 ? revealSeconds / static_cast<float>(getBoxCount()) : kFadeSeconds;
    const bool isTriggerPick = m_config->getInt(key(".triggerPick")) > 0;
    if (m_config->getInt(key(".shuffleBoxes")) != 0)
        shufflePicks(m_boxes);
    float delay = 0;
    for (int i = 0; i < getBoxCount(); ++i) {
        BoxData_t& box = m_boxes[i];
        const auto& holder = m_holders[i];
        box.picked = false;
        box.box = holder ? loadLayout(box.boxScene) : nullptr;
        if (!holder)
            log(LogLevel::Error, "", "SAB_Pick:placeBoxes:Error Unable to find box %d", i);
        else if (!box.box)
            log(LogLevel::Error, "", "SAB_Pick:loadBoxes:Error Unable to load box scene: %s", box.boxScene.c_str());
        if (!box.box)
            continue; // The others can still be played.
        const bool isPlaced = isTriggerPick && i < static_cast<int>(m_boxPlacement.size());
        holder->setPosition(isPlaced ? m_boxPlacement[i] : m_holderHomes[i]);
        holder->setZ(0);
        holder->removeAllChildren();
        holder->setScale(1);
        box.box->setName("boxAnim_" + std::to_string(i));
        holder->addChild(box.box);
        delay += step;
        box.box->setOpacity(0);
        box.box->runAction(Action::sequence({Action::delay(delay), Action::fadeIn(kFadeSeconds)}));
    }
    return delay + kFadeSeconds;
}

std::shared_ptr<PickAward> SAB_Pick::makeAward(int pick) const
{
    const bool isInside = pick >= 0 && pick < static_cast<int>(m_sequence.size());
    return isInside ? PickAward::create(*m_config, m_keyPrefix, m_prizes.at(m_sequence[pick])) : nullptr;
}

void SAB_Pick::placePrizeInBox(int pick, int box)
{
    const auto place = m_boxes[box].box ? deepGetChildByName(m_boxes[box].box, "prize_node") : nullptr;
    if (!place)
        return;
    if (!m_prizes.at(m_sequence.at(pick)).animation.empty())
        return animatePrizeInBox(pick, box);
    place->removeAllChildren();
    if (const auto award = makeAward(pick))
        place->addChild(award);
}

void SAB_Pick::animatePrizeInBox(int pick, int box)
{
    const auto place = deepGetChildByName(m_boxes[box].box, "prize_node");
    const std::string& file = m_prizes.at(m_sequence.at(pick)).animation;
    const auto animation = loadLayout(file);
    if (!place || !animation)
        return;
    place->removeAllChildren();
    place->addChild(animation);
    playOnce(animation, file);
}

void SAB_Pick::clearPrizeInBox(int, int box)
{
    if (const auto place = m_boxes[box].box ? deepGetChildByName(m_boxes[box].box, "prize_node") : nullptr)
        place->removeAllChildren();
}

void SAB_Pick::playBox(int box)
{
    if (m_boxes[box].box)
        playOnce(m_boxes[box].box, m_boxes[box].boxScene);
}

void SAB_Pick::boxPicked(int box)
{
    if (m_holders[box])
        m_holders[box]->setZ(10);
    m_boxes[box].picked = true;
}

std::vector<int> SAB_Pick::closedBoxes() const
{
    std::vector<int> closed;
    for (int i = 0; i < getBoxCount(); ++i)
        if (m_boxes[i].box && !m_boxes[i].picked)
            closed.push_back(i);
    return closed;
}

void SAB_Pick::pulseRandomBox()
{
    if (const std::vector<int> closed = closedBoxes(); !closed.empty())
        genericPulse(m_holders[closed[randomBits() % closed.size()]], 1.1f, 0.25f, 1);
}

void SAB_Pick::showTotalWin(int64_t amount)
{
    const auto label = Text::create(std::to_string(amount), m_config->getString(key(".winFont")), 160);
    label->setAnchor({0.5f, 0.5f});
    label->setName("totalWinLabel");
    label->setShadow({0, 0, 0, 255}, {3, -3});
    label->runAction(Action::sequence({Action::scaleTo(0.15f, 2), Action::scaleTo(0.15f, 1)}));
    addChild(label, 201);
}

void SAB_Pick::hideTotalWin()
{
    if (const auto label = getChildByName("totalWinLabel"))
        label->removeFromParent();
}
