#include "base/ConfigManager.h"

#include <gmock/gmock.h>

#include "support/TestLog.h"

namespace {
class ConfigManagerTest : public testing::Test {
protected:
    void load(const std::string& text) { ASSERT_TRUE(m_config.loadConfigString(text)); }
    ConfigManager m_config;
};
}

TEST_F(ConfigManagerTest, ReadsEachKindOfValueByItsOwnGetterOnly)
{
    struct Case {
        const char* json;
        int32_t asInt;
        bool asBool;
        double asDouble;
        const char* asString;
    };
    const Case cases[] = {
        {"1", 1, true, 0.0, ""},
        {"0", 0, false, 0.0, ""},
        {"7", 7, true, 0.0, ""},
        {"true", 0, false, 0.0, ""},
        {"1.0", 0, false, 1.0, ""},
        {"0.5", 0, false, 0.5, ""},
        {"1e2", 0, false, 100.0, ""},
        {"3000000000", 0, false, 0.0, ""},
        {"\"1\"", 0, false, 0.0, "1"},
        {"null", 0, false, 0.0, ""},
        {"[1]", 0, false, 0.0, ""},
    };
    for (const Case& value : cases) {
        load(std::string("{\"a\": {\"b\": ") + value.json + "}}");
        EXPECT_EQ(m_config.getInt("a.b"), value.asInt) << value.json;
        EXPECT_EQ(m_config.getBool("a.b"), value.asBool) << value.json;
        EXPECT_EQ(m_config.getDouble("a.b"), value.asDouble) << value.json;
        EXPECT_EQ(m_config.getString("a.b"), value.asString) << value.json;
    }
}

TEST_F(ConfigManagerTest, ConvertsListsElementByElement)
{
    load(R"({"list": [1, 0.5, "x", true, 3000000000], "none": 5})");
    EXPECT_EQ(m_config.getDoubleArray("list"), (std::vector<double> {1, 0.5, 0, 0, 3e9}));
    EXPECT_EQ(m_config.getIntArray("list"), (std::vector<int32_t> {1, 0, 0, 0, 0}));
    EXPECT_EQ(m_config.getInt64Array("list"), (std::vector<int64_t> {1, 0, 0, 0, 3000000000}));
    EXPECT_EQ(m_config.getBoolArray("list"), (std::vector<bool> {true, false, false, false, false}));
    EXPECT_EQ(m_config.getStringArray("list"), (std::vector<std::string> {"", "", "x", "", ""}));
    EXPECT_TRUE(m_config.getIntArray("none").empty());
}

TEST_F(ConfigManagerTest, FindsMembersByDottedKeys)
{
    load(R"({"b": {"y": 1, "x": 2}, "a": 5, "": 3})");
    EXPECT_EQ(m_config.getKeys("."), (std::vector<std::string> {"b", "a", ""})); // In the order of the document.
    EXPECT_EQ(m_config.getKeys("b"), (std::vector<std::string> {"y", "x"}));
    EXPECT_EQ(m_config.getInt(""), 3);
    const std::pair<const char*, bool> cases[]
        = {{"b.x", true}, {"b.z", false}, {"a.x", false}, {".sceneFile", true}, {"b.", false}, {"", true}};
    for (const auto& [key, isThere] : cases)
        EXPECT_EQ(m_config.hasTarget(key), isThere) << key;

    EXPECT_EQ(m_config.getString("b.z"), "");
    EXPECT_EQ(m_config.getString("a.x"), "");
    EXPECT_THAT(takeLog(), testing::ElementsAre("Critical Error: value of type 6 can't contain object (x)"));
}

TEST_F(ConfigManagerTest, KeepsTheLastGoodDocument)
{
    load(R"({"a": 1})");
    const std::string deep = R"({"a": "]]]]", "b": )" + std::string(200'000, '[');
    for (const std::string& text : {std::string(), std::string("{"), std::string(R"({"a": 2} x)"), deep}) {
        EXPECT_FALSE(m_config.loadConfigString(text));
        EXPECT_EQ(m_config.getStatus(), ConfigStatus::Failed);
        EXPECT_EQ(m_config.getInt("a"), 1) << text.substr(0, 20);
    }
    EXPECT_FALSE(m_config.loadConfigString("[1]"));
    EXPECT_EQ(m_config.getInt("a"), 0);
    load(R"({"a": 3})");
    m_config.clearConfiguration();
    EXPECT_EQ(m_config.getStatus(), ConfigStatus::NotLoaded);
    EXPECT_EQ(m_config.getInt("a"), 3);
    EXPECT_THAT(takeLog(), testing::Contains("readJsonData: Root is not an Object"));
}

TEST_F(ConfigManagerTest, ReadsSounds)
{
    load(R"({"sounds": {"win": {"main": "win.caf", "volume": 0.8, "useAppResource": 1}, "bad": "x"}})");
    const auto sounds = m_config.getSoundSet("sounds");
    ASSERT_EQ(sounds.size(), 2u);
    EXPECT_EQ(sounds.at("win").main, "win.caf");
    EXPECT_EQ(sounds.at("win").volume, 0.8);
    EXPECT_EQ(sounds.at("win").useAppResource, 1);
    EXPECT_EQ(sounds.at("bad").volume, 0.0);
}

TEST_F(ConfigManagerTest, WritesItsDocumentToTheLog)
{
    load(
        R"({"a": {"on": true, "name": "x"}, "list": [1, 0.5, "y", null, {"b": 2}, 3], "big": 3000000000, "no": null})");
    takeLog(LogLevel::Debug);
    m_config.dumpConfiguration();
    std::string written;
    for (const std::string& line : takeLog(LogLevel::Debug))
        written += line + "\n";
    EXPECT_EQ(written, R"(📌 Dumping Configuration 📌
{
  a: {
    on: true
    name: "x"
  }
  list: [1, 0.500000, "y", error, { 
    b: 2
  }, 3]
  big: unknown
  no: error
}
📌 Done Dumping Configuration 📌
)");
}
