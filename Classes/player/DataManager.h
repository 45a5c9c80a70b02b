#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "engine/AtomicPointer.h"
#include "player/AchievementInfo.h"
#include "player/BellData.h"
#include "player/FBFriend.h"
#include "player/Glimmerosa.h"
#include "player/Leaderboards.h"
#include "player/LevelMapData.h"
#include "player/Progressive.h"
#include "player/StoreData.h"
#include "player/VIPData.h"

class ConfigManager;
struct HttpResponse;

enum LoginState { loginStateNone = 0, loginStateGuest = 1, loginStateFacebook = 2 };

// The signed-in player and the game's economy, in memory. Every change of a balance goes through here and on to the
// cloud. Engine thread only, except the product look-ups by id, which the managed side asks on its own thread.
class DataManager {
public:
    static DataManager* getInstance();
    static void clearInstance();

    // Sign-in.
    void startSignIn(); // Coins that come from now on wait until the player is ready.
    void confirmLocalGuest(const std::string& uuid);
    void confirmFBUser(const std::string& socialID);
    void createNewGuest();
    void initPlayer(const std::string& uuid); // Another player than before starts from nothing.
    void initPlayerProfile(
        const std::string& name, const std::string& firstName, const std::string& email, const std::string& socialID);
    void initPlayerSettings();
    void resetPlayer() { }
    void setPlayerReady(bool isReady);
    void setProfileReady(bool isReady);
    bool profileReady() const { return m_isProfileReady; }
    bool playerReady() const { return m_isPlayerReady && m_isProfileReady; }
    // Now, or as soon as the player is ready: coins added to a balance that is still on its way would replace it.
    void whenReady(std::function<void()> call);
    void whenStoreReady(std::function<void()> call); // The player, and the products that are sold.
    void loginFacebook(bool isLoggedIn) { m_isLoggedIntoFacebook = isLoggedIn; }
    bool isLoggedIntoFacebook() const { return m_isLoggedIntoFacebook; }
    void setLoginState(long state); // A LoginState.
    long getLoginState() const;

    // Identity and profile.
    std::string getPlayerUUID() const { return m_uuid; } // A worker is given a copy: another player may sign in.
    bool isCurrentPlayer(const std::string& uuid) const { return m_uuid == uuid; } // For answers that come late.
    std::string getPlayerID() const; // The social id, empty for a guest; so is the next one.
    std::string getFBUserID() const;
    void setPlayerName(const std::string& name) { m_player.name = name; }
    std::string getPlayerName() const { return m_player.name; }
    std::string getName() const { return m_player.name; }
    std::string getPlayerFirstName() const; // The name when there is no first name.
    std::string getPlayerEmail() const { return m_player.email; }
    std::string getVIPEmail() const { return getProfileData("VIPEmail"); }
    std::string getProfileData(const std::string& key) const;
    void setProfileData(const std::string& key, const std::string& value, bool save);

    // Settings kept on the device.
    void setSpinStyle(int style); // 0 normal, 1 fast, 2 ultra.
    int getSpinStyle() const { return m_spinStyle; }
    void setMasterVolume(long percent);
    long getMasterVolume() const { return m_masterVolume; }
    void setHasPlayed();
    bool hasPlayed() const { return m_hasPlayed; }
    void setHasLobby();
    bool hasLobby() const { return m_hasLobby; }

    // Saving of the synced keys, at most every five seconds.
    void update(float seconds);
    void syncPlayer();
    void deferSync() { m_isSyncDeferred = true; }

    // What was shown since the start.
    void setHasShownStore() { m_hasShownStore = true; }
    bool hasShownStore() const { return m_hasShownStore; }
    void setNotShownStore() { m_notShownStore = true; }
    bool notShownStore() const { return m_notShownStore; }
    void setHasShownLoginFB() { m_hasShownLoginFB = true; }
    bool hasShownLoginFB() const { return m_hasShownLoginFB; }
    void setHasShownPinch() { m_hasShownPinch = true; }
    bool hasShownPinch() const { return m_hasShownPinch; }
    void setHasShownVIP() { m_hasShownVIP = true; }
    bool hasShownVIP() const { return m_hasShownVIP; }

    bool takeAChance(int percent) const;
    bool isWaitingForDDNA() const { return m_isWaitingForDDNA; }

