#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace Arena {
struct Msg_S_C_Arena_Update_Award_Info;
struct sArenaAwardInfo;
}

// The reward for some ranks on the ladder.
class ArenaRewardItemInfo : public Component {
public:
    void show(const Ref<Arena::sArenaAwardInfo>& tier);

    Ref<Label> Rank;
    Ref<Sprite> Rank1Sprite;  // the medal of the first three ranks
    Ref<Grid> items_grid;
};

// The rewards for the ranks of the ladder. The player can claim that of his own rank once a day.
class ArenaRewardPanel : public CustomBehavior {
public:
    void OpenRewardPanel(const Ref<Arena::Msg_S_C_Arena_Update_Award_Info>& info);
    void GetRewardClick();
    void RewardCloseClick();

    Ref<ScrollView> list_sv;
    Ref<Grid> tiers_grid;
    Ref<Node> ItemBlueprint;
    Ref<ArenaRewardItemInfo> own;
    Ref<Label> MyRewardTitle;
    Ref<Node> GetMyRewardCollider;
    Ref<Sprite> GetRewardEffect_Spr;

private:
    DeedSlot claiming;
    EffectSlot finger{this};
};
