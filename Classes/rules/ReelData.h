#pragma once

#include <string>
#include <vector>

class SpecKeys;

// The layout and the motion of the reels. Each field bears its key's name.
struct ReelData {
    int reelColumns = 0;
    int reelRows = 0;

    double reelDelay = 0; // Seconds between the starts of two neighbouring reels.
    double reelSpinTime = 0;
    double reelStopInterval = 0;
    double reelHyperSpinTime = 0;
    int reelTargetVelocity = 0;
    int reelTargetHyperSpinVelocity = 0;
    int reelWindupVelocity = 0;
    int reelAcceleration = 0;
    double reelReturnDivisor = 0;
    int reelDirection = -1;

    std::string hyperSpinEffect {};
    std::vector<std::string> hyperSpinSounds {};
    bool useReelZoom = false;
    float reelZoomMin = 0;
    float reelZoomMax = 0;
    float zoomStartNarrow = 0;
    float zoomStartWide = 0;
    std::string symbolSheet {}; // Empty: each symbol has a picture file.
    std::vector<int> reelZValues {}; // The reels' drawing order.
    bool useStencil = false;
    bool changeHue = false;

    bool hasSymbolSheet() const { return !symbolSheet.empty(); }

protected:
    void loadReelData(const SpecKeys& keys);
};
