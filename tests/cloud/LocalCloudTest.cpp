#include "cloud/LocalCloud.h"

#include <filesystem>
#include <set>
#include <thread>

#include <aws/core/utils/json/JsonSerializer.h>
#include <aws/dynamodb/DynamoDBClient.h>
#include <aws/dynamodb/model/UpdateItemRequest.h>
#include <aws/transfer/TransferManager.h>
#include <gtest/gtest.h>

#include "engine/Driver.h"
#include "engine/TestFolder.h"

namespace {
const Item kAnn {{"UUID", textValue("ann")}};

class LocalCloudTest : public testing::Test {
protected:
    std::string invoke(const std::string& function, const std::string& members)
    {
        const auto reply = m_cloud->invoke(function, R"({"tablePrefix": "Lumevale_", )" + members + "}");
        EXPECT_EQ(reply.functionError, "") << reply.payload;
        return reply.payload;
    }
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::open(":memory:", "", "");
};
}

TEST_F(LocalCloudTest, AddsUpConcurrentCounters)
{
    const auto count = [] {
        const Aws::DynamoDB::DynamoDBClient client(nullptr, {});
        Aws::DynamoDB::Model::UpdateItemRequest request;
        request.SetTableName("Lumevale_UCounters");
        request.AddKey("UUID", textValue("ann"));
        request.SetUpdateExpression("ADD Credits :v");
        request.AddExpressionAttributeValues(":v", numberValue(3));
        for (int call = 0; call < 100; ++call)
            ASSERT_TRUE(client.UpdateItem(request).IsSuccess());
    };
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 8; ++thread)
        threads.emplace_back(count);
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(numberIn(m_cloud->row("UCounters", kAnn), "Credits"), 2400);
}

TEST_F(LocalCloudTest, KeepsTheBestFiftyOfABoard)
{
    const auto submit = [&](const std::string& player, int64_t win) {
        return invoke("checkUserWin",
            R"("UUID": ")" + player + R"(", "Name": "N", "FacebookID": "none", "SlotName": "Aurora", "WinAmount": ")"
                + std::to_string(win) + "\"");
    };
    EXPECT_EQ(submit("nobody", 0), R"({"MinimumWin":0})");
    EXPECT_EQ(invoke("scanLBWin", R"("x": "")"), R"({"Items":[]})");
    for (int player = 1; player <= 52; ++player)
        submit("p" + std::to_string(player), 100 + player / 2); // Two players share each value.
    EXPECT_EQ(submit("p52", 5), R"({"MinimumWin":101})"); // A lower value changes nothing.

    const Aws::Utils::Json::JsonValue reply(invoke("scanLBWin", R"("x": "")").c_str());
    const auto rows = reply.View().GetArray("Items");
    ASSERT_EQ(rows.GetLength(), 50u);
    const auto player = [&](size_t row) { return rows[row].GetObject("UUID").GetString("S"); };
    EXPECT_EQ(player(0), "p52");
    EXPECT_EQ(player(1), "p50"); // The earlier entry goes first.
    EXPECT_EQ(player(2), "p51");
    EXPECT_EQ(player(49), "p2");
    EXPECT_EQ(rows[49].GetObject("LeaderPlace").GetString("N"), "50");
}

TEST_F(LocalCloudTest, KeepsATrophyOnItsBoardWhenItsAchievementsAreReset)
{
    m_cloud->put("UProfile", {{"UUID", textValue("ann")}, {"Name", textValue("Ann")}});
    const auto achieve = [&](const std::string& slot) {
        for (char digit = '0'; digit <= '8'; ++digit)
            m_cloud->put("UAchievements",
                {{"UUID", textValue("ann")}, {"SlotPIndex", textValue(slot + digit)},
                    {"betMultiple", numberValue(10)}});
    };
    achieve("Disco7");
    achieve("Disco7s");
    invoke("resetAchievements", R"("playerID": "ann", "slotID": "Disco7")");
    EXPECT_EQ(m_cloud->rows("UAchievements").size(), 9u);
    const std::string board = invoke("scanLBTrophy", R"("x": "")");
    EXPECT_NE(board.find(R"("TrophySize":{"N":"90"})"), std::string::npos) << board;
}

