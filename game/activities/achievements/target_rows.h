#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace AchieveSystem {
struct S_C_AchieveInfo;
}
struct achievementDB;
struct achievement_attrDB;

// The tab of a page of goals.
class TargetSectionItemData : public Component {
public:
    void Init(const Ref<achievement_attrDB>& page);
    void ClickSection();

    Ref<Sprite> sprite_bg;
    Ref<Label> label_sectionName;
    Ref<Node> sprite_RedPoint, sprite_gou;  // sprite_gou: the tick of a finished page

    Ref<achievement_attrDB> mDb;
    Callback<Ref<achievement_attrDB>> chosen;
};

// One goal: how far the player has come, and what he gets for it.
class TargetChallengItemData : public Component {
public:
    // The states by the server's numbers. Goals with a higher number stand first in the list.
    enum State { Claimed = 2, UnderWay, ToClaim };

    void SetInfo(const Ref<AchieveSystem::S_C_AchieveInfo>& info);
    void SetDB(const Ref<achievementDB>& goal);
    void ClickOpterate();  // claims the reward, or leads to where the goal is reached

    Ref<Label> label_Condition;
    Ref<Grid> grid_ItemParent;
    Ref<Node> claim_btn, go_btn, finish_spr;

    Ref<achievementDB> mDB;

private:
    void SetCondition(int64_t progress);
    void GoThere();
};
