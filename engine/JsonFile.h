#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include <rapidjson/document.h>

#include "engine/Color.h"
#include "engine/Geometry.h"

// Whether lists and objects lie in each other deeper than any sound text has them. Reading it would exhaust the stack.
bool isTooDeep(std::string_view json);

// Reads the engine's own JSON files strictly. The first value that is wrong is kept with its place; reading goes on
// with defaults, and the end tells whether the file can be used.
class JsonFile {
public:
    // `purpose` begins the log lines: "layout", "sheet".
    JsonFile(const char* purpose, const std::string& name);

    const rapidjson::Value& root() const { return m_document; }
    const std::string& path() const { return m_path; } // "" when there is no such file.

    float number(const rapidjson::Value& value);
    int integer(const rapidjson::Value& value);
    bool boolean(const rapidjson::Value& value);
    std::string text(const rapidjson::Value& value);
    Vec2 pair(const rapidjson::Value& value);
    Color3 color3(const rapidjson::Value& value); // "RRGGBB"
    Color4 color4(const rapidjson::Value& value); // "RRGGBBAA"; without the last two it is solid.
    bool isObject(const rapidjson::Value& value); // These two reject other kinds.
    bool isArray(const rapidjson::Value& value);
    const rapidjson::Value* member(const rapidjson::Value& object, const char* key) const; // Null when absent.
    void rejectUnknownKeys(const rapidjson::Value& object, std::initializer_list<const char*> known);

    void reject(const rapidjson::Value& value, const std::string& reason);
    bool hasFailed() const { return !m_error.empty(); }
    bool finish(); // False, with the one log line, when anything was wrong.

private:
    const char* m_purpose;
    std::string m_name;
    std::string m_path;
    std::string m_error;
    rapidjson::Document m_document;
};
