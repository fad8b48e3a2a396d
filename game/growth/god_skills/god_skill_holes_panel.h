#pragma once

#include "core/time/answer_slot.h"
#include "growth/god_skills/god_skill_page.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class TextureWidget;
}
class AttrButeTipData;
class PubPowerData;

// The panel 神技修炼, where the player practises the skills of the holes.
class GodSkillUpGradePanelData : public GodSkillPage {
public:
    void UpGradeClick();
    void AutoUpGradeClick();
    void BreakClick();
    void TargetClick();  // shows what all holes give together
    void CloseClick();

    Ref<Grid> hole_grid, attr_grid;
    Ref<GodSkillItemData> hole_pref;
    Ref<AttributeRow> attr_pref;
    Ref<TextureWidget> big_tex;
    Ref<Sprite> centre_spr, bar_spr;
    Ref<Label> name_lbl, bonus_lbl, bonusGain_lbl, progress_lbl, condition_lbl, demand_lbl,
        autoWord_lbl;
    Ref<Node> power_tf, cost_tf, practise_btn, auto_btn, break_btn, top_go;
    Ref<Node> target_pref, targetRp_go;

protected:
    void onCreate() override;
    void onStart() override;
    void refresh() override;

private:
    void choose(int32_t hole);
    int32_t holeToBegin() const;  // 0 before the server has told any
    void showHole();
    bool hasMaterial() const;  // if not, the player is told where to get it
    bool practiseOnce();
    void showAuto(bool isOn);
    void stopAuto();
    void offerGuide();

    int32_t hole_ = 0, shownLevel_ = 0;
    Ref<PubPowerData> power_;
    Ref<AttrButeTipData> targetTip_;
    EffectSlot glow_{this}, grown_{this};
    AutoSlot practisesByItself_{this, &GodSkillUpGradePanelData::practiseOnce, 0.3,
                                &GodSkillUpGradePanelData::showAuto};
};
