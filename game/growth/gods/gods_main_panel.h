#pragma once

#include "core/custom_behavior.h"
#include "growth/gods/gods_parts.h"

namespace engine {
class Grid;
}
namespace GodsSystem {
struct S_C_GodsHandle;
}
class AttributeRow;
class UI3DModel;
struct ChangedItem;

// The window of the gods (神祇), where the player wins them and raises their stars and phases.
class GodsSystemMainPanelView : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the parameter is the function of a page
    void BaseClick();
    void AdvancedClick();
    void ActiveClick();  // wins the god, or raises his star
    void UpPhaseClick();
    void OneKeyUpPhaseClick();
    void AdvanceBreakClick();
    void GoWarClick();  // opens the battle slots
    void HelpClick();
    void CloseClick();

    Ref<Sprite> base_spr, advanced_spr;
    Ref<Node> baseRp_go, advancedRp_go;
    Ref<Grid> leftItem_grid;
    Ref<GodsSystemMainLeftItemView> leftItemBlueprint;

    Ref<Sprite> model_spr;
    Ref<Label> name_lbl, phase_lbl, rightPower_lbl;
    Ref<Grid> leftSkill_grid, rightSkill_grid;  // for active and for passive skills
    Ref<GodsSystemMainSkillItemView> skillItemBlueprint;

    Ref<Label> attrTitle_lbl, costTitle_lbl;
    Ref<Grid> attr_grid, rightAttrAdvance_grid, costItem_tf;
    Ref<AttributeRow> attribute_pref;

    Ref<Node> basePanel_go, maxStarIcon_spr, active_go, activeBtnRp_spr;
    Ref<Label> rightBaseTip_lbl, activeBtn_lbl;

    Ref<Node> advancePanel_go, advanceMax_spr;
    Ref<Node> advancePoints_tf, lines_tf;  // the god's constellation and its lines
    Ref<Node> point1_go, pointLine_spr;
    Ref<GodsSystemMainSkillItemView> advanceSkill;  // the skill that grows with the phases
    Ref<Label> advanceSkillName_lbl;
    Ref<Sprite> advanceJinDu_spr;
    Ref<Label> advanceJinDu_lbl, advanceOpenTip_lbl, oneKeyUpPhaseBtn_lbl;
    Ref<Node> upPhase_go, upPhaseBtnRp_spr, oneKeyUpPhase_go, oneKeyUpPhaseBtnRp_spr,
        advanceBreak_go, advanceBreakBtnRp_spr;

protected:
    void onCreate() override;

private:
    using God = LogicLibrary::GodsSystemPanelLogic::God;

    void listArrived();
    void handled(const Ref<GodsSystem::S_C_GodsHandle>& result);
    void itemsChanged(const ChangedItem& change);
    void nameTabs();
    void showPage(int32_t page);
    void choose(int32_t god);
    void refresh();
    void showGod(const God& god);
    void showModel(int32_t model);
    void showBase(const God& god);
    void SetRightBaseAttributeShow();
    void showAdvanced(const God& god);
    void showPoints(const God& god);
    void showCost(const char* title, const Text& cost);
    bool hasRedPoint(const God& god, int32_t page) const;
    bool raiseOnce();
    void showAuto(bool isOn);
    God chosen() const;

    int32_t page_ = 0, chosenId_ = 0, shownModel_ = 0;
    bool isNew_ = true;  // until the first list has come or the player has chosen a god
    // The automatic raising has asked for a level, and no god has changed since.
    bool hasRaised_ = false;
    Ref<UI3DModel> figure_;
    AutoSlot raisesByItself_{this, &GodsSystemMainPanelView::raiseOnce, 0.3,
                             &GodsSystemMainPanelView::showAuto};
    RefreshSlot redraw_{this, &GodsSystemMainPanelView::refresh};
};
