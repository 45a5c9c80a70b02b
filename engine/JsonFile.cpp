#include "engine/JsonFile.h"

#include <algorithm>
#include <charconv>

#include <rapidjson/error/en.h>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
constexpr float kLargestNumber = 1e9f; // What still converts to whole numbers.

// "nodes[2].position", found by the value's address: only a failure pays for its place.
bool findPlace(const rapidjson::Value& in, const rapidjson::Value& wanted, std::string& place)
{
    if (&in == &wanted)
        return true;
    const size_t length = place.size();
    if (in.IsObject()) {
        for (const auto& member : in.GetObject()) {
            place += (length ? "." : "") + std::string(member.name.GetString());
            if (&member.name == &wanted || findPlace(member.value, wanted, place))
                return true;
            place.resize(length);
        }
    } else if (in.IsArray()) {
        for (rapidjson::SizeType i = 0; i < in.Size(); ++i) {
            place += "[" + std::to_string(i) + "]";
            if (findPlace(in[i], wanted, place))
                return true;
            place.resize(length);
        }
    }
    return false;
}
}

bool isTooDeep(std::string_view json)
{
    constexpr int kDeepest = 200;
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < json.size() && depth <= kDeepest; ++i) {
        if (json[i] == '\\')
            ++i; // What follows it ends no text.
        else if (json[i] == '"')
            isInText = !isInText;
        else if (!isInText && (json[i] == '{' || json[i] == '['))
            ++depth;
        else if (!isInText && (json[i] == '}' || json[i] == ']'))
            --depth;
    }
    return depth > kDeepest;
}

JsonFile::JsonFile(const char* purpose, const std::string& name)
    : m_purpose(purpose)
    , m_name(name)
    , m_path(Files::fullPath(name))
{
    if (m_path.empty()) {
        m_error = "no such file";
        return;
    }
    const std::string text = Files::readText(m_path);
    if (isTooDeep(text)) {
        m_error = "nested too deeply";
        return;
    }
    m_document.Parse(text.data(), text.size());
    if (m_document.HasParseError())
        m_error = std::string(rapidjson::GetParseError_En(m_document.GetParseError())) + " At byte "
            + std::to_string(m_document.GetErrorOffset()) + ".";
    else if (!m_document.IsObject())
        m_error = "an object is wanted";
}

float JsonFile::number(const rapidjson::Value& value)
{
    if (value.IsNumber() && std::abs(value.GetDouble()) <= kLargestNumber)
        return static_cast<float>(value.GetDouble());
    reject(value, "a number is wanted");
    return 0;
}

int JsonFile::integer(const rapidjson::Value& value)
{
    if (value.IsInt())
        return value.GetInt();
    reject(value, "a whole number is wanted");
    return 0;
}

bool JsonFile::boolean(const rapidjson::Value& value)
{
    if (value.IsBool())
        return value.GetBool();
    reject(value, "true or false is wanted");
    return false;
}

std::string JsonFile::text(const rapidjson::Value& value)
{
    if (value.IsString())
        return {value.GetString(), value.GetStringLength()};
    reject(value, "a text is wanted");
    return {};
}

Vec2 JsonFile::pair(const rapidjson::Value& value)
{
    if (value.IsArray() && value.Size() == 2)
        return {number(value[0]), number(value[1])};
    reject(value, "two numbers are wanted");
    return {};
}

Color3 JsonFile::color3(const rapidjson::Value& value)
{
    if (value.IsString() && value.GetStringLength() == 6)
        return color4(value).rgb();
    reject(value, "a colour like \"FFE080\" is wanted");
    return {};
}

Color4 JsonFile::color4(const rapidjson::Value& value)
{
    const std::string digits = value.IsString() ? value.GetString() : "";
    uint32_t bits = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), bits, 16);
    if ((digits.size() != 6 && digits.size() != 8) || error != std::errc() || end != digits.data() + digits.size()) {
        reject(value, "a colour like \"FFE080FF\" is wanted");
        return {};
    }
    if (digits.size() == 6)
        bits = bits << 8 | 0xFF;
    const auto part = [bits](int shift) { return static_cast<uint8_t>(bits >> shift); };
    return {part(24), part(16), part(8), part(0)};
}

bool JsonFile::isObject(const rapidjson::Value& value)
{
    if (!value.IsObject())
        reject(value, "an object is wanted");
    return value.IsObject();
}

bool JsonFile::isArray(const rapidjson::Value& value)
{
    if (!value.IsArray())
        reject(value, "a list is wanted");
    return value.IsArray();
}

const rapidjson::Value* JsonFile::member(const rapidjson::Value& object, const char* key) const
{
    if (!object.IsObject())
        return nullptr;
    const auto found = object.FindMember(key);
    return found == object.MemberEnd() ? nullptr : &found->value;
}

void JsonFile::rejectUnknownKeys(const rapidjson::Value& object, std::initializer_list<const char*> known)
{
    if (!isObject(object))
        return;
    for (const auto& member : object.GetObject()) {
        const std::string_view key = member.name.GetString();
        if (std::find(known.begin(), known.end(), key) == known.end())
            reject(member.name, "unknown key");
    }
}

void JsonFile::reject(const rapidjson::Value& value, const std::string& reason)
{
    if (hasFailed())
        return;
    std::string place;
    findPlace(m_document, value, place);
    m_error = place.empty() ? reason : place + ": " + reason;
}

bool JsonFile::finish()
{
    if (hasFailed())
        log(LogLevel::Error, m_purpose, "\"%s\": %s", m_name.c_str(), m_error.c_str());
    return !hasFailed();
}
