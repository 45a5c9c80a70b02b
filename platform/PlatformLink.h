#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

class ConfigManager;
class HUDFriendsPanel;
class HUDLBNode;
class MS_MyPrizesNode;
class SlotBonusTriviaTsm;
class SlotResultSet;
struct FBFriend;
struct Glimmerosa_Live;
struct HttpResponse;
struct SoundData_t;
struct TriviaQuestion_t;
namespace Aws::Client {
struct ClientConfiguration;
}
namespace Aws::CognitoIdentity {
class CognitoIdentityClient;
}

// The one object through which the game reaches everything outside its engine: the app's managed side, the cloud, the
// sounds and the fatal-error scene.
// For the engine thread unless marked "any thread". A cloud operation returns at once and hands its answer to the
// engine thread, unless marked "blocks".
class PlatformLink {
public:
    static constexpr const char* kMainDataSet = "lumevaleMain";
    static constexpr const char* kGuestKey = "GuestUUID"; // In the device's store: the guest who plays here.
    static PlatformLink* getInstance(); // Any thread.

    // Small services. Any thread, except createUUID and getAppVersion.
    static std::string createUUID();
    static void quickUUID();
    static std::string getTablePrefix();
    static std::string getAppVersion(); // "UNKNOWN" when it cannot be read.
    static std::string getDateStampString(); // UTC, 2026/12/20 23:40:48
    static std::string getISO8601DateStampString(); // UTC, 2026-12-20T23:40:48.123Z
    static int64_t getEpochDayCount();
    static int64_t getEpochSecondsCount();
    static std::string slotDisplayName(const std::string& key);
    static bool IsMainThread();
    static void helloWorld();
    static void resetApp();
    static void startAWSLogging(const std::string& prefix, int level);
    static void stopAWSLogging();

    // The device's key/value store. The value comes first, the key second.
    static void saveLocalIntForKey(int32_t value, const std::string& key);
    static void saveLocalDoubleForKey(double value, const std::string& key);
    static void saveLocalStringForKey(const std::string& value, const std::string& key);
    static int32_t getLocalIntForKey(const std::string& key);
    static double getLocalDoubleForKey(const std::string& key);
    static std::string getLocalStringForKey(const std::string& key);

    // Versions of the content files on the device. The version comes first, the file's key second.
    static std::string getVersionForFile(const std::string& fileKey); // "" when never recorded.
    static void setVersionForFile(const std::string& version, const std::string& fileKey);
    static void resetVersionData();
    static bool confirmAppFiles();

    // Files on the device.
    static std::string getFilesPath(); // No "/" at the end; "" while the managed side cannot answer.
    static std::string fullPathToFile(const std::string& name);
    static std::string fullPathToResourceFile(const std::string& name);
    static std::string readFileAtPathInBucket(
        const std::string& bucketWord, const std::string& folder, const std::string& file);
    static void unZipFile(const std::string& zipPath, const std::string& destination, uint32_t downloadIndex);

    // Content downloads. Index 0 stands for nothing to do: complete, never failed.
    static uint32_t downloadFile(const std::string& bucketWord, const std::string& folder, const std::string& file);
    static uint32_t downloadFolder(const std::string& bucketWord, const std::string& folder);
    static bool downloadIsComplete(uint32_t index); // Also starts the unpacking of a zip that has arrived.
    static bool downloadFailed(uint32_t index);
    static double downloadPercent(uint32_t index); // 0 to 1; 0 again when finished.
    static bool allDownloadsComplete();
    static void resetDownloads();
    static void cancelDownloads();
    static std::string derivedBucketName();

    // Errors and the server's logs. Any thread. For `line` see GameApplication::showFatalError().
    static void fatalError(
        const std::string& where, int line, const std::string& message, const std::string& displayMessage);
    static void logFatalError(const std::string& errorMessage, const std::string& displayMessage,
        const std::string& functionName, int line); // Engine thread, like the three below.
    static void alertTheMothership(const std::string& message, const std::string& function, int line);
    static void logFeedback(const std::string& message);
    static void logPlayerEvent(const std::string& eventType, const std::string& eventDetail);

