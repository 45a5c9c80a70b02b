#include "store/MS_Node.h"

#include <utility>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/ContentPath.h"
#include "platform/PlatformLink.h"
#include "store/HUDMultistorePanel.h"
#include "widgets/AssetFolder.h"

MS_Node::MS_Node(std::string kind, std::weak_ptr<HUDMultistorePanel> store, std::shared_ptr<const ConfigManager> config,
    std::string key)
    : LayoutPanel(std::move(kind))
    , m_store(std::move(store))
    , m_config(std::move(config))
    , m_key(std::move(key))
{
}

MS_Node::MS_Node(std::string kind, const MS_Node& page, std::string key)
    : MS_Node(std::move(kind), page.m_store, page.m_config, std::move(key))
{
}

bool MS_Node::configureButton(int tag, const std::shared_ptr<Widget>& button)
{
    if (button)
        button->setSwallowing(false);
    return LayoutPanel::configureButton(tag, button);
}

std::string MS_Node::text(const char* suffix) const { return m_config->getString(m_key + suffix); }
int MS_Node::number(const char* suffix) const { return m_config->getInt(m_key + suffix); }

std::vector<std::string> MS_Node::texts(const char* suffix) const { return m_config->getStringArray(m_key + suffix); }

std::string MS_Node::file(const char* suffix) const
{
    const std::string name = text(suffix);
    if (staysInFolder(name))
        return name;
    log(LogLevel::Error, "", "store: %s%s leads out of the store's folder: %s", m_key.c_str(), suffix, name.c_str());
    return "";
}

bool MS_Node::isStoreOpen() const
{
    const auto store = m_store.lock();
    return store && !store->isClosing() && !HUDManager::getInstance()->isScreenLocked();
}

void MS_Node::buy(const std::string& productId) const
{
    HUDMultistorePanel::close(m_store);
    PlatformLink::buyProduct(productId);
}

void MS_Node::playSound(const char* name) const
{
    PlatformLink::playSoundFile("HUD", assetFolder("HUD"), m_config->getSound(std::string("sounds.") + name), false);
}
