#pragma once

#include "core/time/answer_slot.h"
#include "growth/skills/growth_skill.h"
#include "growth/skills/wing_skill_item_data.h"

namespace engine {
class Table;
}
namespace funcsystem {
struct S_C_SystemSkillInfo;
}

// The tip of a growth system's skill: what the skill does now and at its next level, and what that
// level takes. The player learns and raises passive skills here.
class WingSkillTipData : public BQBaseData {
public:
    using Skill = WingSkillItemData::Skill;

    void SetData(int32_t systemID, const Skill& systemSkill);
    const Skill& SystemSkill() const;  // none while the tip is closed
    void OnCloseClick();
    void OnLevelUpClick();
    void OnItemClick();  // shows the tip of the material

    DeedSlot raising;  // until the server has raised the skill

    Ref<Sprite> bg_sprite;
    Ref<Node> skillItem_transform;
    Ref<WingSkillItemData> skillItem_blueprint;
    Ref<Label> skillName_label, skillLevel_label;

    // The sections stand one below the other. A hidden section takes no room.
    Ref<Table> sections_table;
    Ref<Label> currentSkillDesc_label, nextSkillDesc_label;
    Ref<Node> next_go, maxLevel_go;
    Ref<Label> conditionTitle_label, condition1_label, condition2_label;
    Ref<Node> levelUp_tf;
    Ref<Label> levelUpButton_label;

protected:
    void onCreate() override;

private:
    void UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& list);
    void showStep(const std::optional<GrowthSkillStep>& step);
    Text gradeCondition(int32_t grade) const;
    Text materialCondition(const DBVector2& cost) const;
    void layOut();

    int32_t systemID = 0;
    Skill systemSkill;
    int32_t material = 0;
    Ref<WingSkillItemData> skillItemData;
};