    // Web pages and rewarded videos.
    static void exitToURL(const std::string& url);
    static void rateUs();
    static void useAdSource(const std::string& source);
    static bool showRV(const std::string& source, bool monetized); // Mutes all sounds, whatever it answers.
    static void rewardCoins(int32_t coins, const std::string& source);
    static void showRVOutro(const std::string& text);
    static void keepReward(const std::vector<std::string>& reward); // A video's text, or a source and its coins.
    static void deliverRewards(); // All that are kept, as soon as the player and the configuration are known.

    // Analytics.
    static void analyticsPlayGame(
        const std::string& game, int64_t wager, int64_t win, int64_t betMultiple, int64_t balanceBefore);
    static void analyticsPlayPoker(
        const std::string& game, int64_t wager, int64_t bet, int64_t win, int32_t hand, int64_t balanceBefore);
    static void analyticsPlayTrivia(
        const std::string& mode, const std::string& slot, const std::string& category, int32_t guesses, int64_t win);
    static void analyticsLevelUp(int64_t level);
    static void analyticsUseItem(
        const std::string& source, const std::string& kind, const std::string& item, int64_t count, int64_t amount);
    static void analyticsSource(const std::string& source, int64_t amount);
    static void analyticsZIDSource(const std::string& source, int64_t amount);
    static void analyticsZIDPurchase(int64_t productIndex, int64_t price, int64_t balance);
    static void analyticsUI(const std::string& element, const std::string& screen);
    static void analyticsLogin(const std::string& kind);
    static void analyticsAskLogin(bool accepted);
    static void analyticsDownload(const std::string& content);
    static void analyticsCollectTrophy(const std::string& slot, int64_t count, int64_t collected, int64_t amount);
    static void analyticsRewardVideo(const std::string& placement, int64_t amount);
    static void analyticsRewardVideoChoice(bool watch);
    static void analyticsEconomy(const std::string& name, int64_t amount);
    static void analyticsSubmitEvents();
    static void DDNAEngageImageLobby();

    // Local notifications.
    static void addTimerNotification(const std::string& text, int64_t delaySeconds);
    static void addOneTimeNotification(const std::string& id, const std::string& text, int64_t delaySeconds);
    static void addGenericNotification(const std::string& text, int64_t delaySeconds);
    static void addDailyNotification(const std::string& id, const std::string& text, int64_t delaySeconds);
    static void scheduleTriviaNotifications();
    static void registerForRemoteNotifications();

    // Sounds. A start answers the sound's index, 0 when nothing plays.
    static bool soundsAreDisabled();
    static void disableSounds();
    static void enableSounds();
    static uint32_t playSoundFile(const std::string& group, const std::string& path, const std::string& lead,
        const std::string& main, const std::string& tail, double volume, bool loop);
    static uint32_t playSoundFile(
        const std::string& group, const std::string& path, const SoundData_t& sound, bool loop);
    static uint32_t fadeInSoundFile(const std::string& group, const std::string& path, const std::string& lead,
        const std::string& main, const std::string& tail, double volume, bool loop, float fadeSeconds);
    static void playClick(); // A button's. Also when a tap has just left the scene, and with it disabled the sounds.
    static uint32_t lastSoundIndex(); // Of all sounds that have been asked for.
    static void preloadSound(const std::string& path, const SoundData_t& sound); // So that it will start at once.
    static void forgetSounds(const std::string& path); // Frees their memory.
    static void stopSoundWithIndex(uint32_t index);
    static void fadeOutSoundWithIndex(uint32_t index, float seconds, bool pauseAfterwards);
    static void pauseSoundWithIndex(uint32_t index);
    static void resumeSoundWithIndex(uint32_t index);
    static void duckSound(uint32_t index, double factor);
    static void resetVolume(uint32_t index);
    static void stopAllSounds(const std::string& group = ""); // Of all groups without a name.
    static void mute();
    static void unMute();
    static void muteWithExceptions(const std::string& group);
    static void setMasterVolume(int64_t percent);

