#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

struct Activity_rewardDB;

// A box that the player may open once he has been active enough today.
class DailyActiveItemData : public CustomBehavior {
public:
    void SetInfo(const Ref<Activity_rewardDB>& box);
    void SetState(int32_t state);
    void ClickReward();  // claims the box, or tells what is in it

    Ref<Label> label_ActiveNum_lbl;
    Ref<Node> icon_tf;
    Ref<Sprite> Go_Effect;  // glows while the box can be claimed
    Ref<Node> go_Tips;      // the tick of a claimed box

private:
    Ref<Activity_rewardDB> box_;
    int32_t typeId_ = 0;
    int32_t state_ = 0;
    DeedSlot claiming_;
    EffectSlot glow_{this};
};
