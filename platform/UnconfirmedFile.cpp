#include "platform/UnconfirmedFile.h"

#include <algorithm>
#include <cstdio>
#include <memory>
#include <utility>

#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "engine/Files.h"
#include "engine/JsonFile.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kTag = "unconfirmed";
constexpr size_t kRoom = 16384; // The file is filled to a whole multiple, so that most of them fit into each other's.

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;
using rapidjson::Value;
template <class Element> using ByName = std::map<std::string, std::vector<Element>>;

void toJson(Writer& json, const std::string& text)
{
    json.String(text.data(), static_cast<rapidjson::SizeType>(text.size()));
}

void toJson(Writer& json, const RowValue& value)
{
    if (const auto* number = std::get_if<int64_t>(&value))
        json.Int64(*number);
    else if (const auto* real = std::get_if<double>(&value))
        json.Double(*real);
    else if (const auto* text = std::get_if<std::string>(&value))
        toJson(json, *text);
    else
        json.Null();
}

template <class Element> void toJson(Writer& json, const std::vector<Element>& list)
{
    json.StartArray();
    for (const Element& element : list)
        toJson(json, element);
    json.EndArray();
}

template <class Element> void toJson(Writer& json, const ByName<Element>& lists)
{
    json.StartObject();
    for (const auto& [name, list] : lists)
        if (!list.empty()) {
            toJson(json, name);
            toJson(json, list);
        }
    json.EndObject();
}

void fromJson(const Value& json, std::string& text)
{
    if (json.IsString())
        text.assign(json.GetString(), json.GetStringLength());
}

void fromJson(const Value& json, RowValue& value)
{
    if (json.IsInt64())
        value = json.GetInt64();
    else if (json.IsDouble())
        value = json.GetDouble();
    else if (json.IsString())
        fromJson(json, value.emplace<std::string>());
}

template <class Element> void fromJson(const Value& json, std::vector<Element>& list)
{
    if (json.IsArray())
        for (const Value& element : json.GetArray())
            fromJson(element, list.emplace_back());
}

template <class Element> ByName<Element> listsIn(const Value& json, const char* member)
{
    ByName<Element> lists;
    const auto found = json.FindMember(member);
    if (found != json.MemberEnd() && found->value.IsObject())
        for (const auto& list : found->value.GetObject())
            fromJson(list.value, lists[list.name.GetString()]);
    std::erase_if(lists, [](const auto& list) { return list.second.empty(); });
    return lists;
}

// For a full disk, which has no room but the file's own. Spaces lengthen it first: until then the old text stays whole.
bool overwriteFile(const std::string& path, std::string text)
{
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "r+b"), std::fclose);
    if (!file || std::setvbuf(file.get(), nullptr, _IONBF, 0) != 0 || std::fseek(file.get(), 0, SEEK_END) != 0)
        return false;
    const auto room = static_cast<size_t>(std::ftell(file.get()));
    const std::string missing(text.size() - std::min(text.size(), room), ' ');
    text.resize(std::max(text.size(), room), ' ');
    const auto write
        = [&](const std::string& part) { return std::fwrite(part.data(), 1, part.size(), file.get()) == part.size(); };
    return write(missing) && std::fseek(file.get(), 0, SEEK_SET) == 0 && write(text);
}

std::string filePath() { return PlatformLink::getFilesPath() + "/unconfirmed.json"; }
}

// Never destroyed: workers may still use it while the process ends.
UnconfirmedFile& UnconfirmedFile::get()
{
    static UnconfirmedFile* const file = new UnconfirmedFile;
    return *file;
}

void UnconfirmedFile::clearInstance()
{
    const std::lock_guard lock(get().m_lock);
    get().m_players.clear();
    get().m_isRead = false;
}

UnconfirmedFile::Player& UnconfirmedFile::find(const std::string& player)
{
    if (!std::exchange(m_isRead, true))
        readFile();
    return m_players[player];
}

void UnconfirmedFile::readFile()
{
    const std::string json = Files::readText(filePath());
    rapidjson::Document document;
    if (json.empty())
        return log(LogLevel::Debug, kTag, "no file yet");
    if (isTooDeep(json) || document.Parse(json.c_str()).HasParseError() || !document.IsObject())
        return log(LogLevel::Warning, kTag, "a damaged file, starting an empty one");
    for (const auto& member : document.GetObject()) {
        if (!member.value.IsObject())
            continue;
        Player& player = m_players[member.name.GetString()];
        for (auto& [name, values] : listsIn<RowValue>(member.value, "values"))
            player.values.emplace(name, ValueHistory(std::move(values)));
        player.lists = player.keptLists = listsIn<Entry>(member.value, "lists");
    }
}

void UnconfirmedFile::noteChange()
{
    if (!std::exchange(m_isFrameChanged, true))
        post([] { get().keepFrame(); });
}

void UnconfirmedFile::addEntry(const std::string& player, const std::string& list, const Entry& entry)
{
    const std::lock_guard lock(m_lock);
    find(player).lists[list].push_back(entry);
    noteChange();
}

