// What a bonus round shows: messages, its own scene, buttons and numbers.
#include "bonus/SlotBonus.h"

#include "engine/Button.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Timeline.h"
#include "engine/View.h"
#include "platform/PlatformLink.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kBonusZ = 100;
constexpr int kMessageInZ = 101;
constexpr int kMessageOutZ = 120;
constexpr float kFadeSeconds = 0.25f;
}

void SlotBonus::addBonusNode(const std::shared_ptr<Node>& node) { getBonusLayer()->addChild(node, kBonusZ); }

bool SlotBonus::showMessage(const std::string& file, const char* name, int z, const char* sound, uint32_t& soundIndex)
{
    m_messageNode = nullptr;
    Files::addSearchPath(m_scenePath);
    if (file.empty() || !Files::exists(file))
        return false;
    m_messageNode = loadPicture(file);
    if (!m_messageNode)
        return false;
    m_messageNode->setAnchor({0.5f, 0.5f});
    m_messageNode->setPosition(kMiddle);
    m_messageNode->setName(name);
    m_messageNode->setOpacity(0);
    m_messageNode->setScale(m_scene.getReelZoom());
    getMessageLayer()->addChild(m_messageNode, z);
    soundIndex = playBonusSound(sound, true);
    m_messageNode->runAction(Action::fadeIn(kFadeSeconds));
    return true;
}

bool SlotBonus::showMessageIn()
{
    return showMessage(m_config.messageIn, "messageIn", kMessageInZ, "sound_messageIn", m_messageInSound);
}

bool SlotBonus::showMessageOut()
{
    return showMessage(m_config.messageOut, "messageOut", kMessageOutZ, "sound_messageOut", m_messageOutSound);
}

void SlotBonus::removeMessageIn()
{
    PlatformLink::stopSoundWithIndex(std::exchange(m_messageInSound, 0));
    if (const auto message = getMessageLayer()->getChildByName("messageIn"))
        message->runAction(Action::sequence({Action::fadeOut(kFadeSeconds), Action::removeSelf()}));
    m_messageNode = nullptr;
}

void SlotBonus::removeMessageOut()
{
    PlatformLink::stopSoundWithIndex(std::exchange(m_messageOutSound, 0));
    if (const auto message = getMessageLayer()->getChildByName("messageOut"))
        message->removeFromParent();
    m_messageNode = nullptr;
}

void SlotBonus::showBonusScene()
{
    if (!m_bonusSceneNode) {
        Files::addSearchPath(m_scenePath);
        m_sceneSound = playBonusSound("sound_FS_effect", true);
    }
    const std::string name = bonusSceneName();
    if (name.empty())
        return; // A wheel, for one, is shown in the slot's own scene.
    if (!Files::exists(name))
        return log(LogLevel::Warning, "", "Warning: showBonusScene: Missing scene file: %s", name.c_str());
    const auto node = loadLayout(name);
    if (!node)
        return log(LogLevel::Warning, "", "Warning: showBonusScene: Scene file failed to load: %s", name.c_str());
    node->setAnchor({0.5f, 0.5f});
    node->setPosition(kMiddle);
    m_bonusSceneNode = node;
    configureBonusScene();
    addBonusNode(m_bonusSceneNode);
    animateScene();
}

void SlotBonus::removeBonusScene()
{
    if (const auto node = std::exchange(m_bonusSceneNode, nullptr)) {
        clearMeters();
        node->removeFromParent();
    }
    PlatformLink::stopSoundWithIndex(std::exchange(m_sceneSound, 0));
}

void SlotBonus::configureBonusScene()
{
    loadLabels(m_bonusSceneNode);
    loadButtons(m_bonusSceneNode);
    positionEffects(m_bonusSceneNode);
}

// At the edges of the screen, whatever its shape.
void SlotBonus::positionEffects(const std::shared_ptr<Node>& root)
{
    const float left = View::get().visibleOrigin().x - kMiddle.x;
    if (const auto effects = root->getChildByName("effects_left"))
        effects->setX(left);
    if (const auto effects = root->getChildByName("effects_right"))
        effects->setX(left + View::get().visibleSize().width);
}

void SlotBonus::animateScene()
{
    const auto timeline = m_bonusSceneNode ? Timeline::create(bonusSceneName()) : nullptr;
    if (!timeline)
        return;
    timeline->play();
    m_bonusSceneNode->runAction(timeline);
}

void SlotBonus::handleButton(Widget& sender, WidgetEvent event)
{
    if (const auto group = m_scene.getReelGroup())
        if (const auto sparks = group->getChildByName("button_particle"))
            sparks->removeFromParent();
    if (event == WidgetEvent::Ended)
        log(LogLevel::Error, "", "ERROR: Bonus Round: %s unknown button tag: %d", m_templateName.c_str(), sender.tag());
}

std::shared_ptr<Button> SlotBonus::addButton(const std::shared_ptr<Node>& parent, Vec2 position,
    const std::string& name, int tag, const std::shared_ptr<Button>& button, int z)
{
    if (!parent)
        return nullptr;
    if (!button) {
        log(LogLevel::Error, "", "Error: unable to create button: %s", name.c_str());
        return nullptr;
    }
    button->setName(name);
    button->setAnchor({0.5f, 0.5f});
    button->setPosition(position);
    m_widgets.bindButton(button, tag, [this](Widget& sender, WidgetEvent event) { handleButton(sender, event); });
    parent->addChild(button, z);
    m_isEffectShown = false;
    return button;
}

std::shared_ptr<Button> SlotBonus::addButton(const std::shared_ptr<Node>& parent, Vec2 position,
    const std::string& name, int tag, const std::string& normal, const std::string& pressed,
    const std::string& disabled, int z)
{
    return parent ? addButton(parent, position, name, tag, Button::create(normal, pressed, disabled), z) : nullptr;
}

bool SlotBonus::configureButton(const std::shared_ptr<Node>& root, const std::string& name, int tag)
{
    if (!root)
        return false;
    const auto button = deepGetChildByName<Widget>(root, name);
    if (!button) {
        log(LogLevel::Warning, "", "Error: Button %s not found", name.c_str());
        return false;
    }
    m_widgets.bindButton(button, tag, [this](Widget& sender, WidgetEvent event) { handleButton(sender, event); });
    return true;
}

bool SlotBonus::configureLabel(const std::shared_ptr<Node>& root, const std::string& name, int tag)
{
    if (!m_meters.configureLabel(root, name, tag, SlotMeterFlags::Comma | SlotMeterFlags::Abbreviate))
        return false;
    if (const auto& text = getMeter(tag)->getLabel()) {
        text->clearEffects();
        text->setShadow();
    }
    return true;
}

void SlotBonus::setMeterValue(int tag, int64_t value)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->setValue(value, true, false);
}

void SlotBonus::setMeterString(int tag, const std::string& text)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->setValue(text);
}

void SlotBonus::rollupMeterValue(int tag, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet)
{
    if (SlotMeter* const meter = getMeter(tag))
        meter->rollupValue(target, loopSoundIndex, duckedIndex, quiet, false);
    else
        PlatformLink::stopSoundWithIndex(loopSoundIndex);
}
