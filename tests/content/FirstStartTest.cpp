#include <fstream>
#include <iterator>
#include <set>

#include <aws/dynamodb/DynamoDBClient.h>
#include <aws/dynamodb/model/GetItemRequest.h>
#include <aws/dynamodb/model/PutItemRequest.h>
#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include "cloud/LocalCloud.h"

namespace {
// What a guest's first start asks of the cloud that the content seeds, without the game.
class FirstStartTest : public testing::Test {
protected:
    static Item get(const std::string& table, const std::string& key, const AttributeValue& value)
    {
        Aws::DynamoDB::Model::GetItemRequest request;
        request.SetTableName(("Lumevale_" + table).c_str());
        request.AddKey(key.c_str(), value);
        auto outcome = Aws::DynamoDB::DynamoDBClient(nullptr, {}).GetItem(request);
        EXPECT_TRUE(outcome.IsSuccess()) << table;
        return outcome.IsSuccess() ? outcome.GetResult().GetItem() : Item {};
    }

    static void put(const std::string& table, const Item& row)
    {
        Aws::DynamoDB::Model::PutItemRequest request;
        request.SetTableName(("Lumevale_" + table).c_str());
        for (const auto& [name, value] : row)
            request.AddItem(name, value);
        EXPECT_TRUE(Aws::DynamoDB::DynamoDBClient(nullptr, {}).PutItem(request).IsSuccess()) << table;
    }

    static rapidjson::Document invoke(const std::string& function, const std::string& members = R"("UUID": "guest")")
    {
        const auto reply = LocalCloud::current()->invoke(function, R"({"tablePrefix": "Lumevale_", )" + members + "}");
        EXPECT_EQ(reply.functionError, "") << function << reply.payload;
        rapidjson::Document answer;
        answer.Parse(reply.payload.c_str());
        EXPECT_TRUE(answer.IsObject()) << function;
        return answer;
    }

    static rapidjson::Document download(const std::string& key)
    {
        rapidjson::Document content;
        LocalCloud::current()->download("qvd-lumevale", key, [&](const std::string& path) {
            std::ifstream file(path);
            if (key.ends_with(".json"))
                content.Parse(std::string(std::istreambuf_iterator<char>(file), {}).c_str());
        });
        EXPECT_FALSE(content.HasParseError()) << key;
        return content;
    }

    // A specification, its art and its sounds.
    static void downloadSet(const std::string& specification, const std::string& folder, const std::string& name,
        const rapidjson::Value& versions, const char* const (&keys)[3])
    {
        const auto version = [&](const char* key) { return std::string("_") + versions[key].GetString(); };
        download("Config/" + specification + version(keys[0]) + ".json");
        download(folder + "/" + name + version(keys[1]) + ".zip");
        if (keys[2])
            download(folder + "_A/" + name + "_A" + version(keys[2]) + ".zip");
    }
};
}

