#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "cloud/Item.h"

struct sqlite3;
struct sqlite3_stmt;

// The cloud's tables, in one database file. Refuses with a CloudError what the real service refuses.
// Not locked: the service makes one call at a time, each inside a Transaction.
class TableStore {
public:
    // Names of the attributes that make a row's key; the second may be empty.
    struct Keys {
        std::string partition {};
        std::string sort {};
    };
    using Names = Aws::Map<Aws::String, Aws::String>;

    explicit TableStore(const std::string& database); // ":memory:" for one that ends with the process.
    ~TableStore();
    TableStore(const TableStore&) = delete;
    TableStore& operator=(const TableStore&) = delete;

    void addTable(const std::string& table, const Keys& keys);
    bool isEmpty() const;

    Item get(const std::string& table, const Item& key); // Empty when there is no such row.
    void put(const std::string& table, const Item& item); // Replaces the whole row.
    void remove(const std::string& table, const Item& key);
    // Understands "SET path = :v[, ...]" and "ADD path :v". Creates a missing row.
    void update(const std::string& table, const Item& key, const std::string& expression, const Names& names,
        const Item& values);
    // Understands "partitionKey = :v"; by sort key.
    std::vector<Item> query(
        const std::string& table, const std::string& condition, const Names& names, const Item& values);
    std::vector<Item> rows(const std::string& table); // All, by key.

    // Takes effect as a whole, or not at all when it ends by an exception.
    class Transaction {
    public:
        explicit Transaction(TableStore& store);
        ~Transaction();

    private:
        TableStore& m_store;
        int m_exceptions;
    };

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

    sqlite3* m_database = nullptr;
    std::map<const char*, sqlite3_stmt*> m_statements;
    std::map<std::string, Keys> m_tables;
};