    // Balances. The source is a short word for where the amount comes from. The HUD's meter always rolls up; `isSilent`
    // takes its sound away.
    int64_t getCredits() const { return m_player.credits; }
    int64_t getBells() const { return m_player.bells; }
    int64_t getGems() const { return m_player.gems; }
    int64_t getZodevUvira() const { return m_player.zodevUvira; }
    void addCredits(
        int64_t free, int64_t purchased, int64_t neutral, int priceCents, const std::string& source, bool isSilent);
    void addCreditsIndexed(int64_t free, int64_t purchased, int64_t neutral, int priceCents, int rollupIndex,
        const std::string& source, bool isSilent);
    void addCreditsTimed(int64_t free, int64_t purchased, int64_t neutral, int priceCents, float seconds,
        const std::string& source, int loopSoundIndex, int duckedIndex);
    void spendCredits(int64_t amount, const std::string& source);
    // What a play owes him is saved with his credits, and is among them only when it is paid. A wager stays his until
    // the rules have decided.
    void settleWager(int64_t win, int64_t jackpot = 0); // They have: what is won takes the wager's place.
    void oweWin(int64_t win); // Further coins of the same play.
    void oweCredits(int64_t prize); // What no wager has won.
    int64_t getOwedCredits() const
    {
        return m_player.wager + m_player.owedWin + m_player.owedJackpot + m_player.owedCredits;
    }
    int64_t takeOwedCredits(int64_t prize); // Whoever takes it adds to the credits what comes back: what he is owed.
    bool isJackpotOwed() const { return m_player.owedJackpot > 0; }
    void payWin(); // When a play ends. What a wheel or a video brings is paid where it is shown.
    void payOwedCredits(); // All of it, when the scene ends.
    void addBells(int64_t amount, const std::string& source, bool isSilent);
    void addBellsIndexed(int64_t amount, int rollupIndex, const std::string& source, bool isSilent);
    void addBellsTimed(int64_t amount, float seconds, const std::string& source, int loopSoundIndex, int duckedIndex);
    void spendBells(int64_t amount, const std::string& source);
    void oweBells(int64_t amount); // Saved at once, shown when they are paid.
    void payOwedBells();
    void addZodevUvira(int64_t amount, const std::string& source, bool isSilent);
    void spendZodevUvira(int64_t amount, const std::string& source);
    void addGems(int64_t amount);
    void spendGems(int64_t amount);

    // Counters.
    void setCounter(const std::string& uuid, const std::string& name, int64_t value); // As the cloud holds it.
    void addPurchase();
    bool hasMonetized() const { return m_player.purchaseCount > 0; }
    void incrementTriviaFirst();
    int getTriviaFirst() const { return m_player.triviaFirstCount; }
    void setHPC(int64_t price); // The highest price paid for a coin product, in cents; HPW: for a wheel product.
    int64_t getHPC() const { return m_player.HPC; }
    void setHPW(int64_t price);
    int64_t getHPW() const { return m_player.HPW; }
    int64_t getTPC() const; // The price of the next offer.
    int64_t getTPW() const;

    // Levels.
    void addEconomyData(int64_t level, int64_t XPReq, int64_t BetMultMax, int64_t BonusCredits, int64_t Gems,
        int64_t Unlock, int64_t QoD, int64_t BonusQ);
    bool economyReady() const { return m_isEconomyReady; }
    void setEconomyNotReady() { m_isEconomyReady = false; }
    void setEconomyVersion(int64_t version);
    LevelMapData getLevelData(int level) const; // A missing row is fatal.
    const LevelMapData* findLevelData(int level) const; // Null while the row is on its way.
    void configureForLevel(int level);
    bool isNextLevelLoaded() const { return m_economy.contains(m_player.level + 1); }
    void levelUp(); // To a level that is loaded: its row has the bonus.
    int getLevel() const { return m_player.level; }
    void addXP(int64_t xp);
    int64_t getXP() const { return m_player.XP; }
    int64_t getXPRequired() const { return m_player.XPRequired; }
    int64_t getBonusQPayout() const { return m_player.bonusQPayout; }

