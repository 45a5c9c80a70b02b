#pragma once

#include "minigames/SAB_Wheel.h"

class SlotBaseScene;
class SlotBonus;
class SlotResultSet;

// The wheel within a slot. The play has decided before where it stops and what its bonus brings, and pays it all: the
// wheel only shows it, and steps through the play's stops as it uses them.
class SAB_GameWheel : public SAB_Wheel {
public:
    static std::shared_ptr<SAB_GameWheel> create(const std::string& assetPath, SlotBaseScene& scene, WheelSetup setup);
    ~SAB_GameWheel() override;

    // Both outlive the run. `stopIndex` is the wheel's stop in the result; afterwards the one after the last it used.
    using SAB_Wheel::RunBonus;
    virtual void RunBonus(
        const std::shared_ptr<Node>& parent, Vec2 position, int z, SlotResultSet& result, int& stopIndex);

    bool isOpen() const override { return SAB_Wheel::isOpen() && !m_bonus; } // The bonus that it leads to waits itself.
    int getWheelStop() override;
    bool Wheel_State_Launch_Bonus(bool entered) override;
    bool Wheel_State_Wait_Bonus(bool entered) override;
    bool Wheel_State_Bonus_Done(bool) override { return false; }
    bool Wheel_State_Rollup(bool entered) override;
    bool Wheel_State_Superwheel_Swap(bool entered) override;

protected:
    SAB_GameWheel(const std::string& assetPath, SlotBaseScene& scene, WheelSetup setup);

private:
    SlotBaseScene& m_scene;
    SlotResultSet* m_result = nullptr;
    int* m_resultStop = nullptr;
    SlotBonus* m_bonus = nullptr; // The scene's; null while none is played.
};
