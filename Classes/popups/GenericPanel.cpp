#include "popups/GenericPanel.h"

#include <utility>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/TextField.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kSmallScale = 0.01f;
constexpr float kSeconds = 0.3f; // To open, and to close.
constexpr int kMaskZ = -1;
}

GenericPanel::GenericPanel(std::string folder, Vec2 position)
    : LayoutPanel("GenericPanel")
    , m_folder(std::move(folder))
    , m_place(position)
{
}

bool GenericPanel::init() { return LayoutPanel::init() && setupPanel() && loadPanel(); }

bool GenericPanel::setupPanel()
{
    m_assetPath = addAssetFolder(m_folder);
    setPosition(m_place);
    m_isClosing = false;
    return true;
}

bool GenericPanel::loadPanel()
{
    const std::string file = getPanelFilename();
    if (file.empty() || !loadLayoutFile(file, Binding::Required))
        return false;
    HUDManager::getInstance()->lockScreen();
    return true;
}

bool GenericPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    m_panelRoot = layout->getChildByName(getPanelName());
    m_layout = layout;
    setName("generic_panel_root");
    if (!m_panelRoot) {
        log(LogLevel::Error, "", "configurePanel: unable to find panel.");
        return false;
    }
    m_panelSize = m_panelRoot->contentSize();
    return loadButtons(m_panelRoot) && loadLabels(m_panelRoot) && loadFields(m_panelRoot);
}

std::shared_ptr<Widget> GenericPanel::findButton(const std::shared_ptr<Node>& node, const std::string& name) const
{
    if (name == "button_close") // Many layouts have none.
        return deepGetChildByName<Widget>(node, name);
    return LayoutPanel::findButton(node, name);
}

bool GenericPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    return configureButton(kCloseTag, findButton(node, "button_close"));
}

void GenericPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (m_isClosing || event != WidgetEvent::Ended)
        return;
    if (sender.tag() == kCloseTag)
        return dismissPanel();
    if (sender.tag() != HUDTabMask)
        log(LogLevel::Error, "", "ERROR: unknown Button touched.  Tag: %d", sender.tag());
    else
        tapOut();
}

bool GenericPanel::configureField(const std::shared_ptr<Node>& node, const std::string& name, int tag)
{
    if (!node)
        return false;
    const auto field = deepGetChildByName<TextField>(node, name);
    if (!field) {
        log(LogLevel::Error, "", "Error: Field %s not found", name.c_str());
        return false;
    }
    field->setTag(tag);
    field->attachKeyboard();
    field->setEnabled(true);
    field->setCursorEnabled(true);
    m_fields[tag] = field;
    return true;
}

void GenericPanel::setFieldString(int tag, const std::string& text, int)
{
    if (const auto field = getField(tag))
        field->setText(text);
}

std::shared_ptr<TextField> GenericPanel::getField(int tag) const { return valueAt(m_fields, tag).lock(); }

void GenericPanel::presentPanel()
{
    if (!loaded())
        return;
    HUDManager::getInstance()->openPopUpSound();
    m_isClosing = false;
    popIn(kSmallScale, kSeconds);
    callAfter(kSeconds, [this] { panelPresented(); });
}

void GenericPanel::showMask()
{
    hideMask();
    if (!m_isMaskEnabled)
        return;
    const auto mask = HUDManager::getInstance()->getMaskPanel();
    mask->setAnchor({0, 0});
    mask->setPosition(position() * -1.0f);
    mask->setName("gpMask");
    mask->setTag(HUDTabMask);
    mask->setHandler(whileAlive([this](Widget& sender, WidgetEvent event) { buttonListener(sender, event); }));
    addChild(mask, kMaskZ);
    m_mask = mask;
}

void GenericPanel::hideMask()
{
    if (const auto mask = std::exchange(m_mask, nullptr))
        mask->removeFromParent();
}

bool GenericPanel::beginClosing()
{
    const bool wasClosing = std::exchange(m_isClosing, true);
    if (wasClosing)
        return false;
    HUDManager::getInstance()->unlockScreen();
    return loaded();
}

void GenericPanel::dismissPanel()
{
    if (!beginClosing())
        return;
    for (const auto& [tag, weak] : m_fields)
        if (const auto field = weak.lock())
            field->detachKeyboard();
    shrinkAway(kSmallScale, kSeconds);
    hideMask();
    HUDManager::getInstance()->closePopUpSound();
}

void GenericPanel::centerPanel(Vec2 anchor)
{
    m_panelRoot->setAnchor(anchor);
    m_panelRoot->setPosition({0, 0});
    m_layout->setPosition({0, 0});
}
