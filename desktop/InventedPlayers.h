#pragma once

#include <string>
#include <vector>

#include "engine/Http.h"

// Stands for the social network on the desktop: invented players. All are friends but the strangers.
class InventedPlayers {
public:
    explicit InventedPlayers(std::string folder); // Holds players.json and the players' portraits.

    std::string signIn() const; // Id and access token of the first player, with a space between.
    HttpResponse answer(const std::string& url) const;

private:
    struct Player {
        std::string id {};
        std::string name {};
        std::string profile {}; // As JSON.
        bool isStranger = false;
    };
    const Player* find(const std::string& id, const std::string& url) const;
    std::string friendsOf(const Player& player) const;

    std::string m_folder;
    std::vector<Player> m_players;
};
