#pragma once

#include <memory>
#include <string>

#include "popups/GenericPanel.h"

class SlotBaseScene;

// A symbol of the slot's ZodevUvira bank has been found. Flies to its place on the bank's card by itself; then the
// slot plays on.
class GP_ZIDSymbol : public GenericPanel {
public:
    static std::shared_ptr<GP_ZIDSymbol> create(const std::string& folder, Vec2 position, const std::string& slot,
        const std::string& text, const std::shared_ptr<SlotBaseScene>& scene, Vec2 target); // In the world.

    std::string getPanelFilename() const override { return "zid_popup.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void presentPanel() override;
    void dismissPanel() override;

protected:
    GP_ZIDSymbol(const std::string& folder, Vec2 position, std::string slot, std::string text,
        std::weak_ptr<SlotBaseScene> scene, Vec2 target);

private:
    std::string m_slot;
    std::string m_text;
    std::weak_ptr<SlotBaseScene> m_scene;
    Vec2 m_target;
};
