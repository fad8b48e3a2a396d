#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace SlaveSoulSkill {
struct S_C_SoulSkillPanel;
struct S_C_SoulSkillUpLevelResult;
struct SkillData;
}
namespace engine {
class Grid;
}
struct SoulSkillNeeds;
struct skilldefDB;
struct slave_soul_skillDB;

// A soul skill of the hero. It is grey until he has learnt it.
class SlaveSkillItemData : public Component {
public:
    using Skill = Ref<SlaveSoulSkill::SkillData>;

    void SetInfoData(const Skill& skill);
    void UpdateLv(int32_t lv);  // shows the new level with a flash
    void showChosen(bool isChosen);
    void ClickClick();

    Callback<Skill> chosen;
    Skill skillData;

    Ref<Sprite> icon_spr, upEffect_spr;
    Ref<Label> name_lbl, level_lbl;
    Ref<Node> redPoint_go, select_go;

private:
    EffectSlot flash{this};
};

// The page of the hero's soul skills, which grow with his pets. It shows what the next level does
// and needs.
class SlaveSkillPanelData : public CustomBehavior {
public:
    using Skill = SlaveSkillItemData::Skill;

    void UpLevelClick();
    void GotoSlaveClick();

    Ref<Grid> skills_grid;
    Ref<SlaveSkillItemData> SlaveSkillItem_pref;
    Ref<Node> details_go;
    Ref<Label> skillName_lbl, skillDesc_lbl, nextLvDesc_lbl;
    Ref<Node> maxLvTip_go, upPanel_go, unLockPanel_go, upLvPanel_go;
    Ref<Label> conditionTitle_lbl, condition1_lbl, condition2_lbl;
    Ref<Grid> condition_grid, needItemParent_grid;
    Ref<Node> upLevel_btn, upLvRP_go;

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void showSkills(const Ref<SlaveSoulSkill::S_C_SoulSkillPanel>& skills);
    void showRaised(const Ref<SlaveSoulSkill::S_C_SoulSkillUpLevelResult>& raised);
    void choose(const Skill& skill);
    void refresh();
    void describe(const slave_soul_skillDB& row);
    void showConditions(const SoulSkillNeeds& needs);
    void redrawSoon();

    Skill curSelectSkillData;
    DeedSlot raising;
    RefreshSlot redraw{this, &SlaveSkillPanelData::refresh};
};
