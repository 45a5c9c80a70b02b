#pragma once

#include "widgets/EventTimer.h"

class ConfigManager;
class SAB_LobbyWheel;

// The lobby's daily gift: the question of the day, else the lobby wheel, else some coins.
class WheelTimer : public EventTimer {
public:
    static std::shared_ptr<WheelTimer> createName(const std::string& name, const std::shared_ptr<Node>& wheelParent,
        std::shared_ptr<const ConfigManager> wheelConfig);

    int64_t getTimerDuration() const override { return durationOrRestOfDay(); }
    void setNotification() override { }
    void markTime() override;
    bool mayDoTask() const override;
    void doTask() override;
    void clearTask() override;
    bool isTaskDone() const override;
    bool isTimerActive() const override;

    virtual bool qodReady() const;
    virtual void qodDone();
    virtual void launchQOD();
    virtual bool wheelReady() const;
    virtual void wheelDone(); // As soon as its stop is drawn: until then it stays his, also if the app ends.

private:
    WheelTimer(const std::shared_ptr<Node>& wheelParent, std::shared_ptr<const ConfigManager> wheelConfig);
    bool isWheelNext() const { return !qodReady() && wheelReady(); }
    void spinWheel();
    void payCoins();

    std::shared_ptr<SAB_LobbyWheel> m_wheel; // Null while none runs.
    std::weak_ptr<Node> m_wheelParent;
    std::shared_ptr<const ConfigManager> m_wheelConfig;
};
