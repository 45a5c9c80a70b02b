/*
 * Reads the reels' layout and motion from a slot's keys, filling in a direction and a drawing
 * order where the spec gives none.
 */
#include "rules/ReelData.h"

#include <algorithm>
#include <numeric>

#include "rules/SpecKeys.h"

void ReelData::loadReelData(const SpecKeys& keys)
{
    // Not below 0, since a negative count would turn into a huge size in the resize below.
    reelColumns = std::max(keys.integer(".reelColumns"), 0);
    reelRows = std::max(keys.integer(".reelRows"), 0);
    reelDelay = keys.number(".reelDelay");
    reelSpinTime = keys.number(".reelSpinTime");
    reelStopInterval = keys.number(".reelStopInterval");
    reelHyperSpinTime = keys.number(".reelHyperSpinTime");
    reelTargetVelocity = keys.integer(".reelTargetVelocity");
    reelTargetHyperSpinVelocity = keys.integer(".reelTargetHyperSpinVelocity");
    reelWindupVelocity = keys.integer(".reelWindupVelocity");
    reelAcceleration = keys.integer(".reelAcceleration");
    reelReturnDivisor = keys.number(".reelReturnDivisor");
    hyperSpinEffect = keys.text(".hyperSpinEffect");
    hyperSpinSounds = keys.texts(".hyperSpinSounds");
    useReelZoom = keys.integer(".useReelZoom") == 1;
    reelZoomMin = keys.real(".reelZoomMin");
    reelZoomMax = keys.real(".reelZoomMax");
    zoomStartNarrow = keys.real(".zoomStartNarrow");
    zoomStartWide = keys.real(".zoomStartWide");
    symbolSheet = keys.text(".symbolSheet");
    // A 0 keeps the direction the field already has, -1 on a new object.
    if (const int direction = keys.integer(".reelDirection"))
        reelDirection = direction;
    useStencil = keys.integer(".useStencil") == 1;
    changeHue = keys.integer(".changeHue") == 1;

    reelZValues = keys.integers(".reelZValues");
    // Five columns without a list give 1, 2, 3, 4, 5; a list from the spec is kept even if its
    // length differs from reelColumns.
    if (reelZValues.empty()) {
        reelZValues.resize(reelColumns);
        std::iota(reelZValues.begin(), reelZValues.end(), 1);
    }
}
