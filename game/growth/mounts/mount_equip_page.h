#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
}
class GrowthWornSlot;

// What there is of the mount's window: its six pieces, and the way to their panel.
class MountEquipPage : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void EquipClick();

    Ref<GrowthWornSlot> wornSlot_pref;
    Ref<Grid> worn_grid;

protected:
    void onCreate() override;

private:
    void showWorn();
    void ShowFourSystemEquipPanel(const Value& place);  // a "tag" and a "clickpos", or nothing
};
