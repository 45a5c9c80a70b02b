#include "player/ProgressiveManager.h"

#include <chrono>
#include <iostream>

#include "base/ConfigManager.h"
#include "engine/Workers.h"
#include "platform/PlatformLink.h"

namespace {
constexpr double kConfigurationWaitSeconds = 0.3;

std::unique_ptr<ProgressiveManager> s_instance;

// One piece, so that the lines of several threads stay whole.
void print(const std::string& line) { std::cout << line + "\n" << std::flush; }
}

ProgressiveManager* ProgressiveManager::getInstance()
{
    if (!s_instance)
        s_instance.reset(new ProgressiveManager);
    return s_instance.get();
}

void ProgressiveManager::clearInstance() { s_instance.reset(); }

ProgressiveManager::ProgressiveManager()
    : m_stopping(std::make_shared<StopSignal>())
{
}

ProgressiveManager::~ProgressiveManager()
{
    m_stopping->stop();
    for (auto& [name, worker] : m_workers)
        worker.wait();
}

void ProgressiveManager::registerProgressive(const std::string& name)
{
    const auto known = m_workers.find(name); // One that has ended couldn't be configured: it is tried again.
    if (known != m_workers.end() && known->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return print("Progressive: " + name + " already registered.");
    auto config = std::make_shared<ConfigManager>();
    PlatformLink::loadDynamoDBConfig("ProgressiveData", "PName", name, config, known != m_workers.end());
    {
        const std::lock_guard lock(m_mutex);
        m_jackpots[name] = {};
    }
    const auto done = std::make_shared<std::promise<bool>>();
    m_workers[name] = done->get_future();
    startThread("progressive " + name, [this, name, config = std::move(config), done]() mutable {
        done->set_value(runWorker(name, std::move(config)));
    });
    print("Registered Progressive: " + name);
}

// Waits for the jackpot's configuration, then asks for its value again and again.
bool ProgressiveManager::runWorker(const std::string& name, std::shared_ptr<ConfigManager> config)
{
    while (config->getStatus() == ConfigStatus::NotLoaded)
        if (!sleepFor(kConfigurationWaitSeconds, m_stopping))
            return true;
    if (config->getStatus() == ConfigStatus::Failed) {
        print("registerProgressive Failed to configure");
        return false;
    }
    configureProgressive(name, *config);
    config.reset();
    const double delay = find(name)->updateDelay;
    do {
        updateProgressiveValue(name);
    } while (sleepFor(delay, m_stopping));
    return true;
}

void ProgressiveManager::configureProgressive(const std::string& name, const ConfigManager& config)
{
    print("configureProgressive: " + name);
    const std::lock_guard lock(m_mutex);
    const auto found = m_jackpots.find(name);
    if (found == m_jackpots.end())
        return;
    progressiveData_t& jackpot = found->second;
    jackpot.contribution = config.getDouble("pContribution");
    const auto delay = static_cast<float>(config.getDouble("pUpdateDelay"));
    if (delay > 0) // Missing, or written without a decimal point: never poll without a pause.
        jackpot.updateDelay = delay;
    jackpot.resetValue = config.getInt("pReset");
    jackpot.configured = true;
}

void ProgressiveManager::updateProgressiveValue(const std::string& name)
{
    PlatformLink::getProgressiveValue(name, [](const std::string& jackpot, int64_t value) {
        if (s_instance) // The answer may come late.
            s_instance->receiveUpdate(jackpot, value);
    });
}

void ProgressiveManager::receiveUpdate(const std::string& name, int64_t value)
{
    const std::lock_guard lock(m_mutex);
    if (const auto found = m_jackpots.find(name); found != m_jackpots.end())
        found->second.value = value;
}

int64_t ProgressiveManager::getProgressiveValue(const std::string& name) const
{
    const auto jackpot = find(name);
    return jackpot ? jackpot->value : 0;
}

void ProgressiveManager::contributeProgressive(const std::string& name, int64_t wager)
{
    const auto jackpot = find(name);
    if (!jackpot)
        return;
    const auto amount = static_cast<int64_t>(static_cast<double>(wager) * jackpot->contribution);
    if (amount < 1)
        return;
    print("Progressive Contribution: " + std::to_string(amount));
    PlatformLink::incrementProgressive(name, amount);
}

int64_t ProgressiveManager::winProgressive(const std::string& name)
{
    print("winProgressive " + name);
    const auto jackpot = find(name);
    // Before its configuration and first value arrive a win would empty the jackpot that all players share.
    if (!jackpot || !jackpot->configured || jackpot->value == 0)
        return 0;
    PlatformLink::logPlayerEvent("Progressive", "Progressive Win: " + name + " for " + std::to_string(jackpot->value));
    PlatformLink::resetProgressive(name, jackpot->resetValue);
    receiveUpdate(name, jackpot->resetValue); // A second win before the next poll must not pay the same coins again.
    return jackpot->value;
}

std::optional<progressiveData_t> ProgressiveManager::find(const std::string& name) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_jackpots.find(name);
    return found == m_jackpots.end() ? std::nullopt : std::optional(found->second);
}
