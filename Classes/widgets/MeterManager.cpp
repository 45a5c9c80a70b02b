#include "widgets/MeterManager.h"

#include <algorithm>

#include "engine/Log.h"
#include "widgets/NodeHelpers.h"

bool MeterManager::configureLabel(
    const std::shared_ptr<Node>& layout, const std::string& name, int meter, unsigned flags)
{
    if (!layout)
        return false;
    const auto label = deepGetChildByName(layout, name);
    if (!label) {
        log(LogLevel::Error, "", "Error: Label %s not found", name.c_str());
        return false;
    }
    label->setTag(meter);
    m_meters[meter] = std::make_unique<SlotMeter>(label, flags);
    return true;
}

void MeterManager::setMeterValue(int meter, int64_t value)
{
    if (auto* bound = getMeter(meter))
        bound->setValue(value, true, true);
}

void MeterManager::rollupMeterValue(
    int meter, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength)
{
    if (auto* bound = getMeter(meter))
        bound->rollupValue(target, loopSoundIndex, duckedIndex, quiet, fullLength);
}

void MeterManager::rollupMeterValueIndexed(
    int meter, int64_t target, int row, int loopSoundIndex, int duckedIndex, bool quiet)
{
    if (auto* bound = getMeter(meter))
        bound->rollupIndexedValue(target, row, loopSoundIndex, duckedIndex, quiet);
}

bool MeterManager::meterIsRollingUp() const
{
    return std::any_of(m_meters.begin(), m_meters.end(), [](const auto& entry) { return entry.second->isRollingUp(); });
}

void MeterManager::rollupTimedMeterValue(int meter, int64_t target, float seconds, int loopSoundIndex, int duckedIndex)
{
    if (auto* bound = getMeter(meter))
        bound->rollupTimedValue(target, seconds, loopSoundIndex, duckedIndex, false);
}

SlotMeter* MeterManager::getMeter(int meter) const
{
    const auto found = m_meters.find(meter);
    return found == m_meters.end() ? nullptr : found->second.get();
}
