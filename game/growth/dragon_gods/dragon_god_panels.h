#pragma once

#include "growth/dragon_gods/dragon_god_page.h"
#include "ui/kit/effect_slot.h"

class AttributeRow;

// The page 觉醒. When all parts of a dragon god are lit, the player awakens him here, and can then
// take on his look.
class DragonGodActivePanelData : public DragonGodPage {
public:
    void ActiveClick();

    Ref<Sprite> active_spr;

protected:
    void showParts(const Logic::God& god) override;
    void describeSkill(const Logic::God& god, SkillTipParam& tip) const override;
    Logic::Function function() const override { return Logic::Activation; }
    int32_t help() const override { return 250; }

private:
    void light(int32_t part);

    EffectSlot readiness{this};
};

// The page 升星, where the parts of a dragon god rise from star to star.
class DragonGodPanelData : public DragonGodPage {
public:
    void ActiveClick();  // raises the chosen part
    void WearClick();

    Ref<Label> part_lbl, activeBtn_lbl, wearBtn_lbl;
    Ref<Grid> attributeR_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> activeCost_go, activeCost_tf, activeBtnRp_spr, maxStar_go, wear_btn;

protected:
    void showParts(const Logic::God& god) override;
    void describeSkill(const Logic::God& god, SkillTipParam& tip) const override;
    Logic::Function function() const override { return Logic::Stars; }
    int32_t help() const override { return 251; }

private:
    void choose(int32_t part);
    // Returns the god's first part if he lacks the chosen one.
    Logic::Part chosenPart(const Logic::God& god) const;
    void ShowAttributeAdd(const Logic::God& god, const Logic::Part& part);
    void ShowCostInfo(const Logic::God& god, const Logic::Part& part);

    int32_t chosenId = 0;
};
