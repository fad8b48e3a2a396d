#pragma once

#include "dungeons/layers/climb_page.h"
#include "ui/kit/effect_slot.h"

namespace copy {
struct S_C_Brief_Info;
}
struct copy_common_configDB;

class TowerFloorData : public Component {
public:
    enum State { Finished, Next, Sealed };
    void show(int32_t layer, State state);

    Ref<Label> floor_lbl;
    Ref<Sprite> name_spr, effectSpr;
    Ref<Node> pass_go, lock_go;
    Ref<Node> effect_go;  // the hero, who stands before the next one
    Ref<Sprite> roleSpr_spr;

private:
    EffectSlot seal{this};
};

// The tower, of which the page shows the three floors around the next one.
class TowerPanelData : public ClimbPage {
public:
    void Init(const Value& param) override;
    void HelpClick();

    Ref<Grid> floor_grid;  // upwards
    Ref<TowerFloorData> floor_pref;
    Ref<Label> awardTitle_lbl, suggest_lbl;
    Ref<Grid> awardGrid_grid;
    Ref<ScrollView> award_sv;
    Ref<Node> challengeRedPoint_go;

protected:
    void onCreate() override;
    void onStart() override;
    void offerSweep() override;
    void enter() override;

private:
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
    void SetFloor();
    void SetAward(const copy_common_configDB& next);
};
