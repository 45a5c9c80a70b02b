#pragma once

#include "slot/SlotBaseScene.h"

class Particles;

// A slot that lights a starburst behind the reels during its bonus games and in a big or mega win.
class SlotBaseBurstScene : public SlotBaseScene {
public:
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
    {
        return createVariant<SlotBaseBurstScene>(slot, folder, specFile, configFile);
    }

    bool setupForGame(const std::string& slot, const std::string& folder, const std::string& specFile,
        const std::string& configFile) override;
    bool state_bonus(bool entered) override;
    bool showMegaWin() override;
    bool showBigWin() override;
    bool hideBigWin() override;

    void showStarburst();
    void stopStarburst();

private:
    void light(bool isLit);
    bool isWinLit() const; // That of the present play.

    std::shared_ptr<Particles> m_burst; // Null in a layout without it.
};