    // Sign-in. The accessors: any thread.
    static void LoginGuest();
    static void LoginFB();
    static void resumeSession();
    static void Logout();
    static bool isLoggedIn();
    static bool isLoggingIn();
    static bool hasLoginFailed();
    static bool isGuestLogin(); // Whether the last login was a guest's.
    static std::string getFBID(); // "" for a guest.
    static void setFBID(const std::string& id);
    static std::string getIdentityID(); // The same as getFBID.
    static std::string getFBAccessToken();
    static void setFBAccessToken(const std::string& token);
    static void setFBLoginFailed(bool failed);
    static void setFBLoginSuccess();
    static bool verifyProviderToken();
    static void cancelRefresh();

    // The player's identity.
    static void confirmLocalGuest(const std::string& uuid); // Any thread.
    static void createNewGuest();
    static void confirmFBUser(const std::string& fbid); // Any thread.
    static void createNewFBUser(const std::string& uuid, const std::string& fbid);
    static void initPlayer(const std::string& uuid);
    static void setProfileReady(bool ready);
    static void setPlayerReady(bool ready);

    // Identity rows. All block; any thread. False or nothing: the call failed, and the player has been told.
    static bool linkFBIDToUUID(const std::string& fbid, const std::string& uuid);
    static bool addNewPlayerData(const std::string& uuid);
    static bool addProfileGuest(const std::string& uuid);
    static std::optional<std::string> getUUIDFromFBID(const std::string& fbid); // "" when there is no link.
    static std::optional<std::string> getFBIDFromUUID(const std::string& uuid); // "" when the profile has none.
    static bool saveFBIDForUUID(const std::string& fbid, const std::string& uuid); // Into the profile row.
    static void updateFBProfile(const std::string& uuid, const std::string& fbid); // Does not block.
    static void receiveFBProfile(const std::string& uuid, const std::shared_ptr<const HttpResponse>& response);
    static void updateFBProfileData(const std::string& name, const std::string& firstName, const std::string& email,
        const std::string& fbid, const std::string& uuid);

    // Values that follow the player across devices. The value comes first, the key second.
    static void initSyncData(const std::string& dataSet = kMainDataSet);
    static void syncDataNow(const std::string& dataSet = kMainDataSet, bool force = true);
    static void saveSyncIntForKey(int32_t value, const std::string& key, const std::string& dataSet = kMainDataSet);
    static void saveSyncDoubleForKey(double value, const std::string& key, const std::string& dataSet = kMainDataSet);
    static void saveSyncStringForKey(
        const std::string& value, const std::string& key, const std::string& dataSet = kMainDataSet);
    static int32_t getSyncIntForKey(const std::string& key, const std::string& dataSet = kMainDataSet);
    static double getSyncDoubleForKey(const std::string& key, const std::string& dataSet = kMainDataSet);
    static std::string getSyncStringForKey(const std::string& key, const std::string& dataSet = kMainDataSet);
    static void writeSyncLongForKey(int64_t value, const std::string& key);
    static void writeSyncDoubleForKey(double value, const std::string& key);
    static void writeSyncStringForKey(const std::string& value, const std::string& key);
    static bool isDataSynced();
    static void setDataSynced(bool synced);
    static bool isSyncError();
    static void setSyncError(bool isError, int code);

    // Counters and profile. The writes reach the cloud in the order of their calls.
    static void incrementCounter(const std::string& uuid, const std::string& counterName, int64_t amount);
    static void setCounter(const std::string& uuid, const std::string& counterName, int64_t value);
    static void setLoginTimeStamp(int unused = 0);
    static void saveBellData(int64_t uCoins, int64_t sCoins, int64_t credits, float eUBells, float eSBells,
        int32_t spinsU, int32_t spinsP, float eBellsU, float eBellsP, float bellAccumulator);
    static void saveProfileData(const std::string& key, const std::string& value);
    static bool queryCounters(const std::string& uuid); // Blocks; any thread. False when it failed.
    static void checkOtherDevices(); // Starts anew when the player has played elsewhere meanwhile.
    static bool queryProfile(const std::string& uuid); // Blocks; any thread. False when it failed.
    static void queryProfileData(); // Sets the player's profile ready.

    // Economy rows and configurations from the cloud.
    static void loadGameLevelData(int32_t level);
    static void loadDynamoDBConfig(const std::string& tableName, const std::string& keyName,
        const std::string& keyValue, const std::shared_ptr<ConfigManager>& configManager, bool isRetry = false);

