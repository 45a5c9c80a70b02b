#pragma once

#include "widgets/EventTimer.h"

// Offers a video that pays.
class VideoRewardTimer : public EventTimer {
public:
    static std::shared_ptr<VideoRewardTimer> createName(const std::string& name);

    std::string getTimerFileName() const override { return "VideoTimerNode.csb"; }
    int64_t getTimerDuration() const override { return durationOrRestOfDay(); }
    void setNotification() override { }
    void doTask() override;

private:
    VideoRewardTimer() = default;
};
