#pragma once

#include "popups/GenericPanel.h"

struct VIPData;

// The VIP programme's card: where the player stands, what comes next, and what each tier gives.
class GP_VIPDetail : public GenericPanel {
public:
    static std::shared_ptr<GP_VIPDetail> create(const std::string& folder, Vec2 position);

    std::string getPanelFilename() const override { return "VIPInfo_node.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void tapOut() override { dismissPanel(); }

    bool configureMatrix(const std::shared_ptr<Node>& root, const VIPData& vip);
    bool findAndSetLabel(const std::shared_ptr<Node>& root, const std::string& name, const std::string& text,
        int fontSize, int maxWidth);

    // Null without a picture.
    std::shared_ptr<Node> getGenericBadge(const std::string& group, const std::string& prefix, const std::string& tier);
    std::shared_ptr<Node> getPlayerTab();
    std::shared_ptr<Node> getPlayerStatusBadge();
    std::shared_ptr<Node> getPlayerStatusTier();
    std::shared_ptr<Node> getPlayerNextBadge();
    std::shared_ptr<Node> getPlayerNextTier();

protected:
    using GenericPanel::GenericPanel;

private:
    void place(const char* holder, const std::shared_ptr<Node>& picture);
    void showStatusBadge();
    void showNextBadge();
    void showPoints();
};
