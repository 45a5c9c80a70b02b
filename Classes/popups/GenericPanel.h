#pragma once

#include <map>

#include "hud/ScreenCover.h"
#include "widgets/LayoutPanel.h"

class TextField;

// The base of the popups named GP_...: they choose their own layout, may hold text fields and lay their own mask.
// Whoever creates one adds it to a parent and calls presentPanel(). A subclass's constructor keeps its arguments; its
// create() is `return initialised(new GP_X(folder, position, ...))`, null when the layout can't be loaded.
class GenericPanel : public LayoutPanel, public ScreenCover {
public:
    static constexpr int kCloseTag = 10431; // Subclasses number their widgets from the next one upward.

    bool init() override; // setupPanel(), then loadPanel().
    virtual bool setupPanel();
    virtual bool loadPanel();
    std::string getPanelFilename() const override { return "zid_detail.csb"; }
    virtual std::string getPanelName() const { return "tab_panel"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override; // False drops the panel.

    std::shared_ptr<Widget> findButton(const std::shared_ptr<Node>& node, const std::string& name) const override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    virtual bool loadFields(const std::shared_ptr<Node>& node) { return node != nullptr; }
    virtual bool configureField(const std::shared_ptr<Node>& node, const std::string& name, int tag);
    virtual void setFieldString(int tag, const std::string& text, int unused);
    virtual std::shared_ptr<TextField> getField(int tag) const; // Null when unknown.

    virtual void presentPanel(); // Opens.
    virtual void panelPresented() { showMask(); } // Once it has its full size.
    virtual void dismissPanel(); // Closes.
    virtual void tapOut() { } // A tap on the mask.
    virtual void showMask();
    virtual void hideMask();
    virtual void enableMask(bool isEnabled) { m_isMaskEnabled = isEnabled; }
    bool isClosing() const { return m_isClosing; }
    bool isOpen() const override { return isOnStage() && !m_isClosing; }

protected:
    GenericPanel(std::string folder, Vec2 position); // The folder: "HUD", "Lobby", "CoinStore".
    // Marks it closing and unlocks the screen. True for the first closing of a loaded panel only.
    bool beginClosing();
    void centerPanel(Vec2 anchor = {0.5f, 0.5f}); // Panel and layout on the panel's own position.

    const std::shared_ptr<Node>& panelRoot() const { return m_panelRoot; }
    const std::shared_ptr<Node>& layoutNode() const { return m_layout; }
    Size panelSize() const { return m_panelSize; }
    const std::string& folder() const { return m_folder; }
    const std::string& assetPath() const { return m_assetPath; }

private:
    std::string m_folder;
    std::string m_assetPath;
    Vec2 m_place;
    Size m_panelSize;
    std::shared_ptr<Node> m_panelRoot;
    std::shared_ptr<Node> m_layout;
    std::shared_ptr<Node> m_mask; // Null while hidden.
    std::map<int, std::weak_ptr<TextField>> m_fields;
    bool m_isMaskEnabled = true;
    bool m_isClosing = false;
};
