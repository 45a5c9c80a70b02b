#pragma once

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "widgets/StandalonePanel.h"

class Panel;

enum class AppRateState : uint32_t {
    Init,
    Stars,
    StarsWait,
    Rated,
    RatedWait,
    Feedback,
    FeedbackDelay,
    FeedbackWait,
    Thanks,
    ThanksWait,
    RatedReward,
    Unmask,
    Finish,
    Done,
};

// Asks for one to five stars, and pays for the answer. Five lead to the store's page, fewer to a form for feedback.
class AppRateNode : public StandalonePanel {
public:
    // Asks a player who hasn't been asked for this version, two days after the last time. Whether it was shown.
    static bool offer(const std::string& folder, const std::shared_ptr<Node>& layer, bool isForced = false);
    static std::shared_ptr<AppRateNode> create(const std::string& folder, int reward);

    void buttonAction(int tag) override;
    void update(float) override { stateEngine(); }

private:
    AppRateNode(const std::string& folder, int reward)
        : StandalonePanel(folder)
        , m_reward(reward)
    {
    }
    void setNext(AppRateState state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void stateEngine();
    void stateInit();
    void stateStarsWait();
    void stateFeedbackWait();
    void stateFinish();

    void showPanel(const char* name, const char* file, AppRateState next); // To the end when it can't be shown.
    void dispatchPanel();
    void configurePanel();
    void showStars(int count) const;
    void payReward() const;
    void sendFeedback() const;
    void enableSubmit(bool isEnabled) const;
    bool hasAnswered() const { return m_isActionPressed || m_isClosePressed; } // By a button of the shown panel.

    int m_reward; // Coins.
    std::shared_ptr<Node> m_panel; // Null between two.
    std::shared_ptr<Panel> m_mask;
    StateVariable m_state;
    StateTimer m_timer;
    int m_rating = 0; // Stars.
    bool m_isActionPressed = false;
    bool m_isClosePressed = false;
    bool m_goesToStore = false;
};
