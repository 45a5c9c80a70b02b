#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "cloud/CloudError.h"
#include "cloud/TableStore.h"

// The cloud, inside this process: tables, server-side functions and storage. The SDK's clients find the current one
// at every call. From any thread; one call at a time, each one transaction.
class LocalCloud {
public:
    static constexpr const char* kPrefix = "Lumevale_";
    // Becomes the current one. The database gets what it lacks of the rows in the seed folder's files, one a table.
    static std::shared_ptr<LocalCloud> open(
        const std::string& database, const std::string& storageFolder, const std::string& seedFolder);
    static std::shared_ptr<LocalCloud> current(); // Null before one is open.

    // For the clients. Operations are Invoke, GetItem, PutItem, UpdateItem, Query and Download, names those of
    // functions, tables and objects.
    struct Reply {
        std::string payload {};
        std::string functionError {};
    };
    Reply invoke(const std::string& function, const std::string& payload);
    template <class Work>
    auto call(const std::string& operation, const std::string& name, const std::string& request, Work work)
    {
        const Running running(*this, operation, name, request);
        if (running.isAnswerLost()) {
            transact(work);
            throw LostAnswer("no answer");
        }
        return transact(work);
    }
    // Hands over the file that holds an object; throws when there is none.
    template <class Work> auto download(const std::string& bucket, const std::string& key, Work work)
    {
        const Running running(*this, "Download", key, "");
        return work(objectFile(bucket, key));
    }

    double time() const; // Since 1970, UTC.
    void waitForCredentials(); // While "GetCredentials" is held.
    void checkToken(const std::string& token) const; // Throws once it has expired.

    // What happens outside the game.
    void preferStorage(const std::string& folder) { m_preferredStorage = folder; } // Its objects replace others.
    void confirmVIP(const std::string& uuid); // The player clicks the link in the e-mail.
    void confirmVIPAfter(double seconds) { m_confirmSeconds = seconds; } // By itself; never below 0.
    void handOver(const std::string& uuid, const std::string& creationDate, const std::string& date);
    void restock(const std::string& prizeCode, int64_t count);

    // Failures, for tests. An empty name is every call of the operation.
    void fail(const std::string& operation, const std::string& name, const std::string& message, int times = -1);
    void loseAnswers(const std::string& operation, const std::string& name, int times = -1); // The work is done.
    void functionError(const std::string& function, const std::string& message);
    void recover(); // From all three.
    void setSecondsAhead(double seconds) { m_secondsAhead = seconds; } // Of the device's clock.
    void reply(const std::string& function, const std::string& text);
    void hold(const std::string& operation, const std::string& name);
    void release(); // Everything that is held.
    enum class Stop { Fail, Cancel, Hold };
    struct DownloadStop {
        uint64_t bytes = 0; // That arrive before.
        Stop kind = Stop::Fail;
    };
    void stopDownload(const std::string& key, const DownloadStop& stop);
    std::optional<DownloadStop> downloadStop(const std::string& key) const;
    void waitForRelease(const std::string& key); // A download that has been stopped by Hold.

    // Observation, for tests.
    static void keepCalls(); // From now on, whichever cloud is open.
    struct Call {
        std::string operation {};
        std::string name {};
        std::string request {}; // JSON.
        bool isOnEngineThread = false;
    };
    std::vector<Call> calls() const;
    std::vector<std::string> problems() const; // Function errors that nobody asked for.
    Item row(const std::string& base, const Item& key);
    std::vector<Item> rows(const std::string& base);
    void put(const std::string& base, const Item& item);
    bool idle() const; // Nothing runs or is held.

private:
    struct Fault {
        std::string operation {};
        std::string name {};
        std::string message {};
        int times = -1; // Without end.
        bool isAnswerLost = false; // The call itself does its work.
    };
    // Notes a call, holds or fails it as told, and counts it while it runs.
    class Running {
    public:
        Running(LocalCloud& cloud, const std::string& operation, const std::string& name, const std::string& request);
        ~Running();
        bool isAnswerLost() const { return m_isAnswerLost; }

    private:
        bool m_isAnswerLost = false;
        LocalCloud& m_cloud;
    };
    LocalCloud(const std::string& database, std::string storageFolder);
    template <class Work> auto transact(Work work)
    {
        const std::lock_guard lock(m_tablesLock);
        return m_tables.transact(work);
    }
    void seed(const std::string& folder);
    void seedTable(const std::string& file);
    std::string objectFile(const std::string& bucket, const std::string& key) const;
    void waitWhileHeld(std::unique_lock<std::mutex>& lock, const std::string& operation, const std::string& name);
    Reply runFunction(const std::string& function, const std::string& payload);
    void confirmLater(const std::string& payload);

    std::mutex m_tablesLock;
    TableStore m_tables;
    std::string m_storageFolder;
    std::string m_preferredStorage; // Set before the game starts.
    std::atomic<double> m_confirmSeconds = -1; // Below 0: never.
    std::atomic<double> m_secondsAhead = 0;

    mutable std::mutex m_testLock; // Guards all below.
    std::condition_variable m_released;
    std::vector<Call> m_calls;
    std::vector<std::string> m_problems;
    std::vector<Fault> m_faults;
    std::map<std::string, std::string> m_functionErrors;
    std::map<std::string, std::string> m_replies;
    std::map<std::string, DownloadStop> m_stops;
    std::vector<std::pair<std::string, std::string>> m_held;
    int m_runningCount = 0;
    int m_heldCount = 0;
    int m_wakingCount = 0; // Let go, but not yet running again.
};