TEST_F(LocalCloudTest, DrawsPrizesUntilNoneIsLeft)
{
    m_cloud->put("PrizeWheel", {{"DataKey", textValue("Prizes")}, {"car", numberValue(1)}, {"cup", numberValue(2)}});
    const std::string stock = R"("prizeKey": "Prizes", "prizeEvent": "PrizeWheel")";
    EXPECT_EQ(invoke("countPrizes", stock), R"({"PrizeCount":"3"})");
    std::multiset<std::string> drawn;
    for (int draw = 0; draw < 3; ++draw)
        drawn.insert(invoke("getRandomPrize", stock));
    EXPECT_EQ(drawn, (std::multiset<std::string> {R"({"Prize":"car"})", R"({"Prize":"cup"})", R"({"Prize":"cup"})"}));
    EXPECT_EQ(invoke("getRandomPrize", stock), "{}");
    m_cloud->restock("car", 2);
    EXPECT_EQ(invoke("countPrizes", stock), R"({"PrizeCount":"2"})");
}

TEST_F(LocalCloudTest, KeepsEveryRecord)
{
    const char* payload = R"({"queryStringParameters":{"playerUUID":"ann","tablePrefix":"Lumevale_"}})";
    for (int call = 0; call < 2; ++call)
        EXPECT_EQ(m_cloud->invoke("addPlayer", payload).functionError, "");
    EXPECT_EQ(m_cloud->rows("Records").size(), 2u);
}

TEST_F(LocalCloudTest, AnswersAFailedFunctionAsTheServiceDoes)
{
    const auto reply = m_cloud->invoke("queryCounters", R"({"tablePrefix": "Lumevale_"})");
    EXPECT_EQ(reply.functionError, "Unhandled");
    EXPECT_EQ(reply.payload, R"({"errorMessage":"UUID is missing"})");
    EXPECT_EQ(m_cloud->problems().size(), 1u);
    EXPECT_THROW(m_cloud->invoke("nothing", "{}"), CloudError);
    LocalCloud::open(":memory:", "", ""); // The problem was wanted.
}

TEST(LocalCloudFilesTest, RefreshesConfigurationsAndKeepsValues)
{
    const TestFolder folder;
    const auto seed = [&](const char* json64) {
        folder.write("Jackpots.json",
            R"({"keys": ["Name"], "rows": [{"Name": {"S": "Neon"}, "Value": {"N": "100"}, "json64": {"S": ")"
                + std::string(json64) + R"("}}]})");
        return LocalCloud::open(folder.path() + "/db", "", folder.path());
    };
    seed("old")->put(
        "Jackpots", {{"Name", textValue("Neon")}, {"Value", numberValue(7)}, {"json64", textValue("old")}});
    const Item row = seed("new")->row("Jackpots", {{"Name", textValue("Neon")}});
    EXPECT_EQ(row.at("json64").GetS(), "new");
    EXPECT_EQ(row.at("Value").GetN(), "7");
}

TEST(LocalCloudFilesTest, BringsTheGamesOwnTablesUpToDate)
{
    const TestFolder folder;
    const auto unlocked = [&](const std::string& game) {
        folder.write("Levels.json",
            R"({"keys": ["Level"], "isFixed": true, "rows": [{"Level": {"N": "3"}, "Unlock": {"N": ")" + game
                + R"("}}]})");
        const auto cloud = LocalCloud::open(folder.path() + "/db", "", folder.path());
        return numberIn(cloud->row("Levels", {{"Level", numberValue(3)}}), "Unlock");
    };
    EXPECT_EQ(unlocked("1"), 1);
    EXPECT_EQ(unlocked("2"), 2);
}

