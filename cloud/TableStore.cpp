#include "cloud/TableStore.h"

#include <sqlite3.h>

#include "cloud/CloudError.h"
#include "cloud/Expression.h"

namespace {
constexpr const char* kSelectRow = "SELECT item FROM items WHERE name = ?1 AND pk = ?2 AND sk = ?3";
constexpr const char* kSelectPartition = "SELECT item FROM items WHERE name = ?1 AND pk = ?2 ORDER BY sk";
constexpr const char* kSelectTable = "SELECT item FROM items WHERE name = ?1 ORDER BY pk, sk";
constexpr const char* kSelectLast = "SELECT item FROM items WHERE name = ?1 AND pk = ?2 ORDER BY sk DESC LIMIT 1";
constexpr const char* kReplaceRow = "REPLACE INTO items (name, pk, sk, item) VALUES (?1, ?2, ?3, ?4)";
constexpr const char* kInsertRow = "INSERT OR IGNORE INTO items (name, pk, sk, item) VALUES (?1, ?2, ?3, ?4)";
constexpr const char* kDeleteRow = "DELETE FROM items WHERE name = ?1 AND pk = ?2 AND sk = ?3";
constexpr int kPatienceMilliseconds = 5000; // While another process writes.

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

// Without the zeros that say nothing: "2.50" is "2.5".
Aws::String storedNumber(const Aws::String& text)
{
    if (text.find_first_of("0123456789") == Aws::String::npos
        || text.find_first_not_of("0123456789.+-eE") != Aws::String::npos)
        throw CloudError(std::string("The parameter cannot be converted to a numeric value: ") + text.c_str());
    if (text.find('.') == Aws::String::npos || text.find_first_of("eE") != Aws::String::npos)
        return text;
    const Aws::String trimmed = text.substr(0, text.find_last_not_of('0') + 1);
    return trimmed.back() == '.' ? trimmed.substr(0, trimmed.size() - 1) : trimmed;
}

AttributeValue stored(const AttributeValue& value)
{
    using Aws::DynamoDB::Model::ValueType;
    switch (value.GetType()) {
    case ValueType::NULLVALUE:
        throw CloudError("Supplied AttributeValue is empty, must contain exactly one of the supported datatypes");
    case ValueType::NUMBER: return AttributeValue().SetN(storedNumber(value.GetN()));
    case ValueType::ATTRIBUTE_LIST: {
        AttributeValue list;
        list.SetL({});
        for (const auto& element : value.GetL())
            list.AddLItem(std::make_shared<AttributeValue>(stored(*element)));
        return list;
    }
    default: return value;
    }
}

Item stored(Item item)
{
    for (auto& [name, value] : item)
        value = stored(value);
    return item;
}
}

TableStore::TableStore(const std::string& database)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(database.c_str(), &opened);
    m_database = {opened, sqlite3_close}; // Also after a failure.
    if (result != SQLITE_OK)
        throw CloudError("The database can't be opened: " + database);
    sqlite3_busy_timeout(opened, kPatienceMilliseconds);
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = NORMAL"); // Outlives a killed process.
    run("CREATE TABLE IF NOT EXISTS items (name TEXT, pk TEXT, sk TEXT, item TEXT, PRIMARY KEY (name, pk, sk)) "
        "WITHOUT ROWID");
}

void TableStore::addTable(const std::string& table, const Keys& keys) { m_tables[table] = keys; }

sqlite3_stmt* TableStore::statement(const char* sql)
{
    auto& known = m_statements[sql];
    if (!known) {
        sqlite3_stmt* prepared = nullptr;
        if (sqlite3_prepare_v2(m_database.get(), sql, -1, &prepared, nullptr) != SQLITE_OK)
            throw CloudError(sqlite3_errmsg(m_database.get()));
        known = {prepared, sqlite3_finalize};
    }
    return known.get();
}

std::vector<Item> TableStore::select(const char* sql, const std::vector<std::string>& arguments)
{
    sqlite3_stmt* prepared = statement(sql);
    const std::shared_ptr<sqlite3_stmt> reset(prepared, sqlite3_reset); // However this ends.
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
    if (result != SQLITE_DONE)
        throw CloudError(sqlite3_errmsg(m_database.get()));
    return items;
}

void TableStore::run(const char* sql, const std::vector<std::string>& arguments) { select(sql, arguments); }

void TableStore::rollBack()
{
    if (!sqlite3_get_autocommit(m_database.get())) // Some failures have ended it already.
        sqlite3_exec(m_database.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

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
    run(kReplaceRow, {table, row.partition, row.sort, toJson(stored(item))});
}

void TableStore::putNew(const std::string& table, const Item& item)
{
    const RowKey row = rowKey(table, item, false);
    run(kInsertRow, {table, row.partition, row.sort, toJson(stored(item))});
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

Item TableStore::last(const std::string& table, const std::string& partition)
{
    keysOf(table);
    auto found = select(kSelectLast, {table, partition});
    return found.empty() ? Item {} : std::move(found.front());
}
