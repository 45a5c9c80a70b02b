#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "rules/SymbolName.h"

class ConfigManager;
class ReelStripSet;

// The keys of a slot's specification under one prefix: "basegame", the name of a bonus template, or an object in there.
// Absent keys give empty texts and lists, and 0. So do numbers that are written as something else: they are faults.
class SpecKeys {
public:
    SpecKeys(const ConfigManager& spec, std::string prefix)
        : m_spec(spec)
        , m_prefix(std::move(prefix))
        , m_fault(std::make_shared<std::string>())
    {
    }

    int integer(const char* key) const;
    double number(const char* key) const; // 0 when written without a point.
    float real(const char* key) const { return static_cast<float>(number(key)); }
    std::string text(const char* key) const;
    std::vector<int> integers(const char* key) const;
    std::vector<double> numbers(const char* key) const;
    std::vector<std::string> texts(const char* key) const;
    SymbolNames symbols(const char* key) const;
    std::map<std::string, SoundData_t> sounds(const char* key) const;
    std::shared_ptr<ReelStripSet> strips(const char* key) const; // One for each member, in their order.

    std::vector<std::string> members(const char* key) const; // In the order of the file.
    SpecKeys under(const char* key, const std::string& member) const;

    const std::string& prefix() const { return m_prefix; }
    const std::string& fault() const { return *m_fault; } // The first, also of those under this prefix; or empty.

private:
    std::string numeric(const char* key, bool isList) const; // The whole key, once its value was looked at.

    const ConfigManager& m_spec;
    std::string m_prefix;
    std::shared_ptr<std::string> m_fault;
};
