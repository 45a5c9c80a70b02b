#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Widget.h"
#include "rules/SlotConfigData.h"
#include "rules/SpecKeys.h"
#include "rules/Win.h"
#include "widgets/MeterManager.h"
#include "widgets/TaggedWidgets.h"

class Button;
class ReelGroupNode;
class SeededRNG;
class SlotBaseScene;
class SlotResultSet;

enum class SlotBonusState : uint32_t {
    Init,
    Idle,
    Trigger,
    Prebonus,
    Present,
    Setup,
    Preplay,
    Ready,
    Play,
    Postbonus,
    Celebrate,
    Depart,
};

// A bonus round within a slot, one object for each template, owned by its scene. First it decides its whole outcome,
// while the play is evaluated and nothing is shown; later it is reset for an event and plays that outcome out.
class SlotBonus : public std::enable_shared_from_this<SlotBonus> {
public:
    explicit SlotBonus(SlotBaseScene& scene)
        : m_scene(scene)
    {
    }
    virtual ~SlotBonus();
    SlotBonus(const SlotBonus&) = delete;
    SlotBonus& operator=(const SlotBonus&) = delete;

    // False when the template's part of the specification can't be used.
    virtual bool loadData(
        const std::string& templateName, std::shared_ptr<const ConfigManager> spec, const std::string& scenePath);
    virtual bool loadSpecData();
    virtual void preLoad() { }

    // Evaluates, for whoever triggered it. While that lasts the bonus can't be triggered again.
    int64_t decide(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel);
    bool isUnderWay() const { return m_isUnderWay; }

    // Appends the bonus's stops to the result and answers its pay. `stop` is the last stop of the result: on entry, and
    // again on return. Only what the bonus adds to the result's total win is paid to the player.
    virtual int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
        int triggerCount, const std::vector<int>& countsByReel);

    // Lets another bonus decide what it adds, on the stop that hands over to it. Answers its pay.
    struct Caller { // As the reports of faults name it.
        const char* className;
        int line;
    };
    virtual int64_t evaluateBonus(
        const Caller& caller, const std::string& name, int& stop, const std::vector<std::string>& parameters);

    // Plays an event: reset once, then update every frame until it answers false. The event may be null.
    virtual void reset(const bonusevent* event, int triggerStop, int startStop);
    virtual bool update(float seconds);
    int getStopIndex() const { return m_stopIndex; } // After a run: the stop after the last one that it played.
    int64_t getBonusWin() const { return m_bonusWin; }
    float getTriggerCelebrationTime() const { return m_triggerCelebrationTime; }
    const SlotConfigData& config() const { return m_config; }
    const std::string& templateName() const { return m_templateName; }

    // Where it shows what.
    virtual std::shared_ptr<Node> getBonusLayer() const { return getActionLayer(); }
    virtual std::shared_ptr<Node> getMessageLayer() const { return getActionLayer(); }
    virtual std::shared_ptr<Node> getActionLayer() const;
    virtual std::shared_ptr<ReelGroupNode> getReelGroup() const;
    virtual void addBonusNode(const std::shared_ptr<Node>& node);

    // Buttons and numbers, by their tags. A tag that nothing is bound to makes an operation do nothing.
    virtual void handleButton(Widget& sender, WidgetEvent event);
    virtual bool loadButtons(const std::shared_ptr<Node>&) { return true; }
    std::shared_ptr<Button> addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name,
        int tag, const std::shared_ptr<Button>& button, int z); // Null when there is none to add.
    std::shared_ptr<Button> addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name,
        int tag, const std::string& normal, const std::string& pressed, const std::string& disabled, int z);
    bool configureButton(const std::shared_ptr<Node>& root, const std::string& name, int tag);
    virtual bool loadLabels(const std::shared_ptr<Node>& root) { return root != nullptr; }
    virtual bool configureLabel(const std::shared_ptr<Node>& root, const std::string& name, int tag);
    virtual void forgetLabel(int tag) { m_meters.removeMeter(tag); }
    virtual void setMeterValue(int tag, int64_t value);
    virtual void setMeterString(int tag, const std::string& text);
    virtual void rollupMeterValue(int tag, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet);
    virtual bool meterIsRollingUp() const { return m_meters.meterIsRollingUp(); }
    virtual SlotMeter* getMeter(int tag) const { return m_meters.getMeter(tag); }
    virtual void clearMeters() { m_meters.clear(); }

    // The states, in their order. Each is asked once a frame; false goes on to the next.
    virtual bool stateEngine();
    virtual bool slotbonus_init(bool entered);
    virtual bool slotbonus_idle(bool) { return false; }
    virtual bool slotbonus_trigger(bool entered);
    virtual bool slotbonus_prebonus(bool entered);
    virtual bool slotbonus_present(bool entered);
    virtual bool slotbonus_setup(bool) { return false; }
    virtual bool slotbonus_preplay(bool) { return false; }
    virtual bool slotbonus_ready(bool) { return false; }
    virtual bool slotbonus_play(bool entered);
    virtual bool slotbonus_postbonus(bool) { return false; }
    virtual bool slotbonus_celebrate(bool) { return false; }
    virtual bool slotbonus_depart(bool entered);

    // Messages and the bonus's own scene.
    virtual bool showMessageIn();
    virtual void removeMessageIn();
    virtual bool showMessageOut();
    virtual void removeMessageOut();
    virtual std::string bonusSceneName() const { return m_config.sceneFile; }
    virtual void showBonusScene();
    virtual void removeBonusScene();
    virtual void configureBonusScene();
    virtual void positionEffects(const std::shared_ptr<Node>& root);
    virtual void animateScene();

