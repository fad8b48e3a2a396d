#pragma once

#include "equipment/common/worn_list.h"
#include "equipment/improve/wash_rows.h"

// The tab on which a worn piece rises in quality. Scripts can turn it into two others: one changes
// a piece for another job into one for the hero's, the other hands on what a piece has gained.
class EquipTCQData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void mEquip_Click();
    void pEquip_Click();
    void tItem_Click();
    void Button_Click();
    void Help_Click();

    // Used only in the modes that scripts choose.
    void SelectWash_Click();
    void FreshmEquip_Click();
    void FreshtItem_Click();
    void Arrow_Click();
    void CheqType_Click();
    void Gou1_Click();
    void Gou2_Click();
    void Select_CaiLiao();
    void Click_yEquip();

    Ref<Node> EquipPanel;
    Ref<Sprite> EquipKuangBG;
    Ref<Label> EquipPanelDesp;
    Ref<WornList> wornList;

    // Three boxes: the chosen piece (m), the preview (p), and the material or target piece (t).
    Ref<Sprite> mEquipQua, pEquipQua, tItemQua;
    Ref<TextureWidget> mEquipICON, pEquipICON, tItemICON;
    Ref<Node> mEquipUpgradeObj, pEquipUpgradeObj, tEquipUpgradeObj;
    Ref<Label> mEquipUpgradeLabel, pEquipUpgradeLabel, tEquipUpgradeLabel;
    Ref<Node> mEquipLevelObj, pEquipLevelObj, tEquipLevelObj;
    Ref<Label> mEquipLevelLabel, pEquipLevelLabel, tEquipLevelLabel;
    Ref<Label> mEquipType, pEquipType, tItemType;  // the names of what lies in the boxes
    Ref<Sprite> pEquipEffect, effectParent;
    Ref<Node> NumObj;
    Ref<Label> CostNum;

    Ref<Node> Button, MaxLable, HelpButton;

    // Shown while one piece hands on to another: the attributes of both, and what is kept.
    Ref<Node> lianHuaInfo, mEquipProperty, tEquipProperty, tItemFresh;
    Ref<TCQWashSelectData> selectBlueprint;
    Ref<TCQWashLoadData> loadBlueprint;
    Ref<Grid> select_grid, load_grid;
    List<Ref<Sprite>> mEquipPropertyBtn;  // the mark of each attribute
    Ref<Node> GouObj, Gou1, Gou2;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};
