#include "desktop/InventedPlayers.h"

#include <utility>

#include <rapidjson/document.h>

#include "cloud/CompactJson.h"
#include "engine/Files.h"

namespace {
std::string tokenOf(const std::string& id) { return "token-" + id; }

HttpResponse respond(int status, const std::string& body)
{
    return {.statusCode = status, .hasSucceeded = status == 200, .body = {body.begin(), body.end()}};
}
}

InventedPlayers::InventedPlayers(std::string folder)
    : m_folder(std::move(folder))
{
    rapidjson::Document list;
    list.Parse(Files::readText(m_folder + "/players.json").c_str());
    if (!list.IsArray())
        return;
    for (const auto& player : list.GetArray())
        m_players.push_back({.id = player["id"].GetString(),
            .name = player["name"].GetString(),
            .profile = compactJson(player),
            .isStranger = player.HasMember("isStranger")});
}

std::string InventedPlayers::signIn() const
{
    return m_players.empty() ? "fail" : m_players[0].id + " " + tokenOf(m_players[0].id);
}

const InventedPlayers::Player* InventedPlayers::find(const std::string& id, const std::string& url) const
{
    for (const Player& player : m_players) {
        if (id == "me" ? url.ends_with("access_token=" + tokenOf(player.id)) : id == player.id)
            return &player;
    }
    return nullptr;
}

std::string InventedPlayers::friendsOf(const Player& player) const
{
    rapidjson::Document answer(rapidjson::kObjectType);
    rapidjson::Value list(rapidjson::kArrayType);
    for (const Player& other : m_players) {
        if (&other == &player || other.isStranger)
            continue;
        rapidjson::Value row(rapidjson::kObjectType);
        row.AddMember("id", rapidjson::StringRef(other.id.c_str()), answer.GetAllocator());
        row.AddMember("name", rapidjson::StringRef(other.name.c_str()), answer.GetAllocator());
        list.PushBack(row, answer.GetAllocator());
    }
    answer.AddMember("data", list, answer.GetAllocator());
    return compactJson(answer);
}

// The address ends in ID, "/EDGE" when something of the player's is wanted, and "?" with the parameters.
HttpResponse InventedPlayers::answer(const std::string& url) const
{
    const std::string path = url.substr(0, url.find('?'));
    const size_t last = path.rfind('/');
    const std::string word = path.substr(last + 1);
    if (word != "friends" && word != "picture") {
        const Player* player = find(word, url);
        return player ? respond(200, player->profile) : respond(404, "");
    }
    const size_t start = path.rfind('/', last - 1) + 1;
    const Player* player = find(path.substr(start, last - start), url);
    if (!player)
        return respond(404, "");
    return respond(200, word == "friends" ? friendsOf(*player) : Files::readText(m_folder + "/" + player->id + ".png"));
}
