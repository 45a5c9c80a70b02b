#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/Button.h"
#include "engine/Layer.h"
#include "engine/Scene.h"
#include "widgets/MeterManager.h"
#include "widgets/TaggedWidgets.h"

// The layers of every screen and their z.
enum class SceneLayer { Background = -1, Action = 0, UI = 1, Modal = 2, Transition = 3 };

// The base of every screen: five layers, tagged buttons wired to one handler, and numbered meters.
// A tag or id that nothing is bound to makes an operation do nothing.
class LayeredScene : public Scene {
public:
    ~LayeredScene() override;
    bool init() override { return setupLayers(); }
    bool setupLayers(); // The first step of every subclass's init().

    const std::shared_ptr<Layer>& getBackgroundLayer() const { return m_backgroundLayer; }
    const std::shared_ptr<Layer>& getActionLayer() const { return m_actionLayer; }
    const std::shared_ptr<Layer>& getUILayer() const { return m_uiLayer; }
    const std::shared_ptr<Layer>& getModalLayer() const { return m_modalLayer; }
    const std::shared_ptr<Layer>& getTransitionLayer() const { return m_transitionLayer; }

    virtual void hideLayer(const std::shared_ptr<Node>& layer, float seconds);
    virtual void revealLayer(const std::shared_ptr<Node>& layer, float seconds);
    virtual void dimLowerLayers(const std::shared_ptr<Node>& layer, uint8_t opacity, float seconds);
    virtual void revealLowerLayers(const std::shared_ptr<Node>& layer, float seconds);

    virtual bool loadButtons(const std::shared_ptr<Node>& layout) { return layout != nullptr; }
    virtual bool configureButton(const std::shared_ptr<Node>& layout, const std::string& name, int tag);
    virtual bool addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name, int tag,
        const std::string& normal, const std::string& pressed, const std::string& disabled, int z);
    virtual bool addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name, int tag,
        const std::shared_ptr<Button>& button, int z);
    virtual void buttonListener(Widget& sender, WidgetEvent event);
    virtual void setButtonsEnabled(bool) { }
    virtual void enableButton(int tag, bool isOn);

    virtual bool loadLabels(const std::shared_ptr<Node>& layout) { return layout != nullptr; }
    virtual bool configureLabel(const std::shared_ptr<Node>& layout, const std::string& name, int meter);
    virtual void setMeterValue(int meter, int64_t value, bool finish);
    virtual void setMeterMode(int meter, unsigned mode);
    virtual void rollupMeterValue(
        int meter, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength);
    virtual void rollupTimedMeterValue(
        int meter, float seconds, int64_t target, int loopSoundIndex, int duckedIndex, bool fullLength);
    void rollupTimedMeterValue(int, int64_t, float, int, int, bool) = delete; // MeterManager takes the target first.
    virtual bool meterIsRollingUp() const;

    virtual void returnToLobby() { }
    virtual void updateVIP() { }

protected:
    LayeredScene() = default;
    virtual bool initBackgroundLayer();
    virtual bool initActionLayer();
    virtual bool initUILayer();
    virtual bool initModalLayer();
    virtual bool initTransitionLayer();
    void onStageChanged() override;
    std::shared_ptr<Widget> getButton(int tag) const { return m_widgets.button(tag); }
    SlotMeter* getMeter(int meter) const { return m_meters.getMeter(meter); } // Null when unknown.

    std::string m_sceneFolder; // Of its pictures, below the brand's.

private:
    void bindButton(const std::shared_ptr<Widget>& button, int tag);

    std::shared_ptr<Layer> m_backgroundLayer;
    std::shared_ptr<Layer> m_actionLayer;
    std::shared_ptr<Layer> m_uiLayer;
    std::shared_ptr<Layer> m_modalLayer;
    std::shared_ptr<Layer> m_transitionLayer;
    TaggedWidgets m_widgets;
    MeterManager m_meters;
};
