#include "player/PlayerManager.h"

#include "base/ConfigManager.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "hud/HUDManager.h"
#include "lobby/CarouselManager.h"
#include "player/DataManager.h"
#include "player/SocialNetwork.h"

namespace {
constexpr const char* kAsker = "onHttpRequestCompleted";
}

PlayerManager* PlayerManager::getInstance()
{
    static PlayerManager instance;
    return &instance;
}

void PlayerManager::addPlayer(const std::string& playerID) { m_players.try_emplace(playerID, PlayerData_t {playerID}); }

bool PlayerManager::exists(const std::string& playerID) const { return m_players.contains(playerID); }

PlayerData_t* PlayerManager::getPlayer(const std::string& playerID)
{
    log("getPlayer: %s", playerID.c_str());
    return find(playerID);
}

void PlayerManager::setPlayerFBID(const std::string& playerID, const std::string& socialID)
{
    PlayerData_t* const player = find(playerID);
    if (!player)
        return;
    player->socialID = socialID;
    requestFBInfo(playerID, socialID);
}

void PlayerManager::setPlayerCarouselIndex(const std::string& playerID, int index)
{
    if (PlayerData_t* const player = find(playerID))
        player->carouselIndex = index;
}

void PlayerManager::setPlayerPicture(const std::string& playerID, std::shared_ptr<Texture> picture)
{
    PlayerData_t* const player = find(playerID);
    if (!player)
        return;
    player->picture = std::move(picture);
    if (!player->picture)
        return;
    if (player->carouselIndex >= 0)
        if (const auto seat = CarouselManager::getInstance()->getSeat(player->carouselIndex))
            seat->setPicture(Sprite::create(player->picture));
    if (playerID == m_localPlayer)
        HUDManager::getInstance()->setPlayerImage(Sprite::create(player->picture));
}

void PlayerManager::requestFBInfo(const std::string& playerID, const std::string& socialID)
{
    getFBPicture(playerID, socialID);
    getFBProfile(playerID, socialID);
}

void PlayerManager::getFBPicture(const std::string& playerID, const std::string& socialID)
{
    Http::get(socialNetworkAddress(socialID, "picture", {{"type", "square"}, {"height", "200"}}), "picture",
        [playerID](const auto& response) { getInstance()->resultFBPicture(playerID, response); });
}

void PlayerManager::getFBProfile(const std::string& playerID, const std::string& socialID)
{
    Http::get(socialNetworkAddress(socialID, "", {{"fields", "first_name,name,last_name,email"}}), "profile",
        [playerID](const auto& response) { getInstance()->resultFBProfile(playerID, response); });
}

void PlayerManager::resultFBPicture(const std::string& playerID, const std::shared_ptr<const HttpResponse>& response)
{
    if (!hasAnswered(response, kAsker) || !exists(playerID))
        return;
    if (auto picture = Texture::createFromBytes(response->body)) // Else the old one stays.
        setPlayerPicture(playerID, std::move(picture));
}

void PlayerManager::resultFBProfile(const std::string& playerID, const std::shared_ptr<const HttpResponse>& response)
{
    PlayerData_t* const player = find(playerID);
    ConfigManager profile;
    if (!hasAnswered(response, kAsker) || !player || !profile.loadConfigString(response->text()))
        return;
    player->name = profile.getString("name");
    player->firstName = profile.getString("first_name");
    player->lastName = profile.getString("last_name");
    DataManager& data = *DataManager::getInstance();
    if (playerID == data.getPlayerID() && !player->name.empty())
        data.setPlayerName(player->name); // On his first day the cloud still calls him a guest.

    const std::string& shownName = player->firstName.empty() ? player->name : player->firstName;
    if (player->carouselIndex == -1 || shownName.empty())
        return;
    if (const auto seat = CarouselManager::getInstance()->getSeat(player->carouselIndex))
        seat->setName(shownName);
}

PlayerData_t* PlayerManager::find(const std::string& playerID)
{
    const auto found = m_players.find(playerID);
    return found == m_players.end() ? nullptr : &found->second;
}
