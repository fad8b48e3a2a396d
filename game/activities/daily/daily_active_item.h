#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

struct Activity_rewardDB;

// A box for who has been active enough today.
class DailyActiveItemData : public CustomBehavior {
public:
    void SetInfo(const Ref<Activity_rewardDB>& box);
    void SetState(int32_t state);
    void ClickReward();  // claims it, or tells what is in it

    Ref<Label> label_ActiveNum_lbl;
    Ref<Node> icon_tf;
    Ref<Sprite> Go_Effect;  // it can be claimed
    Ref<Node> go_Tips;      // it has been

private:
    Ref<Activity_rewardDB> box_;
    int32_t typeId_ = 0;
    int32_t state_ = 0;
    DeedSlot claiming_;
    EffectSlot glow_{this};
};