void UnconfirmedFile::removeEntry(const std::string& player, const std::string& list, const Entry& entry)
{
    const std::lock_guard lock(m_lock);
    auto& entries = find(player).lists[list];
    const auto found = std::ranges::find(entries, entry);
    if (found == entries.end())
        return;
    entries.erase(found);
    noteChange();
}

std::vector<UnconfirmedFile::Entry> UnconfirmedFile::entries(const std::string& player, const std::string& list)
{
    const std::lock_guard lock(m_lock);
    return find(player).lists[list];
}

std::vector<UnconfirmedFile::Entry> UnconfirmedFile::takeEntries(const std::string& player, const std::string& list)
{
    const std::lock_guard lock(m_lock);
    auto taken = std::exchange(find(player).lists[list], {});
    if (!taken.empty())
        noteChange();
    return taken;
}

void UnconfirmedFile::addEntryNow(const std::string& player, const std::string& list, const Entry& entry)
{
    {
        const std::lock_guard lock(m_lock);
        Player& found = find(player);
        found.lists[list].push_back(entry);
        found.keptLists[list].push_back(entry);
        ++m_keptVersion;
    }
    write();
}

void UnconfirmedFile::setValue(const std::string& player, const std::string& name, const RowValue& value)
{
    const std::lock_guard lock(m_lock);
    if (find(player).values[name].change(value, true))
        noteChange();
}

void UnconfirmedFile::addToValue(const std::string& player, const std::string& name, int64_t amount)
{
    const std::lock_guard lock(m_lock);
    ValueHistory& value = find(player).values[name];
    if (value.change(wholeNumber(value.newest()) + amount, false))
        noteChange();
}

RowValue UnconfirmedFile::value(const std::string& player, const std::string& name)
{
    const std::lock_guard lock(m_lock);
    return find(player).values[name].newest();
}

bool UnconfirmedFile::isKnown(const std::string& player, const std::string& name, const RowValue& value)
{
    const std::lock_guard lock(m_lock);
    return find(player).values[name].contains(value);
}

UnconfirmedFile::Row UnconfirmedFile::compare(
    const std::string& player, const std::string& prefix, Row row, Merge (*mergeOf)(const std::string&))
{
    for (const std::string& name : unconfirmed(player, prefix))
        row.try_emplace(name);
    const std::lock_guard lock(m_lock);
    Player& found = find(player);
    for (auto& [name, rowValue] : row) {
        ValueHistory& value = found.values[prefix + name];
        value.compare(rowValue, mergeOf(name));
        rowValue = value.newest();
    }
    noteChange();
    return row;
}

std::vector<std::string> UnconfirmedFile::unconfirmed(const std::string& player, const std::string& prefix)
{
    const std::lock_guard lock(m_lock);
    std::vector<std::string> names;
    for (const auto& [name, value] : find(player).values)
        if (!value.isConfirmed() && name.substr(0, name.rfind('/') + 1) == prefix)
            names.push_back(name.substr(prefix.size()));
    return names;
}

ValueHistory::Write UnconfirmedFile::send(const std::string& player, const std::string& name)
{
    const std::lock_guard lock(m_lock);
    return find(player).values[name].send();
}

void UnconfirmedFile::answered(const std::string& player, const std::string& name, bool isAccepted)
{
    const std::lock_guard lock(m_lock);
    ValueHistory& value = find(player).values[name];
    isAccepted ? value.accept() : value.refuse();
    ++m_keptVersion;
}

void UnconfirmedFile::keepFrame()
{
    {
        const std::lock_guard lock(m_lock);
        if (!std::exchange(m_isFrameChanged, false))
            return;
        for (auto& [name, player] : m_players) {
            for (auto& [valueName, value] : player.values)
                value.keep();
            player.keptLists = player.lists;
        }
        ++m_keptVersion;
    }
    startThread("unconfirmed file", [] { get().write(); });
}

void UnconfirmedFile::write()
{
    const std::lock_guard writing(m_writing);
    std::string json;
    uint64_t version = 0;
    {
        const std::lock_guard lock(m_lock);
        version = m_keptVersion;
        if (version == m_writtenVersion)
            return;
        json = text();
    }
    json.resize((json.size() / kRoom + 1) * kRoom, ' ');
    // An old one would count again what the cloud has confirmed since.
    if (Files::replaceText(filePath(), json) || overwriteFile(filePath(), json))
        m_writtenVersion = version;
    else
        log(LogLevel::Error, kTag, "%s can't be written", filePath().c_str());
}

std::string UnconfirmedFile::text() const
{
    rapidjson::StringBuffer buffer;
    Writer json(buffer);
    json.StartObject();
    for (const auto& [name, player] : m_players) {
        ByName<RowValue> values;
        for (const auto& [valueName, value] : player.values)
            if (auto kept = value.kept(); kept.size() > 1)
                values.emplace(valueName, std::move(kept));
        toJson(json, name);
        json.StartObject();
        json.Key("values");
        toJson(json, values);
        json.Key("lists");
        toJson(json, player.keptLists);
        json.EndObject();
    }
    json.EndObject();
    return buffer.GetString();
}
