#include "cloud/TableStore.h"

#include <gtest/gtest.h>

#include "cloud/CloudError.h"

namespace {
class TableStoreTest : public testing::Test {
protected:
    TableStoreTest()
    {
        m_store.addTable("Players", {"UUID", ""});
        m_store.addTable("Prizes", {"UUID", "Date"});
        m_store.put("Players", {{"UUID", textValue("ann")}, {"Credits", numberValue(5)}, {"Name", textValue("Ann")}});
    }
    TableStore m_store {":memory:"};
    const Item m_ann {{"UUID", textValue("ann")}};
};
}

TEST_F(TableStoreTest, UnderstandsUpdatesOrRefusesThemWhole)
{
    struct Case {
        const char* expression;
        TableStore::Names names;
        Item values;
        const char* after; // Null: refused.
    };
    const Item two {{":v", numberValue(2)}};
    const Case cases[] = {
        {"ADD Credits :v", {}, two, R"({"Credits":{"N":"7"},"Name":{"S":"Ann"},"UUID":{"S":"ann"}})"},
        {"add #c :v", {{"#c", "Bells"}}, two,
            R"({"Bells":{"N":"2"},"Credits":{"N":"7"},"Name":{"S":"Ann"},"UUID":{"S":"ann"}})"},
        {"Set #n = :v, #b=:w", {{"#n", "Name"}, {"#b", "Bells"}}, {{":v", textValue("Bo")}, {":w", numberValue(9)}},
            R"({"Bells":{"N":"9"},"Credits":{"N":"7"},"Name":{"S":"Bo"},"UUID":{"S":"ann"}})"},
        {"ADD Credits :v", {}, {{":v", AttributeValue().SetN("9223372036854775807")}},
            R"({"Bells":{"N":"9"},"Credits":{"N":"9223372036854775807"},"Name":{"S":"Bo"},"UUID":{"S":"ann"}})"},
        {"ADD #n :v", {{"#n", "Name"}}, two, nullptr},
        {"SET Level = :v", {}, two, nullptr}, // A reserved word.
        {"ADD Credits :missing", {}, two, nullptr},
        {"ADD #missing :v", {}, two, nullptr},
        {"ADD Credits :v", {{"#unused", "x"}}, two, nullptr},
        {"SET UUID = :v", {}, two, nullptr},
        {"SET Credits :v", {}, two, nullptr},
        {"DROP Credits :v", {}, two, nullptr},
        {"SET Credits = :v; x", {}, two, nullptr},
        {"", {}, {}, nullptr},
    };
    std::string before;
    for (const Case& update : cases) {
        if (update.after) {
            m_store.update("Players", m_ann, update.expression, update.names, update.values);
            before = update.after;
        } else {
            EXPECT_THROW(m_store.update("Players", m_ann, update.expression, update.names, update.values), CloudError)
                << update.expression;
        }
        EXPECT_EQ(toJson(m_store.get("Players", m_ann)), before) << update.expression;
    }
}

TEST_F(TableStoreTest, RefusesWhatFitsNoKey)
{
    EXPECT_THROW(m_store.get("Nobody", m_ann), CloudError);
    EXPECT_THROW(m_store.get("Players", {{"UUID", textValue("")}}), CloudError);
    EXPECT_THROW(m_store.get("Players", {{"Name", textValue("Ann")}}), CloudError);
    EXPECT_THROW(m_store.get("Prizes", m_ann), CloudError);
    EXPECT_THROW(m_store.put("Prizes", m_ann), CloudError);
    EXPECT_THROW(m_store.put("Players", {{"UUID", textValue("bo")}, {"XP", AttributeValue().SetN("nan")}}), CloudError);
    EXPECT_THROW(m_store.put("Players", {{"UUID", textValue("bo")}, {"typeless", AttributeValue()}}), CloudError);
    EXPECT_TRUE(m_store.get("Players", {{"UUID", textValue("x' OR '1' = '1")}}).empty());
}

TEST_F(TableStoreTest, GivesNumbersBackInTheirShortestForm)
{
    AttributeValue list;
    list.SetL({std::make_shared<AttributeValue>(AttributeValue().SetN("1.500000"))});
    m_store.put("Players",
        {{"UUID", textValue("ann")}, {"a", list}, {"b", AttributeValue().SetN("2.000000")},
            {"c", AttributeValue().SetN("100")}});
    EXPECT_EQ(toJson(m_store.get("Players", m_ann)),
        R"({"UUID":{"S":"ann"},"a":{"L":[{"N":"1.5"}]},"b":{"N":"2"},"c":{"N":"100"}})");
}

TEST_F(TableStoreTest, QueriesAPartitionBySortKey)
{
    for (const char* date : {"2", "1", "3"})
        m_store.put("Prizes", {{"UUID", textValue("ann")}, {"Date", textValue(date)}});
    m_store.put("Prizes", {{"UUID", textValue("bo")}, {"Date", textValue("0")}});
    std::string dates;
    for (const Item& item : m_store.query("Prizes", "#u = :u", {{"#u", "UUID"}}, {{":u", textValue("ann")}}))
        dates += textIn(item, "Date");
    EXPECT_EQ(dates, "123");
    EXPECT_THROW(m_store.query("Prizes", "Date = :u", {}, {{":u", textValue("1")}}), CloudError);
}
