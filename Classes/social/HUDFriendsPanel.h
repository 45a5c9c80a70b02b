#pragma once

#include <vector>

#include "popups/HUDPanel.h"
#include "social/HUDFriendNode.h"

class ScrollView;
struct HttpResponse;

// The friends who play too, the highest level on top. They come one by one, as each is found.
class HUDFriendsPanel : public HUDPanel {
public:
    static std::shared_ptr<HUDFriendsPanel> create(int tabId) { return initialised(new HUDFriendsPanel(tabId)); }

    std::string getPanelFilename() const override { return "panel_friends.csb"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

    void requestFriendsList();
    void addFriend(const FriendPlayer& player);

private:
    using HUDPanel::HUDPanel;
    void showPlayer();
    void resultFriendsList(const std::shared_ptr<const HttpResponse>& response);
    void refreshFriendsList();

    std::shared_ptr<ScrollView> m_scrollView;
    std::vector<std::shared_ptr<HUDFriendNode>> m_rows; // By level, the lowest first.
};
