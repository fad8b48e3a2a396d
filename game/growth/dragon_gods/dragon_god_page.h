#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"

class DragonGodItemData;
class PubPowerData;
class UI3DModel;
struct SkillTipParam;

// The base of the pages 觉醒 and 升星. It shows the chosen dragon god above the player's figure,
// with his grade, his skill and his power.
class DragonGodPage : public CustomBehavior {
public:
    using Logic = LogicLibrary::DragonGodPanelLogic;

    void Init(const Value& param) override;  // shows the chosen god
    void SkillIconBgClick();
    void HelpClick();

    Ref<Label> phase_lbl, skillName_lbl, activeTip_lbl;
    Ref<Sprite> skillIcon_spr, model_spr;
    Ref<Sprite> crest_spr;  // the god's head, behind his figure
    Ref<Node> skill_btn, power_tf;
    Ref<PubPowerData> powerPre;
    Ref<Grid> dragonGodItem_grid;  // the god's parts
    Ref<DragonGodItemData> DragonGodItem;

protected:
    void onCreate() override;
    virtual void showParts(const Logic::God& god) = 0;
    // Completes the tip of the skill while the god sleeps.
    virtual void describeSkill(const Logic::God& god, SkillTipParam& tip) const = 0;
    virtual Logic::Function function() const = 0;
    virtual int32_t help() const = 0;

    static Ref<Logic> logic();
    static Logic::God god();  // the chosen one, or none

private:
    void redrawSoon();
    void showGod();
    void SetSkillInfoShow(const Logic::God& god);
    void SetActiveTip(const Logic::God& god);
    void ShowModel(int32_t dragon);

    Ref<PubPowerData> PowerData;
    Ref<UI3DModel> uI3DModel;
    int32_t curShowModelId = 0;
    RefreshSlot redraw{this, &DragonGodPage::showGod};
};
