#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "dungeons/experience/dungeon_ranking.h"
#include "engine/widgets/scroll.h"

namespace copy {
struct S_C_Brief_Info;
}
class TrialPanelData;
struct copy_common_configDB;

struct TrialPanelItemDataParam : Object {
    Ref<copy_common_configDB> config;
    int32_t curLayer = 0;  // the highest floor that the player has cleared
};

// A floor of the trial with its rewards. The next floor has an open lock, and the floors above it a
// closed one.
class TrialPanelItemData : public Component {
public:
    void SetData(const Ref<TrialPanelItemDataParam>& param, int32_t index,
                 const Ref<TrialPanelData>& panel);

    Ref<copy_common_configDB> config;

    Ref<Node> ground_btn;
    Ref<Sprite> rewardModel_spr;
    Ref<TextureWidget> reward_tex;  // the picture of a floor without a model
    Ref<Node> iconChain_tex, nonPass, select_go;
    Ref<Label> level_lbl, challengeTips_lbl;
    Ref<Grid> reward_grid;
};

// A small form of a floor, for scripts.
class TrialItemData : public Component {
public:
    enum State { Open = 1, Passed };  // any other: locked

    void Init(int32_t floor, int32_t state);

    Ref<Label> floorlabel_lbl;
    Ref<Node> lock_go, pass_go, bg_go;
};

// The page of the trial. Its floors lie one above the other, and each is cleared only once.
class TrialPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ChallengeClick();
    void HelpClick();
    // Shows the rewards of a floor, and whether it can be challenged.
    void RefreshDownUI(const Ref<copy_common_configDB>& floor, int32_t index, int32_t cleared);

    Ref<ScrollView> trialPanelItem_sv, ItemList_sv;
    Ref<Grid> trialPanelItem_grid, ItemList_grid;
    Ref<TrialPanelItemData> TrialPanelItem;
    Ref<Label> award_lbl;
    Ref<Node> challengeBtn_btn, pass_go;
    Ref<DungeonRanking> ranking;

protected:
    void onCreate() override;

private:
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
    void showFloors();

    int32_t maxLayer = -1;  // the highest floor cleared; -1 before the first reply
    Ref<copy_common_configDB> selected;
    DeedSlot entering;
};
