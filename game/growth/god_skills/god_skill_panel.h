#pragma once

#include "growth/god_skills/god_skill_page.h"

class MatTipGotoItemData;
class PubPowerData;
struct GodSkill_InfoDB;

// The panel 神技 with the passive skills, and with all that god skills give.
class GodSkillPanelData : public GodSkillPage {
public:
    void Init(const Value& param) override;  // `param` is a function or a look to go on to
    void ClickUpSkill();
    void ClickBtnOperate();  // opens the holes
    void HuanhuaClick();     // opens the looks
    void CloseClick();

    Ref<Grid> skill_grid, attr_grid, source_grid;
    Ref<GodSkillItemData> skill_pref;
    Ref<AttributeRow> attr_pref;
    Ref<MatTipGotoItemData> source_pref;
    Ref<Sprite> model_spr, up_btn;
    Ref<Label> look_lbl, bonus_lbl, skillName_lbl, effect_lbl, demand_lbl, upWord_lbl;
    Ref<Node> power_tf, cost_tf, upRp_go, top_go, operate_btn, operateRp_go, lookRp_go;

protected:
    void onCreate() override;
    void onStart() override;
    void refresh() override;

private:
    void choose(int32_t skill);
    void showRedPoints();
    void showSkill();
    void describeMainSkill(const GodSkill_InfoDB& info);
    void showCosts(const List<DBVector2>& cost);
    void showLook();
    void offerGuide();
    void openWanted();

    int32_t skill_ = 0;
    int32_t wanted_ = 0;  // the function or the look that was asked for
    Ref<PubPowerData> power_;
};
