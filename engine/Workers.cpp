#include "engine/Workers.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <list>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Clock.h"

namespace {
struct Worker {
    std::string name {};
    int restingDepth = 0;
    bool isSleeping = false;
    int64_t wakeNanoseconds = 0;
    std::shared_ptr<StopSignal> stop {};
};

struct State {
    std::mutex mutex;
    std::vector<std::function<void()>> posted;
    std::list<Worker> workers;
    uint64_t changes = 0; // Of who works, rests or sleeps.
    std::vector<std::pair<std::string, std::function<bool()>>> questions;
    std::condition_variable sleepersWake;
    std::atomic<std::thread::id> engineThread {};
};

// Never destroyed: workers may outlive main().
State& state()
{
    static auto* current = new State;
    return *current;
}

thread_local Worker* thisWorker = nullptr;

bool isDue(int64_t wakeNanoseconds, const std::shared_ptr<StopSignal>& stop)
{
    return (stop && stop->isStopped()) || Clock::current()->steadyNanoseconds() >= wakeNanoseconds;
}
}

void post(std::function<void()> call)
{
    const std::lock_guard lock(state().mutex);
    state().posted.push_back(std::move(call));
}

bool isEngineThread() { return state().engineThread.load() == std::this_thread::get_id(); }
void claimEngineThread() { state().engineThread = std::this_thread::get_id(); }

bool hasPostedCalls()
{
    const std::lock_guard lock(state().mutex);
    return !state().posted.empty();
}

void runPostedCalls()
{
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard lock(state().mutex);
        calls.swap(state().posted);
    }
    for (auto& call : calls)
        std::exchange(call, nullptr)(); // Destroyed before the next one runs.
}

void startPooledThread(std::string name, std::function<void()> work)
{
    constexpr int kMostAtOnce = 8;
    static std::mutex mutex;
    static std::deque<std::function<void()>> waiting;
    static int running = 0;
    const std::lock_guard lock(mutex);
    waiting.push_back(std::move(work));
    if (running == kMostAtOnce)
        return;
    ++running;
    startThread(std::move(name), [] {
        while (true) {
            std::function<void()> next;
            {
                const std::lock_guard lock(mutex);
                if (waiting.empty()) {
                    --running;
                    return;
                }
                next = std::move(waiting.front());
                waiting.pop_front();
            }
            next();
        }
    });
}

void startThread(std::string name, std::function<void()> work)
{
    Worker* worker = nullptr;
    {
        const std::lock_guard lock(state().mutex);
        worker = &state().workers.emplace_back(Worker {.name = std::move(name)});
        ++state().changes;
    }
    std::thread([worker, work = std::move(work)]() mutable {
        thisWorker = worker;
        std::exchange(work, nullptr)();
        const std::lock_guard lock(state().mutex);
        state().workers.remove_if([worker](const Worker& other) { return &other == worker; });
        ++state().changes;
    }).detach();
}

void StopSignal::stop()
{
    m_isStopped = true;
    wakeSleepers();
}

void wakeSleepers()
{
    const std::lock_guard lock(state().mutex); // Or a sleeper between its test and its wait would miss it.
    state().sleepersWake.notify_all();
}

bool sleepFor(double seconds, const std::shared_ptr<StopSignal>& stop)
{
    const int64_t wake = Clock::current()->steadyNanoseconds() + static_cast<int64_t>(seconds * 1e9);
    std::unique_lock lock(state().mutex);
    if (thisWorker) {
        thisWorker->isSleeping = true;
        thisWorker->wakeNanoseconds = wake;
        thisWorker->stop = stop;
    }
    while (!isDue(wake, stop)) {
        if (Clock::current()->movesByItself())
            state().sleepersWake.wait_for(lock, std::chrono::nanoseconds(wake - Clock::current()->steadyNanoseconds()));
        else
            state().sleepersWake.wait(lock);
    }
    if (thisWorker) {
        thisWorker->isSleeping = false;
        thisWorker->stop = nullptr;
        ++state().changes;
    }
    return !stop || !stop->isStopped();
}

Resting::Resting()
{
    const std::lock_guard lock(state().mutex);
    if (thisWorker)
        ++thisWorker->restingDepth;
    ++state().changes;
}

Resting::~Resting()
{
    const std::lock_guard lock(state().mutex);
    if (thisWorker)
        --thisWorker->restingDepth;
    ++state().changes;
}

void addBusyQuestion(std::string name, std::function<bool()> isBusy)
{
    const std::lock_guard lock(state().mutex);
    state().questions.emplace_back(std::move(name), std::move(isBusy));
}

std::string busyWorkers()
{
    std::string names;
    std::unique_lock lock(state().mutex);
    for (const Worker& worker : state().workers) {
        const bool isAsleep = worker.isSleeping && !isDue(worker.wakeNanoseconds, worker.stop);
        if (worker.restingDepth == 0 && !isAsleep)
            names += (names.empty() ? "" : ", ") + worker.name;
    }
    const auto questions = state().questions;
    const uint64_t changes = state().changes;
    lock.unlock(); // A question may take locks of its own.
    for (const auto& [name, isBusy] : questions)
        if (isBusy())
            names += (names.empty() ? "" : ", ") + name;
    lock.lock();
    // Who woke meanwhile may have taken the work that a question was about to tell of.
    return names.empty() && changes != state().changes ? "woken workers" : names;
}
