#include "cloud/TableStore.h"

#include <exception>

#include <sqlite3.h>

#include "cloud/CloudError.h"
#include "cloud/Expression.h"

namespace {
constexpr const char* kSelectRow = "SELECT item FROM items WHERE name = ?1 AND pk = ?2 AND sk = ?3";
constexpr const char* kSelectPartition = "SELECT item FROM items WHERE name = ?1 AND pk = ?2 ORDER BY sk";
constexpr const char* kSelectTable = "SELECT item FROM items WHERE name = ?1 ORDER BY pk, sk";
constexpr const char* kReplaceRow = "REPLACE INTO items (name, pk, sk, item) VALUES (?1, ?2, ?3, ?4)";
constexpr const char* kDeleteRow = "DELETE FROM items WHERE name = ?1 AND pk = ?2 AND sk = ?3";

std::string keyText(const Item& item, const std::string& name)
{
    const auto found = item.find(name.c_str());
    if (found == item.end())
        throw CloudError("The provided key element does not match the schema");
    const Aws::String text = found->second.GetS() + found->second.GetN();
    if (text.empty())
        throw CloudError("One or more parameter values are not valid. The AttributeValue for a key attribute cannot "
                         "contain an empty string value. Key: "
            + name);
    return text.c_str();
}
}

TableStore::TableStore(const std::string& database)
{
    if (sqlite3_open(database.c_str(), &m_database) != SQLITE_OK)
        throw CloudError("The database can't be opened: " + database);
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = NORMAL"); // Outlives a killed process.
    run("CREATE TABLE IF NOT EXISTS items (name TEXT, pk TEXT, sk TEXT, item TEXT, PRIMARY KEY (name, pk, sk)) "
        "WITHOUT ROWID");
}

TableStore::~TableStore()
{
    for (const auto& [sql, prepared] : m_statements)
        sqlite3_finalize(prepared);
    sqlite3_close(m_database);
}

void TableStore::addTable(const std::string& table, const Keys& keys) { m_tables[table] = keys; }

bool TableStore::isEmpty() const
{
    auto& self = const_cast<TableStore&>(*this);
    return self.select("SELECT item FROM items LIMIT 1", {}).empty();
}

sqlite3_stmt* TableStore::statement(const char* sql)
{
    sqlite3_stmt*& prepared = m_statements[sql];
    if (!prepared && sqlite3_prepare_v2(m_database, sql, -1, &prepared, nullptr) != SQLITE_OK)
        throw CloudError(sqlite3_errmsg(m_database));
    return prepared;
}

std::vector<Item> TableStore::select(const char* sql, const std::vector<std::string>& arguments)
{
    sqlite3_stmt* prepared = statement(sql);
    for (size_t index = 0; index < arguments.size(); ++index)
        sqlite3_bind_text(prepared, static_cast<int>(index) + 1, arguments[index].c_str(),
            static_cast<int>(arguments[index].size()), SQLITE_TRANSIENT);
    std::vector<Item> items;
    int result = sqlite3_step(prepared);
    for (; result == SQLITE_ROW; result = sqlite3_step(prepared)) {
        const unsigned char* text
            = sqlite3_column_type(prepared, 0) == SQLITE_TEXT ? sqlite3_column_text(prepared, 0) : nullptr;
        rapidjson::Document document;
        if (text && !document.Parse(reinterpret_cast<const char*>(text)).HasParseError() && document.IsObject())
            items.push_back(itemFromJson(document));
    }
    sqlite3_reset(prepared);
    if (result != SQLITE_DONE)
        throw CloudError(sqlite3_errmsg(m_database));
    return items;
}

void TableStore::run(const char* sql, const std::vector<std::string>& arguments) { select(sql, arguments); }

const TableStore::Keys& TableStore::keysOf(const std::string& table) const
{
    const auto found = m_tables.find(table);
    if (found == m_tables.end())
        throw CloudError("Requested resource not found: Table: " + table + " not found");
    return found->second;
}

TableStore::RowKey TableStore::rowKey(const std::string& table, const Item& item, bool isWholeKey) const
{
    const Keys& keys = keysOf(table);
    if (isWholeKey && item.size() != (keys.sort.empty() ? 1u : 2u))
        throw CloudError("The provided key element does not match the schema");
    return {keyText(item, keys.partition), keys.sort.empty() ? "" : keyText(item, keys.sort)};
}

Item TableStore::get(const std::string& table, const Item& key)
{
    const RowKey row = rowKey(table, key, true);
    auto found = select(kSelectRow, {table, row.partition, row.sort});
    return found.empty() ? Item {} : std::move(found.front());
}

void TableStore::put(const std::string& table, const Item& item)
{
    const RowKey row = rowKey(table, item, false);
    run(kReplaceRow, {table, row.partition, row.sort, toJson(item)});
}

void TableStore::remove(const std::string& table, const Item& key)
{
    const RowKey row = rowKey(table, key, true);
    run(kDeleteRow, {table, row.partition, row.sort});
}

void TableStore::update(
    const std::string& table, const Item& key, const std::string& expression, const Names& names, const Item& values)
{
    Item item = get(table, key);
    if (item.empty())
        item = key;
    applyUpdate(item, key, expression, names, values);
    put(table, item);
}

std::vector<Item> TableStore::query(
    const std::string& table, const std::string& condition, const Names& names, const Item& values)
{
    const auto [path, value] = readCondition(condition, names, values);
    if (path != keysOf(table).partition)
        throw CloudError("Query condition missed key schema element: " + keysOf(table).partition);
    return select(kSelectPartition, {table, keyText({{path.c_str(), value}}, path)});
}

std::vector<Item> TableStore::rows(const std::string& table)
{
    keysOf(table);
    return select(kSelectTable, {table});
}

TableStore::Transaction::Transaction(TableStore& store)
    : m_store(store)
    , m_exceptions(std::uncaught_exceptions())
{
    m_store.run("BEGIN IMMEDIATE");
}

TableStore::Transaction::~Transaction()
{
    const bool isDone = std::uncaught_exceptions() == m_exceptions;
    sqlite3_exec(m_store.m_database, isDone ? "COMMIT" : "ROLLBACK", nullptr, nullptr, nullptr);
}