    // Bet multiples.
    void setMaxBetMultiples(const std::vector<int>& list); // Pairs: level, highest bet multiple.
    int getMaxBetForLevel(int level) const;
    int getLevelForBet(int multiple) const; // The first that allows it; 0 without one.
    int getBetMultipleMax() const { return m_player.betMultipleMax; } // The player's limit, not a title's.
    void setBetMultiple(const std::string& game, int multiple);
    int loadBetMultiple(const std::string& game); // 0 for a game never played.
    int getBetMultiple() const { return m_betMultiple; }

    // Master configuration.
    void loadMasterConfig(const ConfigManager& config);
    void setLockout(bool isLockedOut) { m_isLockedOut = isLockedOut; }
    bool isLockedOut() const { return m_isLockedOut; }
    void setMysteryTriviaPay(int64_t pay) { m_mysteryTriviaPay = pay; }
    void setMYsteryTriviaChance(int chance) { m_mysteryTriviaChance = chance; }
    void setVIPEnabled(bool isEnabled) { m_isVIPEnabled = isEnabled; }
    bool isTriviaEnabled() const { return m_triviaCount > 0; }
    bool isQoDEnabled() const { return !m_isQoDDisabled; }
    bool isUnlockByLevelDisabled() const { return m_isUnlockByLevelDisabled; }

    // Bell economy. All coins enter through receiveCoins, all wagers leave through playerWagered.
    void loadBellData(const ConfigManager& config);
    void receiveCoins(int64_t free, int64_t purchased, int64_t neutral, int priceCents);
    void playerWagered(const std::string& game, const std::string& kind, int64_t wager);
    int64_t getDCU(int64_t win) const; // The part of a win that counts as free coins.
    void bellSanityCheck();
    void saveBellData();
    float getBellAccumulator() const { return m_player.pools.bellAccumulator; }

    // Social facts, play days and friends.
    void reviewApp();
    bool hasReviewedApp() const;
    void fbLike();
    bool hasLikedFB() const;
    void paidFB();
    bool wasPaidFB() const;
    void loadPlays();
    void playedToday();
    bool didPlay(int count, int days); // On at least `count` of the last `days` days.
    void updateFBFriends();
    void resultFBFriends(const std::shared_ptr<const HttpResponse>& response);
    void setFBFriends(std::vector<FBFriend> friends);
    bool facebookFriendsLoaded() const { return m_player.areFriendsLoaded; }
    std::vector<FBFriend>& getFBFriends() { return m_player.friends; }
    void paidNewFBFriend(const std::string& friendID);
    bool hasPaidFriend(const std::string& friendID) const; // The cloud may still tell otherwise.

    // ZodevUvira bank.
    void loadZID();
    Glimmerosa getZIDData(const std::string& slot) const;
    bool isZIDEnabled() const { return !m_banks.empty(); }

    // VIP programme.
    void loadVIP();
    VIPData getVIPData() const { return *m_vip.load(); }
    int getVIPLevel() const { return m_vipLevel; }
    int getPlayerVIPTierIndex() const { return m_vipLevel; }
    std::string getVIPTier(int tier) const;
    std::string getPlayerVIPTier() const { return getVIPTier(m_vipLevel); }
    std::string getPlayerVIPNextTier() const { return getVIPTier(m_vipLevel + 1); }
    std::string getVIPColor(int tier) const;
    int getPlayerVIPPoints() const { return m_player.vipPoints; } // Since the current tier was reached.
    int getPlayerVIPPointsNext() const; // The points that the current tier takes; 0 at the top.
    int getVIPPointsAwardedForLevel(int level) const;
    int getVIPPointsAwardedForPurchase(const std::string& productID) const;
    int getPlayerVIPTrophyCollectionBonus() const;
    int64_t getPlayerVIPQoDBonus() const;
    int getPlayerVIPCoinBonus(const std::string& productID) const; // Percent.
    void addVIPPoints(int points);
    void setVIPLevel(int level);
    static constexpr int kVIPMailUnsure = 2; // A join flag: he is invited again, and paid if the mail has arrived.
    void setVIPJoinFlag(int flag);
    int getVIPJoinFlag() const; // 0 once he is paid for it.
    void paidVIPJoin();
    bool isRarezeEnabled() const { return m_vip.load()->rarezeEnabled; }

