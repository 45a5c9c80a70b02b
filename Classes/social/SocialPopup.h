#pragma once

#include "popups/HUDPanel.h"

// What the popups around the social network share: one button that does what they are for, once.
class SocialPopup : public HUDPanel {
public:
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void slideOut() override;

protected:
    enum class Opening { Slide, Fanfare };
    SocialPopup(int tabId, const char* button, Opening opening)
        : HUDPanel(tabId)
        , m_button(button)
        , m_opening(opening)
    {
    }
    static constexpr int kActionTag = 13062;
    virtual void act() = 0;
    void closeAfter(float seconds);

private:
    const char* m_button;
    Opening m_opening;
};

// Pays for having signed in with the social network, once in a player's life.
class HUDFBCollect : public SocialPopup {
public:
    static std::shared_ptr<HUDFBCollect> create(int tabId); // Null once it is paid, as the next.

protected:
    void act() override;

private:
    explicit HUDFBCollect(int tabId)
        : SocialPopup(tabId, "button_collect", Opening::Fanfare)
    {
    }
};

// Pays for a friend who has begun to play, once for each.
class HUDFBFriendBonus : public SocialPopup {
public:
    static std::shared_ptr<HUDFBFriendBonus> create(int tabId, const std::string& name, const std::string& socialID);
    bool configurePanel(const std::shared_ptr<Node>& layout) override;

protected:
    void act() override;

private:
    HUDFBFriendBonus(int tabId, std::string name, std::string socialID);

    std::string m_friendName;
    std::string m_friendID;
};

// Asks the player to invite friends.
class HUDFBInvite : public SocialPopup {
public:
    static std::shared_ptr<HUDFBInvite> create(int tabId) { return initialised(new HUDFBInvite(tabId)); }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;

protected:
    void act() override;

private:
    explicit HUDFBInvite(int tabId)
        : SocialPopup(tabId, "button_invite", Opening::Slide)
    {
    }
};

// Asks the player to like the game's page. It stands outside of the queue.
class HUDFBLikePanel : public SocialPopup {
public:
    static std::shared_ptr<HUDFBLikePanel> create(int tabId) { return initialised(new HUDFBLikePanel(tabId)); }
    void slideIn() override { beginClosing(0.3f); }

protected:
    void act() override;

private:
    explicit HUDFBLikePanel(int tabId)
        : SocialPopup(tabId, "button_visit", Opening::Slide)
    {
    }
};
