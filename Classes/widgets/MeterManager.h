#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "widgets/SlotMeter.h"

class Node;

// The numbered meters of a layout that is not a scene. An id that was never bound makes an operation do nothing.
class MeterManager {
public:
    virtual ~MeterManager() = default;

    virtual bool configureLabel(
        const std::shared_ptr<Node>& layout, const std::string& name, int meter, unsigned flags);
    virtual void setMeterValue(int meter, int64_t value); // At once; ends a running roll-up.
    virtual void rollupMeterValue(
        int meter, int64_t target, int loopSoundIndex, int duckedIndex, bool quiet, bool fullLength);
    virtual void rollupMeterValueIndexed(
        int meter, int64_t target, int row, int loopSoundIndex, int duckedIndex, bool quiet);
    virtual bool meterIsRollingUp() const;
    virtual void rollupTimedMeterValue(int meter, int64_t target, float seconds, int loopSoundIndex, int duckedIndex);
    void rollupTimedMeterValue(int, float, int64_t, int, int) = delete; // Scenes take the seconds first.
    virtual SlotMeter* getMeter(int meter) const; // Null when unknown.
    void removeMeter(int meter) { m_meters.erase(meter); } // The label stays in its layout.
    void clear() { m_meters.clear(); }

private:
    std::map<int, std::unique_ptr<SlotMeter>> m_meters;
};
