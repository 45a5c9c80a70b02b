#include "shell/LayeredScene.h"

#include "base/Brand.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kDimLayer = "dimLayerColor";
constexpr int kDimZ = -10; // Behind the layer's own children.

bool addLayer(LayeredScene& scene, std::shared_ptr<Layer>& member, SceneLayer layer)
{
    member = Layer::create();
    if (!member)
        return false;
    scene.addChild(member, static_cast<int>(layer));
    return true;
}
}

LayeredScene::~LayeredScene() { log("Layered Scene deleted"); }

// What a scene takes off the stage stops for good. The HUD goes on in the next one.
void LayeredScene::onStageChanged()
{
    HUDManager& hud = *HUDManager::getInstance();
    const auto root = hud.getHUDNode();
    if (!isOnStage() && root && m_uiLayer && root->parent() == m_uiLayer)
        hud.detachHUD();
}

bool LayeredScene::setupLayers()
{
    return Scene::init() && initBackgroundLayer() && initActionLayer() && initUILayer() && initModalLayer()
        && initTransitionLayer();
}

bool LayeredScene::initBackgroundLayer() { return addLayer(*this, m_backgroundLayer, SceneLayer::Background); }
bool LayeredScene::initActionLayer() { return addLayer(*this, m_actionLayer, SceneLayer::Action); }
bool LayeredScene::initUILayer() { return addLayer(*this, m_uiLayer, SceneLayer::UI); }
bool LayeredScene::initModalLayer() { return addLayer(*this, m_modalLayer, SceneLayer::Modal); }
bool LayeredScene::initTransitionLayer() { return addLayer(*this, m_transitionLayer, SceneLayer::Transition); }

void LayeredScene::hideLayer(const std::shared_ptr<Node>& layer, float seconds)
{
    if (seconds <= 0)
        return layer->setVisible(false);
    const auto hide = whileAlive([this, weak = std::weak_ptr(layer)] {
        if (const auto later = weak.lock())
            hideLayer(later, 0);
    });
    layer->callAfter(seconds, hide);
}

void LayeredScene::revealLayer(const std::shared_ptr<Node>& layer, float seconds)
{
    if (seconds <= 0)
        return layer->setVisible(true);
    const auto reveal = whileAlive([this, weak = std::weak_ptr(layer)] {
        if (const auto later = weak.lock())
            revealLayer(later, 0);
    });
    layer->callAfter(seconds, reveal);
}

void LayeredScene::dimLowerLayers(const std::shared_ptr<Node>& layer, uint8_t opacity, float seconds)
{
    const auto cover = ColorLayer::create({0, 0, 0, 0});
    cover->setName(kDimLayer);
    const auto lock = HUDManager::getInstance()->getLockPanel();
    lock->setFill({0, 0, 0, 0}); // What their buttons open would lie below the layer.
    cover->addChild(lock);
    layer->addChild(cover, kDimZ);
    cover->runAction(Action::fadeTo(seconds, opacity));
}

void LayeredScene::revealLowerLayers(const std::shared_ptr<Node>& layer, float seconds)
{
    const auto cover = layer->getChildByName(kDimLayer);
    if (!cover)
        return;
    cover->removeAllChildren();
    if (seconds > 0)
        cover->runAction(Action::sequence({Action::fadeTo(seconds, 0), Action::removeSelf()}));
    else
        cover->removeFromParent();
}

void LayeredScene::bindButton(const std::shared_ptr<Widget>& button, int tag)
{
    m_widgets.bindButton(
        button, tag, whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
}

bool LayeredScene::configureButton(const std::shared_ptr<Node>& layout, const std::string& name, int tag)
{
    if (!layout)
        return false;
    const auto button = deepGetChildByName<Widget>(layout, name);
    if (!button) {
        log(LogLevel::Error, "", "Error: Button %s not found", name.c_str());
        return false;
    }
    bindButton(button, tag);
    return true;
}

bool LayeredScene::addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name, int tag,
    const std::string& normal, const std::string& pressed, const std::string& disabled, int z)
{
    if (!parent)
        return false;
    const std::string folder = PlatformLink::fullPathToFile(std::string(kBrand) + "/" + m_sceneFolder) + "/";
    const auto button = Button::create(folder + normal, folder + pressed, folder + disabled);
    return addButton(parent, position, name, tag, button, z);
}

bool LayeredScene::addButton(const std::shared_ptr<Node>& parent, Vec2 position, const std::string& name, int tag,
    const std::shared_ptr<Button>& button, int z)
{
    if (!parent)
        return false;
    if (!button) {
        log(LogLevel::Error, "", "Error: unable to create button: %s", name.c_str());
        return false;
    }
    button->setAnchor({0.5f, 0.5f});
    button->setPosition(position);
    bindButton(button, tag);
    parent->addChild(button, z);
    return true;
}

void LayeredScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event == WidgetEvent::Ended)
        log(LogLevel::Error, "", "ERROR: unknown button tag: %d", sender.tag());
}

void LayeredScene::enableButton(int tag, bool isOn)
{
    const auto button = getButton(tag);
    if (!button)
        return;
    button->setEnabled(isOn);
    button->setBright(isOn);
}

bool LayeredScene::configureLabel(const std::shared_ptr<Node>& layout, const std::string& name, int meter)
{
    if (!m_meters.configureLabel(layout, name, meter, SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate))
        return false;
    if (const auto& text = m_meters.getMeter(meter)->getLabel()) {
        text->clearEffects();
        text->setShadow();
    }
    return true;
}

void LayeredScene::setMeterValue(int meter, int64_t value, bool finish)
{
    if (auto* bound = m_meters.getMeter(meter))
        bound->setValue(value, false, finish);
}

void LayeredScene::setMeterMode(int meter, unsigned mode)
{
    if (auto* bound = m_meters.getMeter(meter))
        bound->setMode(mode);
}

void LayeredScene::rollupMeterValue(
    int meter, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength)
{
    m_meters.rollupMeterValue(meter, target, loopSoundIndex, duckedIndex, quiet, fullLength);
}

void LayeredScene::rollupTimedMeterValue(
    int meter, float seconds, int64_t target, int loopSoundIndex, int duckedIndex, bool fullLength)
{
    if (auto* bound = m_meters.getMeter(meter))
        bound->rollupTimedValue(target, seconds, loopSoundIndex, duckedIndex, fullLength);
}

bool LayeredScene::meterIsRollingUp() const { return m_meters.meterIsRollingUp(); }
