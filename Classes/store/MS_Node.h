#pragma once

#include <memory>
#include <string>
#include <vector>

#include "widgets/LayoutPanel.h"

class ConfigManager;
class HUDMultistorePanel;

// The base of the store's pages and of their rows: a layout with what the store's configuration says under one key.
class MS_Node : public LayoutPanel {
public:
    // They let touches through, so that a finger on one can drag the list.
    bool configureButton(int tag, const std::shared_ptr<Widget>& button) override;

protected:
    MS_Node(std::string kind, std::weak_ptr<HUDMultistorePanel> store, std::shared_ptr<const ConfigManager> config,
        std::string key);
    MS_Node(std::string kind, const MS_Node& page, std::string key); // A row of that page.

    const ConfigManager& config() const { return *m_config; }
    const std::string& key() const { return m_key; }
    std::string text(const char* suffix) const; // Below the key.
    int number(const char* suffix) const;
    std::vector<std::string> texts(const char* suffix) const;
    std::string file(const char* suffix) const; // Empty, with a log line, for one outside the store's folder.

    const std::weak_ptr<HUDMultistorePanel>& store() const { return m_store; }
    bool isStoreOpen() const; // Neither closing nor below a popup: of two fingers, one counts.
    void buy(const std::string& productId) const; // Closes the store.
    void playSound(const char* name) const;

private:
    std::weak_ptr<HUDMultistorePanel> m_store;
    std::shared_ptr<const ConfigManager> m_config;
    std::string m_key;
};
