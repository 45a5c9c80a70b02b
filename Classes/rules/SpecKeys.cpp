/*
 * Reads typed values from the specification by putting a prefix before each key. Numbers pass
 * through numeric first, which notes a wrong type and lets the reading go on, so a whole title can
 * be loaded before fault() is asked once. Texts are read without such a check. Objects inside are
 * reached through under(), whose result reports to the same fault.
 */
#include "rules/SpecKeys.h"

#include <algorithm>

#include <rapidjson/document.h>

#include "base/ConfigManager.h"
#include "rules/ReelStripSet.h"

SpecKeys SpecKeys::under(const char* key, const std::string& member) const
{
    SpecKeys keys = *this;
    // Keys bring their own leading point, and the new prefix ends without one: "basegame" with
    // ".strips" and member "a" becomes "basegame.strips.a". The copy shares m_fault, so faults
    // found deeper show up here too.
    keys.m_prefix += std::string(key) + '.' + member;
    return keys;
}

std::string SpecKeys::numeric(const char* key, bool isList) const
{
    const std::string whole = m_prefix + key;
    const rapidjson::Value& value = m_spec.getTargetValue(whole);
    const auto isNumber = [](const rapidjson::Value& number) { return number.IsNumber(); };
    const bool isUsable
        = isList ? value.IsArray() && std::all_of(value.Begin(), value.End(), isNumber) : isNumber(value);
    // Null means absent and is no fault, and an empty list passes as a list of numbers. Only the
    // first fault is kept; later ones don't replace it.
    if (!isUsable && !value.IsNull() && m_fault->empty())
        *m_fault = whole + (isList ? " is no list of numbers" : " is no number");
    return whole;
}

int SpecKeys::integer(const char* key) const { return m_spec.getInt(numeric(key, false)); }

double SpecKeys::number(const char* key) const { return m_spec.getDouble(numeric(key, false)); }

std::string SpecKeys::text(const char* key) const { return m_spec.getString(m_prefix + key); }

std::vector<int> SpecKeys::integers(const char* key) const { return m_spec.getIntArray(numeric(key, true)); }

std::vector<double> SpecKeys::numbers(const char* key) const { return m_spec.getDoubleArray(numeric(key, true)); }

std::vector<std::string> SpecKeys::texts(const char* key) const { return m_spec.getStringArray(m_prefix + key); }

SymbolNames SpecKeys::symbols(const char* key) const
{
    const auto names = texts(key);
    return {names.begin(), names.end()};
}

std::map<std::string, SoundData_t> SpecKeys::sounds(const char* key) const
{
    return m_spec.getSoundSet(m_prefix + key);
}

std::shared_ptr<ReelStripSet> SpecKeys::strips(const char* key) const
{
    const auto strips = ReelStripSet::create();
    int reel = 0;
    for (const std::string& member : members(key)) {
        const auto strip = ReelStrip::create();
        // The empty key reads the member itself, as the prefix already names it in full. Reels are
        // numbered from 0 by the order of the members, whatever they are called.
        strip->replaceStrip(under(key, member).symbols(""));
        strips->addStrip(reel++, strip);
    }
    return strips;
}

std::vector<std::string> SpecKeys::members(const char* key) const { return m_spec.getKeys(m_prefix + key); }
