#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "tables/DBVector3.h"

namespace EquipTreasureHunt {
struct S_C_OpenEquipTreasureHuntPanel;
struct S_C_TreasureHunt;
struct S_C_TreasureHuntBagIsFull;
struct noteNode;
}
namespace LogicLibrary {
class TreasureHuntSystemLogic;
}
class UI3DModel;
class treasureHuntItemData;
class treasureHuntRecordItemData;
struct equip_treasure_huntDB;

// The page of a treasure hunt: for equipment (装备寻宝), with a lucky value and records, or for
// dragons (寻龙).
class TreasureHuntPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes its function; 134302 is the dragon hunt

    void Find_1Click();
    void Find_10Click();
    void Find_64Click();
    void WarehouseClick();
    void DragonRcordClick();
    void MRecordClick();
    void AllRecordClick();
    void HelpClick();
    void ShopClick();

    Ref<Node> equip_go, dragon_go;
    Ref<Grid> item_tf;
    Ref<treasureHuntItemData> treasureHuntItem_pref;
    Ref<Sprite> model_spr, bar_spr;
    Ref<Label> name_lbl, bar_lbl, tip_lbl, sore_lbl;
    Ref<Sprite> mRecord_spr, allRecord_spr;
    Ref<ScrollView> record_sv;
    Ref<Table> record_table;
    Ref<treasureHuntRecordItemData> treasureHuntRecordItem_pref;
    List<Ref<Node>> prices;  // for one, ten and fifty draws
    List<Ref<Label>> drawLabels;
    Ref<Node> find1Price_go, rp_go;  // the price of a single draw, or the red point of a free one
    Ref<Node> warehouseRp_go;

protected:
    void onCreate() override;

private:
    using State = Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>;

    void Ask();
    void Result_OpenInfo(const State& state);
    void Result_Find(const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result);
    void TreasureHunt_Full(const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full);
    void Process_Item_Change();
    void RefreshMoney();

    bool isOfEquipment() const { return nTreasureHuntType == 1; }
    DBVector3 priceOf(int32_t draw) const;  // draw: the button, 1 to 3
    void SetMainUI();
    void SetBar();
    void ShowModel();
    void showRecords();
    void showShowcase();
    void hunt(int32_t draw);

    Ref<LogicLibrary::TreasureHuntSystemLogic> systemLogic;
    int32_t nTreasureHuntType = 1;
    Ref<equip_treasure_huntDB> DB;
    State info;
    bool showsOwnRecords = false;
    Ref<UI3DModel> ui3DModel;
};
