#include "player/DataManager.h"

#include <iostream>
#include <mutex>
#include <utility>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "platform/SignIn.h"
#include "player/SyncManager.h"

namespace {
constexpr float kSyncSeconds = 5;

std::unique_ptr<DataManager> s_instance;
}

DataManager* DataManager::getInstance()
{
    static std::mutex creation; // The managed thread may come first.
    const std::lock_guard lock(creation);
    if (!s_instance)
        s_instance.reset(new DataManager);
    return s_instance.get();
}

void DataManager::clearInstance() { s_instance.reset(); }

DataManager::DataManager()
{
    m_syncTimer.mark();
    m_loginState = PlatformLink::getLocalIntForKey("loginState");
    log("Loading loginState: %ld", m_loginState);
    m_spinStyle = PlatformLink::getLocalIntForKey("spinStyle");
    m_masterVolume = 100 - PlatformLink::getLocalIntForKey("masterVolume"); // Inverted, so that "never set" is full.
    m_vipJoinFlag = PlatformLink::getLocalIntForKey("VIPJoinFlag");
    m_vipJoinAccount = PlatformLink::getLocalStringForKey("VIPJoinAccount");
}

void DataManager::startSignIn() { m_isProfileReady = m_isPlayerReady = false; }

void DataManager::confirmLocalGuest(const std::string& uuid)
{
    SignIn::start();
    PlatformLink::confirmLocalGuest(uuid);
}

void DataManager::confirmFBUser(const std::string& socialID)
{
    SignIn::start();
    m_signInSocialID = socialID;
    PlatformLink::confirmFBUser(socialID);
}

void DataManager::createNewGuest()
{
    SignIn::start();
    PlatformLink::createNewGuest();
}

void DataManager::initPlayer(const std::string& uuid)
{
    SyncManager& sync = *SyncManager::getInstance();
    if (!m_uuid.empty() && uuid != m_uuid) {
        if (sync.initialized()) // Else it holds only defaults, which must not reach the cloud.
            sync.syncNow(); // While the writers still know whose changes these are.
        sync.forgetPlayer();
        startSignIn();
        m_player = {};
        m_vipLevel = 0;
        HUDManager::getInstance()->forgetPopups();
    }
    m_uuid = uuid;
    // The cache only: the device's own store may hold the UUID of whoever played here before.
    if (sync.getStringValueForKey("UUID").empty())
        PlatformLink::saveSyncStringForKey(uuid, "UUID");
}

void DataManager::setPlayerReady(bool isReady)
{
    m_isPlayerReady = isReady;
    runCallsWhenReady();
}

void DataManager::setProfileReady(bool isReady)
{
    m_isProfileReady = isReady;
    runCallsWhenReady();
}

void DataManager::whenReady(std::function<void()> call)
{
    m_callsWhenReady.push_back(std::move(call));
    runCallsWhenReady();
}

void DataManager::whenStoreReady(std::function<void()> call)
{
    m_callsWhenStoreReady.push_back(std::move(call));
    runCallsWhenReady();
}

void DataManager::runCallsWhenReady()
{
    if (!playerReady())
        return;
    for (const auto& call : std::exchange(m_callsWhenReady, {}))
        call();
    if (m_store.load()->products.empty())
        return;
    for (const auto& call : std::exchange(m_callsWhenStoreReady, {}))
        call();
}

void DataManager::initPlayerProfile(
    const std::string& name, const std::string& firstName, const std::string& email, const std::string& socialID)
{
    m_player.name = name;
    m_player.firstName = firstName;
    m_player.email = email;
    m_player.socialID = socialID;
    m_hasPlayed = PlatformLink::getLocalIntForKey("hasPlayed") == 1;
    m_hasLobby = PlatformLink::getLocalIntForKey("hasLobby") == 1;
}

void DataManager::initPlayerSettings()
{
    m_betMultiple = PlatformLink::getLocalIntForKey("betMultiple");
    if (m_betMultiple > 0)
        return;
    m_betMultiple = 1;
    PlatformLink::saveLocalIntForKey(m_betMultiple, "betMultiple");
}

void DataManager::setLoginState(long state)
{
    log("Setting loginState: %ld", state);
    m_loginState = state;
    PlatformLink::saveLocalIntForKey(static_cast<int32_t>(state), "loginState");
}

long DataManager::getLoginState() const
{
    std::cout << "Reporting loginState: " << m_loginState << std::endl;
    return m_loginState;
}

std::string DataManager::getPlayerID() const { return PlatformLink::getIdentityID(); }
std::string DataManager::getFBUserID() const { return PlatformLink::getFBID(); }

std::string DataManager::getPlayerFirstName() const
{
    return m_player.firstName.empty() ? m_player.name : m_player.firstName;
}

std::string DataManager::getProfileData(const std::string& key) const { return valueAt(m_player.profile, key); }

void DataManager::setProfileData(const std::string& key, const std::string& value, bool save)
{
    const auto [entry, isNew] = m_player.profile.try_emplace(key, value);
    if (!isNew && entry->second == value)
        return;
    if (save)
        PlatformLink::saveProfileData(key, value);
    entry->second = value;
}

void DataManager::setSpinStyle(int style)
{
    m_spinStyle = style;
    PlatformLink::saveLocalIntForKey(style, "spinStyle");
}

void DataManager::setMasterVolume(long percent)
{
    m_masterVolume = percent;
    PlatformLink::saveLocalIntForKey(static_cast<int32_t>(100 - percent), "masterVolume");
    PlatformLink::setMasterVolume(percent);
}

void DataManager::setHasPlayed()
{
    m_hasPlayed = true;
    PlatformLink::saveLocalIntForKey(1, "hasPlayed");
}

void DataManager::setHasLobby()
{
    m_hasLobby = true;
    PlatformLink::saveLocalIntForKey(1, "hasLobby");
}

void DataManager::update(float) { syncPlayer(); }

void DataManager::syncPlayer()
{
    if (!m_syncTimer.waitFor(kSyncSeconds))
        return;
    SyncManager& sync = *SyncManager::getInstance();
    if (sync.initialized() && sync.isDirty())
        sync.syncNow();
    m_syncTimer.mark();
}

bool DataManager::takeAChance(int percent) const { return static_cast<int64_t>(randomBits() % 100) < percent; }