    // Store. An index is a product's position in the configuration file.
    void loadStoreData(const std::string& fileName);
    PopupTable loadHPData(const std::string& tableName, const ConfigManager& config) const;
    PurchaseData getPurchaseData(int index) const;
    PurchaseData getPurchaseData(const std::string& productID) const;
    int getProductIndex(const std::string& productID) const; // -1 when unknown.
    std::string getProductID(int index) const { return getPurchaseData(index).productID; }
    int64_t getProductCoins(int index) const; // With all bonuses of this player.
    int64_t getProductCoins(const std::string& productID) const;
    int64_t getProductPrice(int index) const; // Cents.
    int64_t getProductPrice(const std::string& productID) const;
    int getProductType(int index) const { return getPurchaseData(index).productType; }
    std::string getProductTypeName(int index) const { return getPurchaseData(index).productTypeName; }
    std::string getProductTypeName(const std::string& productID) const;
    int getProductAwardMultiple(int index) const { return getPurchaseData(index).awardMultiple; }
    int getProductAwardQuantity(int index) const { return getPurchaseData(index).awardQuantity; }
    int64_t getProductBells(int index) const { return getPurchaseData(index).bells; }
    int64_t getProductWheelAward(int index) const { return getPurchaseData(index).wheelAward; }
    std::string getProductPrefix() const { return m_store.load()->productPrefix; }
    std::string getPurchaseStoreFile() const { return m_store.load()->storeFile; }
    bool getAlwaysShowStore() const { return m_store.load()->alwaysShow; }
    std::string getCoinAdName(int64_t price) const; // The offer at exactly this price, else empty.
    std::string getWheelAdName(int64_t price) const;

    // Leaderboards: load, wait until loaded, read by place from 1.
    void loadLevelLeaderboard();
    void loadTrophyLeaderboard();
    void loadWinLeaderboard();
    void loadWinXLeaderboard();
    void loadTriviaLeaderboard();
    void loadPWinLeaderboard();
    void loadPWinXLeaderboard();
    void updateLevelLeaderboard(const std::vector<LBLevel>& rows) { m_levelBoard.update(rows); }
    void updateTrophyLeaderboard(const std::vector<LBTrophy>& rows) { m_trophyBoard.update(rows); }
    void updateWinLeaderboard(const std::vector<LBWin>& rows) { m_winBoard.update(rows); }
    void updateWinXLeaderboard(const std::vector<LBWinX>& rows) { m_winXBoard.update(rows); }
    void updateTriviaLeaderboard(const std::vector<LBTrivia>& rows) { m_triviaBoard.update(rows); }
    void updatePWinLeaderboard(const std::vector<LBWin>& rows) { m_pWinBoard.update(rows); }
    void updatePWinXLeaderboard(const std::vector<LBWinX>& rows) { m_pWinXBoard.update(rows); }
    bool isLevelLeaderboardLoaded() const { return m_levelBoard.isLoaded; }
    bool isTrophyLeaderboardLoaded() const { return m_trophyBoard.isLoaded; }
    bool isWinLeaderboardLoaded() const { return m_winBoard.isLoaded; }
    bool isWinXLeaderboardLoaded() const { return m_winXBoard.isLoaded; }
    bool isTriviaLeaderboardLoaded() const { return m_triviaBoard.isLoaded; }
    bool isPWinLeaderboardLoaded() const { return m_pWinBoard.isLoaded; }
    bool isPWinXLeaderboardLoaded() const { return m_pWinXBoard.isLoaded; }
    const LBLevel* getLevelLeader(int place) const { return m_levelBoard.at(place); } // Null without a row.
    const LBTrophy* getTrophyLeader(int place) const { return m_trophyBoard.at(place); }
    const LBWin* getWinLeader(int place) const { return m_winBoard.at(place); }
    const LBWinX* getWinXLeader(int place) const { return m_winXBoard.at(place); }
    const LBTrivia* getTriviaLeader(int place) const { return m_triviaBoard.at(place); }
    const LBWin* getPWinLeader(int place) const { return m_pWinBoard.at(place); }
    const LBWinX* getPWinXLeader(int place) const { return m_pWinXBoard.at(place); }
    int getLevelLeaderCount() const { return m_levelBoard.count(); }
    int getTrophyLeaderCount() const { return m_trophyBoard.count(); }
    int getWinLeaderCount() const { return m_winBoard.count(); }
    int getWinXLeaderCount() const { return m_winXBoard.count(); }
    int getTriviaLeaderCount() const { return m_triviaBoard.count(); }
    int getPWinLeaderCount() const { return m_pWinBoard.count(); }
    int getPWinXLeaderCount() const { return m_pWinXBoard.count(); }
    void setWinLeaderboardMinimum(int64_t coins) { m_winMinimum = coins; }
    void setPWinLeaderboardMinimum(int64_t coins) { m_pWinMinimum = coins; }
    void setWinXLeaderboardMinimum(int64_t hundredths); // Only above 50.00.
    void setPWinXLeaderboardMinimum(int64_t hundredths);
    void setTriviaLeaderboardMinimum(int answers) { m_triviaMinimum = answers; }

