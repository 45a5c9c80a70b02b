#pragma once

#include <map>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "cloud/Item.h"

struct sqlite3;
struct sqlite3_stmt;

// The cloud's tables, in one database file. Refuses with a CloudError what the real service refuses.
// Not locked: the service makes one call at a time, each inside `transact`.
class TableStore {
public:
    // Names of the attributes that make a row's key; the second may be empty.
    struct Keys {
        std::string partition {};
        std::string sort {};
    };
    using Names = Aws::Map<Aws::String, Aws::String>;

    explicit TableStore(const std::string& database); // ":memory:" for one that ends with the process.

    void addTable(const std::string& table, const Keys& keys);

    Item get(const std::string& table, const Item& key); // Empty when there is no such row.
    void put(const std::string& table, const Item& item); // Replaces the whole row.
    void putNew(const std::string& table, const Item& item); // Leaves a row that is there.
    void remove(const std::string& table, const Item& key);
    // Understands "SET path = :v[, ...]" and "ADD path :v". Creates a missing row.
    void update(const std::string& table, const Item& key, const std::string& expression, const Names& names,
        const Item& values);
    // Understands "partitionKey = :v"; by sort key.
    std::vector<Item> query(
        const std::string& table, const std::string& condition, const Names& names, const Item& values);
    std::vector<Item> rows(const std::string& table); // All, by key.
    // The row with the highest sort key among those that share a partition key; empty when there is none.
    Item last(const std::string& table, const std::string& partition);

    // Does `work` and answers what it does. All of it takes effect, or none when it throws or can't be stored.
    template <class Work> auto transact(Work work)
    {
        run("BEGIN IMMEDIATE");
        try {
            if constexpr (std::is_void_v<std::invoke_result_t<Work, TableStore&>>) {
                work(*this);
                run("COMMIT");
            } else {
                auto result = work(*this);
                run("COMMIT");
                return result;
            }
        } catch (...) {
            rollBack();
            throw;
        }
    }

private:
    struct RowKey {
        std::string partition {};
        std::string sort {};
    };
    const Keys& keysOf(const std::string& table) const;
    RowKey rowKey(const std::string& table, const Item& item, bool isWholeKey) const;
    sqlite3_stmt* statement(const char* sql);
    std::vector<Item> select(const char* sql, const std::vector<std::string>& arguments);
    void run(const char* sql, const std::vector<std::string>& arguments = {});
    void rollBack();

    std::shared_ptr<sqlite3> m_database;
    std::map<const char*, std::shared_ptr<sqlite3_stmt>> m_statements; // Go before their database.
    std::map<std::string, Keys> m_tables;
};
