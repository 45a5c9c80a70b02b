/*
 * Writes the parsed document to the log as indented text for a person to read. Objects recurse
 * with two more columns of indentation, while an array gathers its elements into one line until an
 * object among them forces a break. Apart from the two banner lines the output goes through
 * dumpString(), which applies the indentation. Names are not quoted and characters inside strings
 * are not escaped, so the output is not valid JSON.
 */
#include "base/ConfigManager.h"

#include <rapidjson/document.h>

#include "engine/Log.h"

namespace {
std::string quoted(const rapidjson::Value& value) { return "\"" + std::string(value.GetString()) + "\""; }
}

void ConfigManager::dumpConfiguration() const
{
    log("📌 Dumping Configuration 📌");
    dumpString("{", 0);
    dumpObject(*m_document, 2);
    dumpString("}", 0);
    log("📌 Done Dumping Configuration 📌");
}

// The field width belongs to an empty string, so it prints that many spaces, and 0 prints none.
// The text is an argument and not the format, so a percent sign in a value is printed as it is.
void ConfigManager::dumpString(const std::string& text, int width) const { log("%*s%s", width, "", text.c_str()); }

void ConfigManager::dumpObject(const rapidjson::Value& object, int width) const
{
    // A root that is not an object, such as that of an empty document, prints as a bare pair of
    // braces.
    if (!object.IsObject())
        return;
    for (const auto& [name, value] : object.GetObject()) {
        if (value.IsObject()) {
            dumpString(std::string(name.GetString()) + ": {", width);
            dumpObject(value, width + 2);
            dumpString("}", width);
        } else if (value.IsArray()) {
            dumpArray(name.GetString(), value, width);
        } else {
            dumpScalar(name.GetString(), value, width);
        }
    }
}

void ConfigManager::dumpScalar(const std::string& name, const rapidjson::Value& value, int width) const
{
    std::string text = "unknown";
    if (value.IsBool())
        text = value.GetBool() ? "true" : "false";
    else if (value.IsString())
        text = quoted(value);
    else if (value.IsInt())
        text = std::to_string(value.GetInt());
    else if (value.IsDouble())
        text = std::to_string(value.GetDouble());
    else if (value.IsNull())
        text = "error";
    dumpString(name + ": " + text, width);
}

void ConfigManager::dumpArray(const std::string& name, const rapidjson::Value& array, int width) const
{
    // An array x of 1, an object with a = 2, and 3 gives "x: [1, { ", then "a: 2" two columns
    // deeper, then "}, 3]".
    std::string line = name + ": [";
    const char* separator = "";
    for (const auto& element : array.GetArray()) {
        line += separator;
        separator = ", ";
        if (element.IsObject()) {
            dumpString(line + "{ ", width);
            dumpObject(element, width + 2);
            line = "}";
        } else if (element.IsString()) {
            line += quoted(element);
        } else if (element.IsInt()) {
            line += std::to_string(element.GetInt());
        } else {
            line += element.IsDouble() ? std::to_string(element.GetDouble()) : "error";
        }
    }
    dumpString(line + "]", width);
}
