#include <istream>
#include <iterator>

#include <aws/core/utils/json/JsonSerializer.h>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace Aws::Utils::Json {
struct JsonValue::Document {
    rapidjson::Document json {rapidjson::kObjectType};
    Aws::String error;

    void parse(const std::string& text)
    {
        if (json.Parse(text.c_str()).HasParseError())
            error = rapidjson::GetParseError_En(json.GetParseError());
    }

    template <class Value> void set(const Aws::String& key, Value&& value)
    {
        if (!json.IsObject())
            json.SetObject();
        const auto found = json.FindMember(key.c_str());
        if (found != json.MemberEnd())
            found->value = value;
        else
            json.AddMember(rapidjson::Value(key.c_str(), json.GetAllocator()), value, json.GetAllocator());
    }
};

namespace {
    const rapidjson::Value& read(const void* value)
    {
        static const rapidjson::Value missing;
        return value ? *static_cast<const rapidjson::Value*>(value) : missing;
    }

    const rapidjson::Value& member(const void* value, const Aws::String& key)
    {
        const rapidjson::Value& object = read(value);
        if (!object.IsObject())
            return read(nullptr);
        const auto found = object.FindMember(key.c_str());
        return found == object.MemberEnd() ? read(nullptr) : found->value;
    }

    template <class Writer> Aws::String write(const void* value)
    {
        rapidjson::StringBuffer buffer;
        Writer writer(buffer);
        read(value).Accept(writer);
        return buffer.GetString();
    }
}

JsonValue::JsonValue()
    : m_document(std::make_unique<Document>())
{
}
JsonValue::JsonValue(const Aws::String& text)
    : JsonValue()
{
    m_document->parse(text.c_str());
}

JsonValue::JsonValue(Aws::IStream& stream)
    : JsonValue()
{
    m_document->parse({std::istreambuf_iterator<char>(stream), {}});
}

JsonValue::JsonValue(const JsonValue& other)
    : JsonValue()
{
    m_document->json.CopyFrom(other.m_document->json, m_document->json.GetAllocator());
    m_document->error = other.m_document->error;
}

JsonValue::JsonValue(JsonValue&& other) noexcept = default;
JsonValue& JsonValue::operator=(const JsonValue& other) { return *this = JsonValue(other); }
JsonValue& JsonValue::operator=(JsonValue&& other) noexcept = default;
JsonValue::~JsonValue() = default;

bool JsonValue::WasParseSuccessful() const { return m_document->error.empty(); }
const Aws::String& JsonValue::GetErrorMessage() const { return m_document->error; }
JsonView JsonValue::View() const { return *this; }

JsonValue& JsonValue::WithString(const Aws::String& key, const Aws::String& value)
{
    m_document->set(key, rapidjson::Value(value.c_str(), m_document->json.GetAllocator()));
    return *this;
}

JsonValue& JsonValue::WithInteger(const Aws::String& key, int value)
{
    m_document->set(key, rapidjson::Value(value));
    return *this;
}

JsonValue& JsonValue::WithObject(const Aws::String& key, const JsonValue& value)
{
    m_document->set(key, rapidjson::Value(value.m_document->json, m_document->json.GetAllocator()));
    return *this;
}

JsonValue& JsonValue::WithArray(const Aws::String& key, const Array<JsonValue>& values)
{
    auto& allocator = m_document->json.GetAllocator();
    rapidjson::Value list(rapidjson::kArrayType);
    for (size_t index = 0; index < values.GetLength(); ++index)
        list.PushBack(rapidjson::Value(values[index].m_document->json, allocator), allocator);
    m_document->set(key, list);
    return *this;
}

JsonView::JsonView(const JsonValue& value)
    : m_value(static_cast<const rapidjson::Value*>(&value.m_document->json))
{
}

bool JsonView::ValueExists(const Aws::String& key) const { return !member(m_value, key).IsNull(); }
Aws::String JsonView::GetString(const Aws::String& key) const { return GetObject(key).AsString(); }

int64_t JsonView::GetInt64(const Aws::String& key) const
{
    const rapidjson::Value& value = member(m_value, key);
    if (value.IsInt64())
        return value.GetInt64();
    return value.IsNumber() ? static_cast<int64_t>(value.GetDouble()) : 0;
}

JsonView JsonView::GetObject(const Aws::String& key) const { return JsonView(&member(m_value, key)); }

Array<JsonView> JsonView::GetArray(const Aws::String& key) const
{
    const rapidjson::Value& list = member(m_value, key);
    Array<JsonView> views(list.IsArray() ? list.Size() : 0);
    for (size_t index = 0; index < views.GetLength(); ++index)
        views[index] = JsonView(&list[static_cast<rapidjson::SizeType>(index)]);
    return views;
}

Aws::Map<Aws::String, JsonView> JsonView::GetAllObjects() const
{
    Aws::Map<Aws::String, JsonView> members;
    if (IsObject())
        for (const auto& [name, value] : read(m_value).GetObject())
            members.emplace(name.GetString(), JsonView(&value));
    return members;
}

Aws::String JsonView::AsString() const { return IsString() ? read(m_value).GetString() : Aws::String(); }
bool JsonView::IsString() const { return read(m_value).IsString(); }
bool JsonView::IsObject() const { return read(m_value).IsObject(); }
bool JsonView::IsListType() const { return read(m_value).IsArray(); }
Aws::String JsonView::WriteCompact() const { return write<rapidjson::Writer<rapidjson::StringBuffer>>(m_value); }
Aws::String JsonView::WriteReadable() const { return write<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(m_value); }
}
