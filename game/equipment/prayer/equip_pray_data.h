#pragma once

#include "equipment/common/forge_page.h"
#include "equipment/common/worn_list.h"
#include "ui/kit/effect_slot.h"

class PrayAttrData;

// The page on which prayer raises the lines of a worn piece, and a wash gives them new attributes.
class EquipPrayData : public BQBaseData {
public:
    void Equip_Click();
    void Item_Click();
    void FreshEquip_Click();
    void Arrow_Click();
    void Gou_Click();
    void Pray_Click();
    void Reset_Click();
    void Buy_Gold();
    void AutoPray_Click();
    void CheqType_Click();
    void Help_Click();

    Ref<WornList> wornList;
    Ref<Node> playerEquipPanel_go, noPlayerEquipPanel_go;
    Ref<Node> powerParent_tf, Go_PubPower;
    Ref<Sprite> EquipQua;
    Ref<TextureWidget> EquipICON;
    Ref<Node> star_go, EquipLevelObj;
    Ref<Label> EquipLevelLabel;
    Ref<Sprite> effect_spr, successEff_spr, failEff_spr;
    Ref<Grid> PrayGrid;
    Ref<PrayAttrData> lineBlueprint;

    // Praying.
    Ref<Node> Yubao, MaxLvSp;  // the cost of a prayer, or the mark of the top level
    Ref<Sprite> CostQua;
    Ref<TextureWidget> CostICON;
    Ref<Label> CostNum, XhLabel, haveMoney_lbl, Success;
    Ref<Node> AutoBtn;
    Ref<Label> AutoPrayFont;

    // Washing.
    Ref<Label> ResetXhLable, xyPrice;  // the price of the locks, and that of the material
    Ref<Sprite> costMoney_spr;
    Ref<Node> SelectGou;  // the tick with which missing material is bought

    DataCallLogic LogicStart, LogicOnDisable, LogicEquip_Click, LogicItem_Click,
        LogicFreshEquip_Click, LogicArrow_Click, LogicGou_Click, LogicPray_Click, LogicReset_Click,
        LogicBuy_Gold, LogicAutoPray_Click, LogicCheqType_Click, LogicHelp_Click;
    RoutineSlot praying{this};
    EffectSlot glow{this}, outcome{this};
    ListSlide slide{this, realSeconds};

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;
};
