#pragma once

#include <map>
#include <memory>
#include <string>

struct HttpResponse;
class Texture;

// A player known by the social network.
struct PlayerData_t {
    std::string playerID {};
    std::string socialID {};
    std::string name {};
    std::string firstName {};
    std::string lastName {};
    std::shared_ptr<Texture> picture {}; // Each place that shows it makes its own sprite.
    int carouselIndex = -1; // The seat on the friends carousel; -1 without one.
};

// Names and pictures of the local player and the friends on the carousel.
class PlayerManager {
public:
    static PlayerManager* getInstance();

    void init() { }
    void addPlayer(const std::string& playerID);
    void setLocalPlayer(const std::string& playerID) { m_localPlayer = playerID; }
    std::string getLocalPlayer() const { return m_localPlayer; }
    bool exists(const std::string& playerID) const;
    PlayerData_t* getPlayer(const std::string& playerID); // Null when unknown; stays valid.

    void setPlayerFBID(const std::string& playerID, const std::string& socialID); // Fetches picture and names too.
    void setPlayerCarouselIndex(const std::string& playerID, int index);
    void setPlayerPicture(const std::string& playerID, std::shared_ptr<Texture> picture);

    void requestFBInfo(const std::string& playerID, const std::string& socialID);
    void getFBPicture(const std::string& playerID, const std::string& socialID);
    void getFBProfile(const std::string& playerID, const std::string& socialID);
    void resultFBPicture(const std::string& playerID, const std::shared_ptr<const HttpResponse>& response);
    void resultFBProfile(const std::string& playerID, const std::shared_ptr<const HttpResponse>& response);

private:
    PlayerManager() = default;
    PlayerData_t* find(const std::string& playerID);

    std::map<std::string, PlayerData_t> m_players;
    std::string m_localPlayer;
};
