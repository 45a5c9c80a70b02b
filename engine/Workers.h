#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

// Runs a call on the engine thread, in the next frame at the earliest, in order of posting. From any thread.
// The call is destroyed on the engine thread, run or not.
void post(std::function<void()> call);
bool isEngineThread();

// For the frame loop.
void claimEngineThread();
bool hasPostedCalls();
void runPostedCalls(); // Those posted before the call.

// A detached thread that is counted until it ends. The name tells who is busy when a test never comes to rest.
void startThread(std::string name, std::function<void()> work);
// The same, with few of them at once: the others wait for their turn. For requests that come in dozens.
void startPooledThread(std::string name, std::function<void()> work);

// Ends waits early. Shared by the waiting worker and whoever stops it.
class StopSignal {
public:
    void stop();
    bool isStopped() const { return m_isStopped; }

private:
    std::atomic<bool> m_isStopped = false;
};

// Waits on the clock. False when ended early by `stop`, which may be null.
bool sleepFor(double seconds, const std::shared_ptr<StopSignal>& stop = nullptr);

void wakeSleepers(); // For clocks that have been moved.

// Held by a counted thread while it only waits for work, under a lock of its own or none.
class Resting {
public:
    Resting();
    ~Resting();
    Resting(const Resting&) = delete;
    Resting& operator=(const Resting&) = delete;
};

// Other subsystems' "still busy?", asked from the engine thread. Kept for the whole run.
void addBusyQuestion(std::string name, std::function<bool()> isBusy);
// Empty when every worker has ended, sleeps or rests and no question answers yes; else who is busy.
std::string busyWorkers();