    // Progressive jackpots.
    static void incrementProgressive(const std::string& name, int64_t amount);
    static void resetProgressive(const std::string& name, int64_t value);
    static void getProgressiveValue(const std::string& name,
        std::function<void(const std::string& name, int64_t value)> onValue); // Any thread; answers on the engine's.

    // Purchases.
    static void buyProduct(const std::string& productId);
    static void buyProductIAP(const std::string& productId);
    static void buyProductIAPNow(const std::string& productId);
    static void awardPurchase(int productIndex, bool cash);
    static void keepPurchase(const std::string& productId, const std::string& transactionId, const std::string& price);
    static void deliverPurchases(); // All that are kept, as soon as player and products are known.
    static void saveTransactionID(const std::string& transactionId);
    static void addSaleLog(const std::string& uuid, const std::string& purchaseDate, const std::string& price,
        const std::string& productId, const std::string& transactionId);
    static void trackHighestPurchase(int productIndex, int64_t price);
    static int64_t getProductPrice(int productIndex); // Cents.

    // Offers and coupons.
    static void showPopupAd(const std::string& offerName);
    static bool iceBreakerActive();
    static int getIceBreakerPrice(); // Cents.
    static int getIceBreakerProductIndex();
    static int getIceBreakerCoins();
    static bool haveCouponCode();
    static std::string getCouponCode();
    static void clearCouponCode();
    static bool haveCouponCodeEntry();
    static void saveCouponCodeEntry();
    static void clearCouponCodeEntry();
    static void playerUsedCoupon(
        const std::string& couponCode, const std::string& promoCode, const std::string& amount, int unused);

    // VIP.
    static void joinVIP();
    static void sendVIPEmail_P(const std::string& uuid, const std::string& email, const std::string& emailTemplate,
        const std::string& source, const std::string& subject);
    static void saveVIPEmail(const std::string& uuid, const std::string& email);
    static void reloadVIPLevel();
    static void updateEmail(const std::string& uuid, const std::string& email, int vipLevel);
    static void loadVIPTier(const std::string& uuid, const std::shared_ptr<HUDLBNode>& row);

    // Prizes.
    static void shipGoodsByEmail2(const std::string& prizeName, int prizeCost, const std::string& handlerEmail,
        const std::string& handlerTemplate, const std::string& customerTemplate, const std::string& emailSubject);
    static void prizeWheelEmail(
        const std::string& prizeName, const std::string& prizeCode, const std::string& handlerEmail);
    static void getRandomPrize(const std::string& prizeEvent, const std::string& prizeKey, bool isRetry = false);
    static void getPrizeInventoryCount(const std::string& prizeEvent, const std::string& prizeKey);
    static void addPrizePlayer(const std::string& firstName, const std::string& lastName, const std::string& clubID,
        const std::string& dateOfBirth);
    static void saveRedeemablePrize(const std::string& prizeID, const std::string& prizeName, int prizeCost);
    static void getPlayerPrizes(const std::shared_ptr<MS_MyPrizesNode>& page);

    // The ZodevUvira bank. The state is copied before the call returns.
    static void saveZIDData(const std::string& slot, const Glimmerosa_Live& state);
    static void loadZIDData(const std::string& slot);
    static void saveZIDWin(const std::string& slot, const Glimmerosa_Live& state);
    static void keepZIDSymbols(const std::string& slot, const Glimmerosa_Live& state); // On the device, until saved.

    // Leaderboards.
    static void loadLeaderboard(int unused = 0);
    static void loadTrophyLeaderboard(int unused = 0);
    static void loadWinLeaderboard(int unused = 0);
    static void loadWinXLeaderboard(int unused = 0);
    static void loadPWinLeaderboard(int unused = 0);
    static void loadPWinXLeaderboard(int unused = 0);
    static void loadTriviaLeaderboard(int unused = 0);
    static void checkWinLB(const std::string& uuid, const std::string& slot, int64_t win, const std::string& name,
        const std::string& fbid);
    static void checkWinXLB(const std::string& uuid, const std::string& slot, int64_t hundredths,
        const std::string& name, const std::string& fbid);
    static void checkPWinLB(const std::string& uuid, const std::string& game, int64_t win, const std::string& name,
        const std::string& fbid);
    static void checkPWinXLB(const std::string& uuid, const std::string& game, int64_t hundredths,
        const std::string& name, const std::string& fbid);
    static void checkTriviaLB(
        const std::string& uuid, int64_t firstGuessCount, const std::string& name, const std::string& fbid);
    static void checkTrophyLB(
        const std::string& uuid, const std::string& slot, const std::string& name, const std::string& fbid);

