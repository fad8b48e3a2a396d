#pragma once

#include "equipment/common/worn_list.h"

// The tab on which a worn piece advances to the next one of its chain (进阶).
class EquipAdvanceData : public BQBaseData {
public:
    void mEquip_Click();
    void pEquip_Click();
    void tItem_Click();
    void tEquip_Click();
    void Arrow_Click();
    void Button_Click();
    void Role_Click();
    void Bag_Click();
    void CheqType_Click();
    void Help_Click();
    void Target_Click();
    void Click_GotoMaterialSystem();

    Ref<Node> EquipPanel;
    Ref<Sprite> EquipKuangBG;
    Ref<WornList> wornList;

    // Four boxes: the chosen piece (m), the preview (p), the material and the target equipment (t).
    Ref<Sprite> mEquipQua, pEquipQua, tItemQua, tEquipQua;
    Ref<TextureWidget> mEquipICON, pEquipICON, tItemICON, tEquipICON;
    Ref<Node> mEquipUpgradeObj, pEquipUpgradeObj;
    Ref<Label> mEquipUpgradeLabel, pEquipUpgradeLabel;
    Ref<Node> mEquipLevelObj, pEquipLevelObj, tItemLevelObj, tEquipLevelObj;
    Ref<Label> mEquipLevelLabel, pEquipLevelLabel, tItemLevelLabel, tEquipLevelLabel;
    Ref<Label> mEquipName, pEquipName;
    Ref<Node> tItemObj, tItemLock, tItemNumObj, tEquipObj, tEquipLock;
    Ref<Label> tItemCostNum;

    Ref<Node> sjButton, isMax, targetPanel;
    Ref<Label> advance_lbl;  // the label at which the guide points
    Ref<Sprite> pEquipEffect, SuccessEffect;
    Ref<Node> EffectFont;

    // The buttons 身上 and 背包, which choose between the worn pieces and those in the bag. They
    // are hidden, because only scripts can add pieces of the bag to the list.
    Ref<Sprite> inRoleButtonBG, inBagButtonBG;
    Ref<Label> inRoleButtonFont, inBagButtonFont;
    Ref<Node> RedPoint, RedPoint1, RedPoint2, RedPoint3;

    DataCallLogic LogicOnDisable;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;
};
