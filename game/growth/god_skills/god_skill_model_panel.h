#pragma once

#include "growth/god_skills/god_skill_page.h"

// The panel 神技幻化, where the player raises the looks of the god skill and puts one of them on
// the combat pad.
class GodSkillModelPanelData : public GodSkillPage {
public:
    void Init(const Value& param) override;  // `param` is the look to begin with
    void LvUpClick();
    void ClickUpSkill();  // raises the skill that comes with the look
    void HuanhuaClick();
    void CloseClick();

    Ref<Grid> look_grid, attr_grid, cost_grid;
    Ref<GodSkillItemData> look_pref;
    Ref<AttributeRow> attr_pref;
    Ref<Sprite> model_spr;
    Ref<Label> name_lbl, stage_lbl, wearWord_lbl, upWord_lbl, costWord_lbl;
    Ref<Label> skillName_lbl, effect_lbl, skillDemand_lbl;
    Ref<Node> wear_btn, up_btn, upRp_go, top_go, skillCost_tf, skillUp_btn, skillRp_go;

protected:
    void refresh() override;

private:
    void choose(int32_t look);
    void showStage();
    void showSkill(int32_t skill);
    void announceUnlocked();

    int32_t look_ = 0;
    int32_t unlocking_ = 0;  // the look that the player has asked to unlock, or 0
};