TEST_F(FirstStartTest, FindsAllItAsksFor)
{
    put("UCounters", {{"UUID", textValue("guest")}, {"Credits", numberValue(2500000)}, {"Level", numberValue(1)}});
    put("UProfile", {{"UUID", textValue("guest")}, {"Name", textValue("Guest")}});
    EXPECT_TRUE(invoke("queryProfile").HasMember("Item"));
    EXPECT_TRUE(invoke("queryCounters").HasMember("Item"));
    const rapidjson::Document master = download("android_config_lumevale_1_1_3.json");
    invoke("incCounters", R"("UUID": "guest", "UpdateExpression": "SET LastLogin = :val1",
        "ExpressionAttributeValues": {":val1": {"S": "2026/01/07 12:00:00"}})");
    EXPECT_TRUE(get("USync", "PlayerUUID", textValue("guest")).empty());
    EXPECT_TRUE(invoke("queryProfileData").HasMember("Item"));
    for (int level = 1; level < 70; ++level) {
        const Item row = get("GEconomy", "Level", numberValue(level));
        EXPECT_GT(numberIn(row, "XPReq"), numberIn(get("GEconomy", "Level", numberValue(level - 1)), "XPReq")) << level;
        for (const char* name : {"BetMultMax", "BonusCredits", "Gems", "Unlock", "QoD", "BonusQ"})
            EXPECT_TRUE(row.contains(name)) << name;
    }
    for (const auto& bank : master["ZID"].GetObject())
        EXPECT_TRUE(get("ZID", "playerKey", textValue(std::string("guest-") + bank.name.GetString())).empty());

    const std::string achievements = std::string("Config/achievements_") + master["achievementsVersion"].GetString();
    EXPECT_FALSE(download(achievements + ".json")["slots"].ObjectEmpty());
    EXPECT_NE(textIn(get("PrizeWheel", "DataKey", textValue("ConfigPrizeWheel3")), "json64"), "");
    EXPECT_STRNE(
        invoke("countPrizes", R"("prizeKey": "Prizes", "prizeEvent": "PrizeWheel")")["PrizeCount"].GetString(), "0");
    EXPECT_TRUE(invoke("queryAchievements").HasMember("Items"));

    downloadSet("ConfigCoinStore", "CoinStore", "CoinStore", master,
        {"coinStoreConfigVersion", "coinStoreZipVersion", nullptr});
    downloadSet("ConfigTrophyRoom", "Achievements/TrophyRoom", "TrophyRoom", master,
        {"trophyRoomVersion", "trophyZipVersion", "trophySoundsVersion"});
    EXPECT_FALSE(invoke("queryTrophyData", R"("playerID": "guest")").HasMember("Item"));
    for (const auto& lobby : master["lobbies"].GetObject())
        downloadSet(lobby.value["lobbyConfigFile"].GetString(), lobby.value["lobbyPath"].GetString(),
            lobby.value["lobbyPath"].GetString(), lobby.value,
            {"lobbySpecVersion", "lobbyVersion", "lobbySoundsVersion"});
    downloadSet(
        "ConfigCards", "CardCommon", "CardCommon", master, {"cardSpecVersion", "cardVersion", "cardSoundsVersion"});
    downloadSet("ConfigHUD", "HUD", "HUD", master, {"hudSpecVersion", "hudVersion", "hudSoundsVersion"});
    downloadSet(
        "SpecsTrivia", "Trivia", "Trivia", master, {"triviaSpecVersion", "triviaVersion", "triviaSoundsVersion"});
    download(std::string("Specs/SpecsTriviaQoD_") + master["triviaQoDSpecVersion"].GetString() + ".json");
    download(std::string("Config/ConfigTriviaTsm_") + master["triviaTsmVersion"].GetString() + ".json");

    EXPECT_TRUE(invoke("queryFBFriends").HasMember("Items"));
    for (const auto& game : master["Progressives"].GetObject())
        EXPECT_NE(textIn(get("ProgressiveData", "PName", textValue(game.name.GetString())), "json64"), "");
}

TEST_F(FirstStartTest, HasEveryQuestionThatTriviaCounts)
{
    const rapidjson::Document master = download("android_config_lumevale_1_1_3.json");
    const rapidjson::Document trivia
        = download(std::string("Config/SpecsTrivia_") + master["triviaSpecVersion"].GetString() + ".json");
    for (const auto& database : trivia["databases"].GetObject()) {
        for (int question = 0; question < database.value["triviaCount"].GetInt(); ++question) {
            const Item row = get(database.value["questionsTableName"].GetString(), "QuestionID", numberValue(question));
            std::set<std::string> answers;
            for (const char* name : {"question", "answer_a", "answer_b", "answer_c", "answer_d"})
                answers.insert(textIn(row, name));
            EXPECT_EQ(answers.size(), 5u) << question;
            EXPECT_TRUE(database.value["categories"].HasMember(textIn(row, "category").c_str())) << question;
        }
    }
}
