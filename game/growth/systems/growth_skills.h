#pragma once

#include "growth/systems/growth_part.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Sprite;
}
namespace funcsystem {
struct S_C_SystemSkill;
struct S_C_SystemSkillInfo;
}
class WingSkillItemData;
class WingSkillTipData;

// The skills of a growth system: an active one and up to five passive ones. Their tip raises them.
class GrowthSkills : public GrowthPart {
public:
    Ref<Node> activeSkillItem_transform, skillTip_transform;
    Ref<Grid> passiveSkillItem_grid;
    Ref<WingSkillItemData> skillItem_blueprint;
    Ref<WingSkillTipData> skillTip_blueprint;
    Ref<Sprite> upGradeLevelSpr;  // lights up when a skill rises

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Skill = Ref<funcsystem::S_C_SystemSkill>;

    void UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& list);
    void showSkill(WingSkillItemData& cell, const Skill& skill, bool isUpLevel);
    void OnSkillItemClick(const Skill& systemSkill);

    Map<int32_t, Ref<WingSkillItemData>> cells;  // the cell of each skill
    Map<int32_t, int32_t> levels;  // the level of each skill, as the server told it last
    Ref<WingSkillTipData> skillTipData;
    EffectSlot risen{this};
};
