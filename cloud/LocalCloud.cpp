#include "cloud/LocalCloud.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "cloud/CloudFunctions.h"
#include "cloud/CompactJson.h"
#include "engine/AtomicPointer.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Workers.h"

namespace {
// By base names. A seed file may bring a table of its own.
const std::map<std::string, TableStore::Keys> kTables {
    {"USync", {"PlayerUUID", ""}},
    {"UCounters", {"UUID", ""}},
    {"UProfile", {"UUID", ""}},
    {"FacebookUsers", {"FacebookID", ""}},
    {"GEconomy", {"Level", ""}},
    {"PrizeWheel", {"DataKey", ""}},
    {"ProgressiveData", {"PName", ""}},
    {"UAchievements", {"UUID", "SlotPIndex"}},
    {"Purchases", {"playerUUID", "creationDate"}},
    {"RPrizes", {"playerUUID", "creationDate"}},
    {"ZID", {"playerKey", ""}},
    {"FBFriends", {"UUID", "FriendFBID"}},
    {"UTrophies", {"UUID", ""}},
    {"Boards", {"Board", "UUID"}},
    {"TriviaStats", {"TriviaIndex", ""}},
    {"Records", {"FunctionName", "Number"}},
};

AtomicPointer<LocalCloud> theCloud;
std::atomic<bool> areCallsKept = false; // A game that runs for hours makes many.

// The call itself has succeeded.
LocalCloud::Reply functionFailure(const std::string& message)
{
    auto reply = emptyReply();
    reply.AddMember("errorMessage", rapidjson::Value(message.c_str(), reply.GetAllocator()), reply.GetAllocator());
    return {compactJson(reply), "Unhandled"};
}

bool matches(
    const std::string& operation, const std::string& name, const std::string& wanted, const std::string& wantedName)
{
    return operation == wanted && (wantedName.empty() || wantedName == name);
}
}

std::shared_ptr<LocalCloud> LocalCloud::open(
    const std::string& database, const std::string& storageFolder, const std::string& seedFolder)
{
    std::shared_ptr<LocalCloud> cloud(new LocalCloud(database, storageFolder));
    cloud->seed(seedFolder);
    addBusyQuestion("cloud", [weak = std::weak_ptr(cloud)] {
        const auto asked = weak.lock();
        if (!asked)
            return false;
        const std::lock_guard lock(asked->m_testLock);
        return asked->m_wakingCount > 0;
    });
    theCloud = cloud;
    return cloud;
}

std::shared_ptr<LocalCloud> LocalCloud::current() { return theCloud.load(); }
void LocalCloud::keepCalls() { areCallsKept = true; }

LocalCloud::LocalCloud(const std::string& database, std::string storageFolder)
    : m_tables(database)
    , m_storageFolder(std::move(storageFolder))
{
    for (const auto& [base, keys] : kTables)
        m_tables.addTable(kPrefix + base, keys);
}

void LocalCloud::seed(const std::string& folder)
{
    std::error_code ignored; // Without a folder there is nothing to seed.
    for (const auto& entry : std::filesystem::directory_iterator(folder, ignored))
        if (entry.path().extension() == ".json")
            seedTable(entry.path());
}

void LocalCloud::seedTable(const std::string& path)
{
    rapidjson::Document file;
    file.Parse(Files::readText(path).c_str());
    if (file.HasParseError() || !file.IsObject() || !file.HasMember("keys") || !file.HasMember("rows"))
        return log(LogLevel::Error, "cloud", "no table's rows: %s", path.c_str());
    const std::string table = kPrefix + std::filesystem::path(path).stem().string();
    const auto keys = file["keys"].GetArray();
    const bool isFixed = file.HasMember("isFixed"); // The same for all players, and never changed by a call.
    const auto seedRow = [&](TableStore& tables, const Item& item) {
        if (isFixed)
            return tables.put(table, item);
        tables.putNew(table, item);
        const auto config = item.find("json64");
        if (config == item.end())
            return;
        Item key;
        for (const auto& name : keys)
            key[name.GetString()] = item.at(name.GetString());
        Item row = tables.get(table, key); // An older one keeps its values, such as a jackpot's.
        row["json64"] = config->second;
        tables.put(table, row);
    };
    m_tables.addTable(table, {keys[0].GetString(), keys.Size() > 1 ? keys[1].GetString() : ""});
    transact([&](TableStore& tables) {
        for (const auto& row : file["rows"].GetArray())
            seedRow(tables, itemFromJson(row));
    });
}

LocalCloud::Running::Running(
    LocalCloud& cloud, const std::string& operation, const std::string& name, const std::string& request)
    : m_cloud(cloud)
{
    std::unique_lock lock(cloud.m_testLock);
    if (areCallsKept)
        cloud.m_calls.push_back({operation, name, request, isEngineThread()});
    ++cloud.m_runningCount;
    cloud.waitWhileHeld(lock, operation, name);
    for (Fault& fault : cloud.m_faults) {
        if (fault.times == 0 || !matches(operation, name, fault.operation, fault.name))
            continue;
        fault.times -= fault.times > 0;
        if (fault.isAnswerLost) {
            m_isAnswerLost = true;
            continue;
        }
        --cloud.m_runningCount; // The destructor won't run.
        throw CloudError(fault.message);
    }
}