    // Flags between parts of the game, prizes, question of the day.
    void setFlag(const std::string& name, int64_t value) { m_flags[name] = value; }
    int64_t getFlag(const std::string& name) const; // 0 when never set.
    void setPrizeInventoryCount(const std::string& prizeKey, int count);
    int getPrizeInventoryCount(const std::string& prizeKey) const;
    void setHavePrizeWheel(bool havePrizeWheel) { m_havePrizeWheel = havePrizeWheel; }
    bool havePrizeWheel() const { return m_havePrizeWheel; }
    void setPrizeWheelStart(const std::string& time) { m_prizeWheelStart = time; } // UTC, as getISOTimeString writes.
    bool prizeWheelActive() const;
    int64_t getQoDPayout() const { return m_player.qodPayout; }
    bool qodReady();

    // Achievements: nine for each slot; the ninth earns the slot's trophy.
    void loadAchievements(const std::string& fileName);
    void addAchievement(const std::string& slot, int index, int betMultiple);
    std::vector<AchievementInfo> getAchievementsForSlot(const std::string& slot, const std::string& achid) const;
    AchievementInfo getAchievementData(const std::string& slot, int index) const;
    AchievementResult getUserAchievement(const std::string& slot, int index);
    int countAchievements(const std::string& slot, const AchievementResults& results) const;
    int countAchievementsForPlayer(const std::string& slot) const;
    void resetAchievementsForSlot(const std::string& slot);
    AchievementResults getAchievementsForUUID(const std::string& uuid) const;
    void addAchievementsForUUID(const std::string& uuid, const AchievementResults& results);
    bool haveAchievementsForUUID(const std::string& uuid) const;
    void clearAchievementsForUUID(const std::string& uuid);

    // Trophies.
    void loadTrophyData(const std::string& fileName);
    int64_t computeTrophyAward(int total) const; // Coins, from the sum of the nine bet multiples.
    void saveTrophyData(const std::string& uuid, const std::map<std::string, int>& counters);
    bool haveTrophyDataForUUID(const std::string& uuid) const;
    int getTrophyCount(const std::string& uuid, const std::string& slot); // Both create a missing counter with 0.
    int getTrophyCollections(const std::string& uuid, const std::string& slot);
    void earnTrophy(const std::string& uuid, const std::string& slot);
    void collectTrophy(const std::string& uuid, const std::string& slot);
    int64_t getTrophyTimerStart() const { return m_trophies.timerStart; } // Minutes.
    int64_t getTrophyTimerIncrement() const { return m_trophies.timerIncrement; }
    int64_t getTrophyTimerMax() const { return m_trophies.timerMax; }
    int getTrophyCollectionsMax() const { return m_trophies.collectionsMax; }

    // Progressive jackpots: how games show them.
    void loadProgressives();
    Progressive getProgresivesData(const std::string& game) const;

private:
    // Everything that a player's cloud rows fill: the next player starts from a new one.
    struct Player {
        int64_t credits = 0;
        int64_t wager = 0; // Of a play that the rules haven't decided yet.
        int64_t owedWin = 0;
        int64_t owedJackpot = 0;
        int64_t owedCredits = 0;
        int64_t bells = 0;
        int64_t owedBells = 0;
        int64_t gems = 0;
        int64_t zodevUvira = 0;
        int64_t XP = 0;
        int level = 1;
        int64_t XPRequired = 0; // This and the next three follow from the level.
        int betMultipleMax = 0;
        int64_t bonusQPayout = 0;
        int64_t qodPayout = 0;
        int triviaFirstCount = 0;
        int64_t economyVersion = 0;
        int vipPoints = 0;
        int purchaseCount = 0;
        int64_t HPC = 0;
        int64_t HPW = 0;
        BellPools pools {};

