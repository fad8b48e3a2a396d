/*
 * Declares the page of worn spirit equipment and the row for one of its attribute lines. The
 * places, attributes and skills each have a grid and a row blueprint, which the page combines to
 * build its lists. The private methods are mostly handlers of events, and they work on the shared
 * logic and the widgets that onCreate sets up.
 */
#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"

class PubPowerData;
class SpiritEquipItemData;
class SpiritEquipSkillItemData;

class SpiriteEquipAttrItemData : public Component {
public:
    struct Line {
        Text type, value;
        int32_t index = 0;  // the line's place in the list
    };
    void SetText(const Line& data);

    Ref<Label> type_lbl, value_lbl;
};

// The page of spirit equipment: what is worn, what it gives in all, and the skills of the set.
class SpiritEquipPanelData : public Component, public Listener {
public:
    void RefineClick();
    void CrossBossClick();
    void HelpClick();

    Ref<Grid> equipGrid_grid;
    Ref<SpiritEquipItemData> spiritEquipItem_blueprint;
    Ref<Node> powerTrans_tf, pubPowerData_blueprint;
    Ref<ScrollView> AttrPanel_sv;
    Ref<Grid> attrGrid_grid;
    Ref<SpiriteEquipAttrItemData> attributeAttrItem;
    Ref<Node> noAttrTips_go;
    Ref<Grid> SkillBuffGrid_grid;
    Ref<SpiritEquipSkillItemData> spiritEquipSkillItem_blueprint;
    Ref<Node> strongRedPoint_go;

protected:
    void onCreate() override;
    void onStart() override;

private:
    static constexpr int32_t RED_POINT_SPIRITEQUIP = 1180;

    void InitEquip();
    void InitSkill();
    void RefreshSkillState();
    void RefreshRedPoint();
    void UpdateAllAttr(const Ref<SpiritEquip::S_C_SpiritEquipAllAttr>& summary);
    void UpIconClick(int32_t place);
    void RefreshEquipItem(const ChangedItem& change);
    void RefreshPurifyLevel(const ValueMap& change);

    // Set at the start of onCreate. The handlers use it without a check, so it must be there
    // before they are registered.
    Ref<LogicLibrary::SpiritEquipPanelLogic> logic;
    Ref<PubPowerData> powerData;
    // Stays null until a summary first has nothing to list, and so keeps the tip from being built
    // twice.
    Ref<Node> noAttrTipsGo;
    // Runs InitEquip on request, for changes of items and of purify levels.
    RefreshSlot refresh{this, &SpiritEquipPanelData::InitEquip};
};