    // Friends and the social network.
    static void updateFriendsList(const std::vector<FBFriend>& friends);
    static void getFBFriends(int unused = 0);
    static void setFBFriendPayed(const std::string& friendId);
    static bool isFBFriendPayed(const std::string& friendId); // The cloud may still tell otherwise.
    static void getFriendFromFBID(const std::string& friendId, const std::shared_ptr<HUDFriendsPanel>& panel);
    // A row's attributes as text. Block; any thread. Nothing when the read failed.
    static std::optional<std::map<std::string, std::string>> getProfileForUser_B(const std::string& uuid);
    static std::optional<std::map<std::string, std::string>> getCountersForUser_B(const std::string& uuid);
    static void getFBProfile(const std::string& requestData, const std::string& graphId);
    static void getFBPhoto(const std::string& fbid);
    static void shareFBLink(const std::string& link);
    static bool canInviteFriends(); // Whether inviteFriends() leads anywhere on this platform.
    static void inviteFriends(const std::string& url);
    static void getFriends();
    static void loadPlayer(const std::string& uuid, const std::string& name, int unused);
    static void discardPlayer(const std::string& uuid);
    static void clearKeychain();

    // Achievements and trophies.
    static void getUserAchievements(const std::string& uuid);
    static void saveAchievement(const std::string& uuid, const std::string& slot, int index, int32_t betMultiple);
    static void resetAchievements(const std::string& uuid, const std::string& slot);
    static void updateTrophyData(const std::string& uuid, const std::string& slot, int count, int collected);
    static void queryTrophyData(const std::string& uuid);

    // Trivia questions. The table is given without its prefix.
    static void requestTrivia(std::weak_ptr<SlotResultSet> results, int stop, int index, const std::string& table);
    static void requestTriviaTsm(std::weak_ptr<SlotBonusTriviaTsm> bonus, int index, const std::string& table);
    static void requestTriviaData(int index, int request, const std::string& table); // Answered with the same number.
    static TriviaQuestion_t requestTriviaSync(int index, const std::string& table); // Blocks; any thread.
    static void incrementTriviaStats(int index, int guess);

    // Cloud clients. Any thread.
    static Aws::Client::ClientConfiguration getClientConfig();
    static std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient> getCognitoClient();

    // Hooks with nothing to do on this platform.
    static void syncClockWithInternet(); // Logs its name, as the next does.
    static void alertMessage(int kind, const std::string& title, const std::string& message, const std::string& button);
    static bool initFileFolders() { return true; }
    static bool SyncAuthError() { return false; }
    static int getDayOfYear() { return 0; }
    static int activeSoundCount() { return 0; }
    static std::string readLocalFile(const std::string&) { return {}; }
    static void test() { }
    static void resetCognito() { }
    static void lsof() { }
    static void initCognitoSyncClientManager() { }
    static void initS3() { }
    static void loadLambda() { }
    static void startLambda() { }

private:
    PlatformLink() = default;
    template <class Type> static Type read(Type PlatformLink::*signInMember);
    template <class Type> static void write(Type PlatformLink::*signInMember, const Type& value);

    std::mutex m_signInLock; // Guards the six members below it: cloud workers read them too.
    std::string m_fbID;
    std::string m_fbAccessToken;
    bool m_isLoggedIn = false;
    bool m_isLoggingIn = false;
    bool m_hasLoginFailed = false;
    bool m_isGuestLogin = false;

    std::mutex m_clientLock;
    std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient> m_cognitoClient;

    std::mutex m_filesPathLock;
    std::string m_filesPath; // Empty until the managed side has answered.

    bool m_areSoundsDisabled = false;
};
