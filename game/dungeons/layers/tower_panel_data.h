#pragma once

#include "dungeons/layers/floors_page.h"
#include "ui/kit/effect_slot.h"

class TowerFloorData : public Component {
public:
    enum State { Finished, Next, Sealed };
    void show(int32_t layer, State state);

    Ref<Label> floor_lbl;
    Ref<Sprite> name_spr, effectSpr;
    Ref<Node> pass_go, lock_go;
    Ref<Node> effect_go;  // the hero's portrait, shown on the next floor
    Ref<Sprite> roleSpr_spr;

private:
    EffectSlot seal{this};
};

// The page of the tower. It shows the group of three floors that holds the next one.
class TowerPanelData : public FloorsPage {
public:
    const Kind& kind() const override;

    Ref<Grid> floor_grid;  // lists the floors from below upwards
    Ref<TowerFloorData> floor_pref;
    Ref<Node> challengeRedPoint_go;

protected:
    const Text& unit() const override;
    void showFloors() override;
    void showPower() override;
};
