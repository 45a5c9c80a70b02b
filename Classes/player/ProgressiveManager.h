#pragma once

#include <cstdint>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

class ConfigManager;
class StopSignal;

// One jackpot as this device knows it.
struct progressiveData_t {
    int64_t value = 0; // As last polled.
    int64_t resetValue = 0; // What a win leaves behind.
    float updateDelay = 20; // Seconds between polls.
    double contribution = 0.005; // The share of each wager that goes in.
    bool configured = false;
};

// The jackpots shared by all players: one background worker for each polls its value.
class ProgressiveManager {
public:
    static ProgressiveManager* getInstance();
    static void clearInstance(); // Waits for the workers.
    ~ProgressiveManager();

    void registerProgressive(const std::string& name);
    int64_t getProgressiveValue(const std::string& name) const; // 0 when unknown.
    void contributeProgressive(const std::string& name, int64_t wager);
    int64_t winProgressive(const std::string& name); // What it pays; the jackpot starts again.

    void configureProgressive(const std::string& name, const ConfigManager& config);
    void updateProgressiveValue(const std::string& name); // Asks the cloud; the answer is received below.
    void receiveUpdate(const std::string& name, int64_t value);

private:
    ProgressiveManager();
    bool runWorker(const std::string& name, std::shared_ptr<ConfigManager> config);
    std::optional<progressiveData_t> find(const std::string& name) const;

    mutable std::mutex m_mutex; // Guards the jackpots only.
    std::map<std::string, progressiveData_t> m_jackpots;
    std::map<std::string, std::future<bool>> m_workers; // Engine thread only.
    std::shared_ptr<StopSignal> m_stopping;
};