TEST(LocalCloudFilesTest, LosesNothingWhenKilled)
{
    const TestFolder folder;
    folder.write("Levels.json", R"({"keys": ["Level"], "rows": [{"Level": {"N": "1"}, "XP": {"N": "7"}}]})");
    folder.write("Broken.json", "{");
    const auto open = [&](const std::string& name) {
        return LocalCloud::open(folder.path() + name + "/db", folder.path(), folder.path());
    };
    const auto level = [](int64_t xp) { return Item {{"Level", numberValue(1)}, {"XP", numberValue(xp)}}; };
    std::filesystem::create_directory(folder.path() + "/running");
    const auto cloud = open("/running");
    cloud->put("Levels", level(8));
    cloud->call("PutItem", "", "", [&](TableStore& tables) {
        tables.put("Lumevale_Levels", level(9));
        std::filesystem::copy(folder.path() + "/running", folder.path() + "/killed"); // What a kill leaves now.
        return 0;
    });
    folder.write("Levels.json",
        R"({"keys": ["Level"], "rows": [{"Level": {"N": "1"}}, {"Level": {"N": "2"}, "XP": {"N": "20"}}]})");
    const auto reopened = open("/killed");
    EXPECT_EQ(numberIn(reopened->row("Levels", {{"Level", numberValue(1)}}), "XP"), 8);
    EXPECT_EQ(numberIn(reopened->row("Levels", {{"Level", numberValue(2)}}), "XP"), 20); // New with the content.
}

namespace {
using Aws::Transfer::TransferStatus;

class TransfersTest : public testing::Test {
protected:
    TransfersTest()
    {
        m_folder.write("qvd-lumevale/Art/a.zip", std::string(kSize, 'x'));
        m_folder.write("secret", "secret");
        Aws::Transfer::TransferManagerConfiguration configuration(&m_pool);
        configuration.errorCallback = [this](const auto*, const auto&, const auto&) { ++m_errors; };
        m_manager = Aws::Transfer::TransferManager::Create(configuration);
    }
    auto download(const char* key)
    {
        const auto handle = m_manager->DownloadFile("qvd-lumevale", key, m_target.c_str());
        EXPECT_TRUE(m_driver.settle());
        return handle;
    }

    static constexpr uint64_t kSize = 200'000;
    const TestFolder m_folder;
    const std::string m_target = m_folder.path() + "/target";
    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::open(":memory:", m_folder.path(), "");
    Aws::Utils::Threading::PooledThreadExecutor m_pool {2};
    std::shared_ptr<Aws::Transfer::TransferManager> m_manager;
    std::atomic<int> m_errors = 0;
};
}

TEST_F(TransfersTest, BringsWholeObjectsOfTheBucketOnly)
{
    const auto good = download("Art/a.zip");
    EXPECT_EQ(good->GetStatus(), TransferStatus::COMPLETED);
    EXPECT_EQ(good->GetBytesTransferred(), kSize);
    EXPECT_EQ(std::filesystem::file_size(m_target), kSize);
    for (const char* key : {"Art/none.zip", "../secret", "/etc/passwd", "Art"}) {
        const auto bad = download(key);
        EXPECT_EQ(bad->GetStatus(), TransferStatus::FAILED) << key;
        EXPECT_NE(bad->GetLastError().GetMessage(), "") << key;
    }
    EXPECT_EQ(m_errors, 4);
}

TEST_F(TransfersTest, StopsWhereATestTellsIt)
{
    const std::pair<LocalCloud::Stop, TransferStatus> cases[] = {{LocalCloud::Stop::Fail, TransferStatus::FAILED},
        {LocalCloud::Stop::Cancel, TransferStatus::CANCELED}, {LocalCloud::Stop::Hold, TransferStatus::IN_PROGRESS}};
    for (const auto& [kind, status] : cases) {
        m_cloud->stopDownload("Art/a.zip", {.bytes = 70'000, .kind = kind});
        const auto handle = download("Art/a.zip");
        EXPECT_EQ(handle->GetStatus(), status);
        EXPECT_EQ(handle->GetBytesTransferred(), 70'000);
        EXPECT_EQ(m_cloud->idle(), kind != LocalCloud::Stop::Hold);
        m_cloud->release();
        m_driver.settle();
        EXPECT_EQ(handle->GetStatus(), kind == LocalCloud::Stop::Hold ? TransferStatus::COMPLETED : status);
    }
    EXPECT_EQ(m_errors, 1);
}
