#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
}
class GrowthWornSlot;

// What there is of the mount's window: its six pieces, and the ways to their panel and their suits.
class MountEquipPage : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void EquipClick();
    void QualityClick();
    void StarClick();

    Ref<GrowthWornSlot> wornSlot_pref;
    Ref<Grid> worn_grid;
    Ref<Node> hardenSuit_tf;  // the suits' panels open under it

protected:
    void onCreate() override;

private:
    void showSuit(const Text& panel);
    void showWorn();
    void ShowFourSystemEquipPanel(const Value& place);  // a "tag" and a "clickpos", or nothing
};
