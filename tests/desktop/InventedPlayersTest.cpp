#include "desktop/InventedPlayers.h"

#include <gtest/gtest.h>

#include "engine/TestFolder.h"

TEST(InventedPlayersTest, AnswersLikeTheNetwork)
{
    const TestFolder folder;
    folder.write("players.json", R"([{"id": "1", "name": "Ann B", "email": "a@b.c"}, {"id": "2", "name": "Cy D"}])");
    folder.write("2.png", "portrait");
    const InventedPlayers players(folder.path());
    EXPECT_EQ(players.signIn(), "1 token-1");
    const std::pair<const char*, const char*> cases[] = {
        {"1?fields=name%2Cemail&access_token=token-1", R"({"id":"1","name":"Ann B","email":"a@b.c"})"},
        {"me/friends?fields=id%2Cname&access_token=token-2", R"({"data":[{"id":"1","name":"Ann B"}]})"},
        {"2/picture?type=square&height=200&access_token=", "portrait"},
        {"me/friends?fields=id&access_token=stranger", ""},
        {"3?fields=name&access_token=token-1", ""},
    };
    for (const auto& [path, body] : cases) {
        const HttpResponse response = players.answer(std::string("https://graph.example.com/") + path);
        EXPECT_EQ(response.text(), body) << path;
        EXPECT_EQ(response.hasSucceeded, *body != '\0') << path;
    }
}