LocalCloud::Running::~Running()
{
    const std::lock_guard lock(m_cloud.m_testLock);
    --m_cloud.m_runningCount;
}

void LocalCloud::waitWhileHeld(
    std::unique_lock<std::mutex>& lock, const std::string& operation, const std::string& name)
{
    const auto isHeld = [&] {
        return std::any_of(m_held.begin(), m_held.end(),
            [&](const auto& held) { return matches(operation, name, held.first, held.second); });
    };
    if (!isHeld())
        return;
    if (isEngineThread()) {
        m_problems.push_back("held on the engine thread: " + operation + " " + name);
        return;
    }
    ++m_heldCount;
    {
        const Resting resting;
        m_released.wait(lock, [&] { return !isHeld(); });
    }
    --m_wakingCount;
}

LocalCloud::Reply LocalCloud::invoke(const std::string& function, const std::string& payload)
{
    const Running running(*this, "Invoke", function, payload);
    {
        const std::lock_guard lock(m_testLock);
        if (const auto told = m_replies.find(function); told != m_replies.end())
            return {told->second, ""};
        if (const auto told = m_functionErrors.find(function); told != m_functionErrors.end())
            return functionFailure(told->second);
    }
    Reply reply = runFunction(function, payload);
    if (running.isAnswerLost())
        throw LostAnswer("no answer");
    if (!reply.functionError.empty()) {
        const std::lock_guard lock(m_testLock);
        m_problems.push_back(function + ": " + reply.payload);
    } else if (function == "sendVIPEmail_P" && m_confirmSeconds >= 0) {
        confirmLater(payload);
    }
    return reply;
}

LocalCloud::Reply LocalCloud::runFunction(const std::string& name, const std::string& payload)
{
    const auto function = cloudFunctions().find(name);
    if (function == cloudFunctions().end())
        throw CloudError("Function not found: " + name);
    try {
        rapidjson::Document sent;
        if (sent.Parse(payload.c_str()).HasParseError())
            throw CloudError("Could not parse request body into json");
        const auto answer
            = transact([&](TableStore& tables) { return function->second(FunctionCall(name, sent, tables)); });
        return {compactJson(answer), ""};
    } catch (const std::exception& error) {
        return functionFailure(error.what());
    }
}

std::string LocalCloud::objectFile(const std::string& bucket, const std::string& key) const
{
    const std::filesystem::path path = std::filesystem::path(key).lexically_normal();
    const bool isInside = path.is_relative() && !path.empty() && *path.begin() != "..";
    for (const std::filesystem::path folder : {m_preferredStorage, m_storageFolder})
        if (const auto file = folder / bucket / path; isInside && std::filesystem::is_regular_file(file))
            return file;
    throw CloudError("The specified key does not exist.");
}

double LocalCloud::time() const { return Clock::current()->wallSeconds() + m_secondsAhead; }

void LocalCloud::checkToken(const std::string& token) const
{
    if (std::strtod(token.c_str(), nullptr) < time())
        throw CloudError("The security token included in the request is expired");
}

void LocalCloud::confirmLater(const std::string& payload)
{
    rapidjson::Document sent;
    sent.Parse(payload.c_str());
    const std::string uuid = sent["playerUUID"].GetString();
    startThread("VIP confirmation", [uuid, seconds = m_confirmSeconds.load()] {
        sleepFor(seconds);
        try {
            if (const auto cloud = current())
                cloud->confirmVIP(uuid);
        } catch (const CloudError& error) { // Nobody waits for an answer.
            log(LogLevel::Error, "cloud", "%s is not confirmed as VIP: %s", uuid.c_str(), error.what());
        }
    });
}

void LocalCloud::confirmVIP(const std::string& uuid)
{
    const std::string table = std::string(kPrefix) + "UCounters";
    const Item key {{"UUID", textValue(uuid)}};
    transact([&](TableStore& tables) {
        const Item counters = tables.get(table, key);
        if (!counters.empty() && numberIn(counters, "VIPLevel") < 1)
            tables.update(table, key, "SET VIPLevel = :one", {}, {{":one", numberValue(1)}});
    });
}

void LocalCloud::handOver(const std::string& uuid, const std::string& creationDate, const std::string& date)
{
    const Item key {{"playerUUID", textValue(uuid)}, {"creationDate", textValue(creationDate)}};
    transact([&](TableStore& tables) {
        tables.update(
            std::string(kPrefix) + "RPrizes", key, "SET receivedDate = :date", {}, {{":date", textValue(date)}});
    });
}

void LocalCloud::restock(const std::string& prizeCode, int64_t count)
{
    transact([&](TableStore& tables) {
        tables.update(std::string(kPrefix) + "PrizeWheel", {{"DataKey", textValue("Prizes")}}, "ADD #code :count",
            {{"#code", prizeCode.c_str()}}, {{":count", numberValue(count)}});
    });
}
