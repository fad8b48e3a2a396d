#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace CommonSpace {
struct ItemNode;
}
namespace GameActivity {
struct GoldEggInfo;
struct S_2_C_SmashGoldEgg_Action_Res;
struct S_2_C_SmashGoldEgg_Base_Data;
}

// One egg, and what came out of it.
class GoldenEgg : public Component {
public:
    void SetInfo(const Ref<GameActivity::GoldEggInfo>& info, int32_t place);
    void Click();
    void breakOpen();
    void showAward(const Ref<CommonSpace::ItemNode>& award);

    Ref<Sprite> egg_spr;
    Ref<Node> award_tf;

    int32_t number = 0;
    bool isBroken = false;
    Callback<Ref<GoldenEgg>> chosen;

private:
    Text picture_;
    EffectSlot shell{this};
};

// One of the prizes, marked once an egg has given it.
class EggPrize : public Component {
public:
    Ref<Node> item_tf, hasGet_go;

    int32_t typeId = 0;
};

// Golden eggs: the player chooses one, a hammer breaks it, and the server says what was inside.
class EggBreakPanelData : public CustomBehavior {
public:
    void RechargeClick();
    void ShowHelp();
    void Close();

    Ref<Label> breakNum_lbl, hasGetDia_lbl, countTime_lbl;
    Ref<Label> needGetDia_lbl, need1_lbl, need2_lbl;  // what to recharge for one more smash
    Ref<ScrollView> reward_sv;
    Ref<Grid> reward_grid, egg_grid;
    Ref<EggPrize> prize_pref;
    Ref<GoldenEgg> egg_pref;
    Ref<Node> hammer_go, liewen_go;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Result = GameActivity::S_2_C_SmashGoldEgg_Action_Res;

    void ShowState(const Ref<GameActivity::S_2_C_SmashGoldEgg_Base_Data>& state);
    void ShowResult(const Ref<Result>& result);
    void showCounts(int32_t smashes, int32_t recharge);
    void showTime(int32_t seconds);
    void requestState();
    void ClickEgg(const Ref<GoldenEgg>& egg);
    void smash(int32_t number);
    Routine breakEggs();
    Routine strike(Ref<GoldenEgg> egg, Ref<CommonSpace::ItemNode> award);
    void markPrize(int32_t typeId);

    Text mHelpDesc;
    List<Ref<Result>> results;  // what the hammer hasn't shown yet
    DeedSlot smashing;
    RoutineSlot hammering{this};
    CountdownSlot timeLeft{this};
};
