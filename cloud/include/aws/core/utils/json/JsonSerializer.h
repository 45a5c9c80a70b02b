#pragma once

#include <cstdint>
#include <memory>

#include <aws/core/utils/Array.h>
#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSStreamFwd.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Utils::Json {
class JsonView;

// A document; members keep the order of setting.
class JsonValue {
public:
    JsonValue();
    JsonValue(const Aws::String& text);
    JsonValue(Aws::IStream& stream);
    JsonValue(const JsonValue& other);
    JsonValue(JsonValue&& other) noexcept;
    JsonValue& operator=(const JsonValue& other);
    JsonValue& operator=(JsonValue&& other) noexcept;
    ~JsonValue();

    bool WasParseSuccessful() const;
    const Aws::String& GetErrorMessage() const;
    JsonView View() const; // Dies with this value.

    JsonValue& WithString(const Aws::String& key, const Aws::String& value);
    JsonValue& WithInteger(const Aws::String& key, int value);
    JsonValue& WithObject(const Aws::String& key, const JsonValue& value);
    JsonValue& WithArray(const Aws::String& key, const Array<JsonValue>& values);

private:
    friend class JsonView;
    struct Document;
    std::unique_ptr<Document> m_document;
};

// Reads a value. Test ValueExists and the kind first: nothing is promised otherwise.
class JsonView {
public:
    JsonView() = default;
    JsonView(const JsonValue& value);

    bool ValueExists(const Aws::String& key) const; // False for null, too.
    Aws::String GetString(const Aws::String& key) const;
    int64_t GetInt64(const Aws::String& key) const;
    JsonView GetObject(const Aws::String& key) const;
    Array<JsonView> GetArray(const Aws::String& key) const;
    Aws::Map<Aws::String, JsonView> GetAllObjects() const;

    Aws::String AsString() const;
    bool IsString() const;
    bool IsObject() const;
    bool IsListType() const;
    Aws::String WriteCompact() const;
    Aws::String WriteReadable() const;

private:
    explicit JsonView(const void* value)
        : m_value(value)
    {
    }
    const void* m_value = nullptr;
};
}
