#include "rules/SpecKeys.h"

#include "base/ConfigManager.h"
#include "rules/ReelStripSet.h"

int SpecKeys::integer(const char* key) const { return m_spec.getInt(m_prefix + key); }

double SpecKeys::number(const char* key) const { return m_spec.getDouble(m_prefix + key); }

std::string SpecKeys::text(const char* key) const { return m_spec.getString(m_prefix + key); }

std::vector<int> SpecKeys::integers(const char* key) const { return m_spec.getIntArray(m_prefix + key); }

std::vector<double> SpecKeys::numbers(const char* key) const { return m_spec.getDoubleArray(m_prefix + key); }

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
        strip->replaceStrip(under(key, member).symbols(""));
        strips->addStrip(reel++, strip);
    }
    return strips;
}

std::vector<std::string> SpecKeys::members(const char* key) const { return m_spec.getKeys(m_prefix + key); }