protected:
    SlotBaseScene& scene() const { return m_scene; }
    std::string getSpecString(const char* key) const; // Of the template.
    double getSpecDouble(const char* key) const;
    int getSpecInt(const char* key) const;
    // 0 for one without a file. It belongs to the slot's sounds unless another group is named.
    uint32_t playBonusSound(const std::string& name, bool isLooping, const std::string& group = "") const;
    // Sound and symbols; those without an animation pulse so often in that time.
    void runTriggerCelebration(float pulses = 10, float seconds = 5, const std::string& soundGroup = "");
    void endTriggerCelebration(); // Lets their animations run out.
    int addFurtherStop(); // Played with what the newest stop has. Its number.
    bool startNested(); // The first bonus that was drawn on the present stop; false for none.
    bool updateNested(); // Once a frame. False when it is over, or there is none.

    SlotConfigData m_config; // The slot's specification under the template's name.
    std::shared_ptr<const ConfigManager> m_spec;
    std::optional<SpecKeys> m_keys; // Of the template, once loaded.
    std::string m_templateName;
    std::string m_scenePath;
    std::string m_backgroundFile;
    float m_triggerCelebrationTime = 0;

    // The play being evaluated.
    SlotResultSet* m_result = nullptr; // The scene's.
    SeededRNG* m_random = nullptr; // The scene's, as the result is.
    bool m_isUnderWay = false;
    SymbolName m_triggerSymbol;
    int m_symbolCount = 0;
    std::vector<int> m_reelCounts;

    // The run.
    const bonusevent* m_event = nullptr; // In the result.
    windata* m_ownWin = nullptr; // What it pays, on its trigger's stop; null without such a win.
    StateVariable m_bonusState;
    StateVariable m_playState; // For a subclass's own steps.
    StateTimer m_timer;
    float m_frameSeconds = 0;
    int m_triggerStopIndex = 0;
    int m_startStopIndex = 0;
    int m_stopIndex = 0;
    int m_nextStopIndex = 0;
    int64_t m_bonusWin = 0;
    SlotBonus* m_nestedBonus = nullptr; // The scene's.
    bool m_isEffectShown = false;
    std::shared_ptr<Node> m_bonusSceneNode; // Null while hidden.
    std::shared_ptr<Node> m_messageNode;

private:
    bool showMessage(const std::string& file, const char* name, int z, const char* sound, uint32_t& soundIndex);

    SlotBaseScene& m_scene;
    TaggedWidgets m_widgets;
    MeterManager m_meters;
    uint32_t m_sceneSound = 0;
    uint32_t m_messageInSound = 0;
    uint32_t m_messageOutSound = 0;
};
