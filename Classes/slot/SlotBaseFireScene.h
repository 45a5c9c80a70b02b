#pragma once

#include <array>

#include "slot/SlotBaseScene.h"

class Particles;

// A slot that lifts a lid during its bonus games and lets flames grow below it with every free spin.
class SlotBaseFireScene : public SlotBaseScene {
public:
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
    {
        return createVariant<SlotBaseFireScene>(slot, folder, specFile, configFile);
    }

    bool setupForGame(const std::string& slot, const std::string& folder, const std::string& specFile,
        const std::string& configFile) override;
    bool state_bonus(bool entered) override;
    void bonusSpinStart() override;

    void showFire();
    void hideFire();

private:
    void setFlameRate(float rate);

    std::shared_ptr<Node> m_lid; // Null in a layout without it, as its bowls.
    std::array<std::shared_ptr<Particles>, 2> m_bowls;
    float m_flameRate = 0; // Particles a second, of each bowl.
};