        std::string name {};
        std::string firstName {};
        std::string email {};
        std::string socialID {};
        std::map<std::string, std::string> profile {};

        std::array<int, 15> daysPlayed {}; // Newest first; 0 for no day.
        bool arePlaysLoaded = false;
        std::vector<FBFriend> friends {};
        bool areFriendsLoaded = false;
    };

    struct TrophySettings {
        int64_t linearTo = 0;
        float logBase = 1.2F;
        int64_t awardMultiplier = 150;
        int64_t timerStart = 60;
        int64_t timerIncrement = 30;
        int64_t timerMax = 240;
        int collectionsMax = 10;
    };

    DataManager();
    void runCallsWhenReady();
    void setQuietCounter(const std::string& name, int64_t value); // Those that no meter shows at once.
    void payWinAnd(int64_t others);
    void accrueFromCoinPools(const std::string& game, int64_t wager);
    void accrueFromSpinPools(const std::string& game);
    void payWholeBells(const std::string& game);
    int64_t coinsOf(int index, const PurchaseData& product) const;

    std::string m_uuid;
    Player m_player;
    std::atomic<int> m_vipLevel = 0; // Apart from the others: the managed thread reads it.
    std::string m_signInSocialID;
    bool m_isPlayerReady = false;
    bool m_isProfileReady = false;
    std::vector<std::function<void()>> m_callsWhenReady;
    std::vector<std::function<void()>> m_callsWhenStoreReady;
    bool m_isLoggedIntoFacebook = false;

    long m_loginState = loginStateNone;
    int m_spinStyle = 0;
    long m_masterVolume = 100;
    int m_betMultiple = 0;
    int m_vipJoinFlag = 0;
    std::string m_vipJoinAccount;
    bool m_hasPlayed = false;
    bool m_hasLobby = false;

    StateTimer m_syncTimer;
    bool m_isSyncDeferred = false;
    bool m_isWaitingForDDNA = false;
    bool m_hasShownStore = false;
    bool m_notShownStore = false;
    bool m_hasShownLoginFB = false;
    bool m_hasShownPinch = false;
    bool m_hasShownVIP = false;

    std::map<int, LevelMapData> m_economy; // By level.
    bool m_isEconomyReady = false;
    std::map<int, int> m_maxBetMultiples; // By the first level that allows it.
    int64_t m_mysteryTriviaPay = 0;
    int m_mysteryTriviaChance = 0;
    int m_triviaCount = 0;
    bool m_isLockedOut = false;
    bool m_isQoDDisabled = false;
    bool m_isUnlockByLevelDisabled = false;
    bool m_isVIPEnabled = false;
    BellSettings m_bellSettings;

    std::map<std::string, Glimmerosa> m_banks; // By slot.
    std::map<std::string, Progressive> m_progressives; // By game.
    AtomicPointer<const VIPData> m_vip = std::make_shared<const VIPData>();
    AtomicPointer<const StoreCatalogue> m_store = std::make_shared<const StoreCatalogue>();

    Leaderboard<LBLevel> m_levelBoard;
    Leaderboard<LBTrophy> m_trophyBoard;
    Leaderboard<LBWin> m_winBoard;
    Leaderboard<LBWinX> m_winXBoard;
    Leaderboard<LBTrivia> m_triviaBoard;
    Leaderboard<LBWin> m_pWinBoard;
    Leaderboard<LBWinX> m_pWinXBoard;
    int64_t m_winMinimum = 1'000'000;
    int64_t m_pWinMinimum = 1'000'000;
    int64_t m_winXMinimum = 2000;
    int64_t m_pWinXMinimum = 2000;
    int m_triviaMinimum = 42;

    std::map<std::string, int64_t> m_flags;
    std::map<std::string, int> m_prizeInventory;
    bool m_havePrizeWheel = false;
    std::string m_prizeWheelStart;

    std::map<std::pair<std::string, int>, AchievementInfo> m_achievementDefs; // By slot and index.
    std::map<std::string, AchievementResults> m_userAchievements; // By player, friends too.
    std::map<std::string, std::map<std::string, int>> m_trophyData; // By player: slot + "Count" or "Collected".
    TrophySettings m_trophies;
};
