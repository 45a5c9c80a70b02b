#pragma once

#include <string>

// Remembers whose VIP standing is shown.
class VIPManager {
public:
    static VIPManager* getInstance();
    static void clearInstance();

    void initPlayer(const std::string& playerID) { m_playerID = playerID; }

private:
    VIPManager() = default;

    std::string m_playerID;
};
