#pragma once

#include "equipment/common/worn_list.h"

namespace engine {
class BoxCollider;
}

// The page on which worn pieces are strengthened.
class EquipUpGradeData : public BQBaseData {
public:
    void Equip_Click();
    void Item_Click();
    void PerItem_Click();
    void Arrow_Click();
    void Gou_Click();
    void QH_Click();
    void AutoQH_Click();
    void UpItem_Click();
    void Help_Click();
    void Click_GotoMaterialSystem();
    void CritEffectFinished();

    Ref<Node> EquipPanel;
    Ref<WornList> wornList;
    Ref<Node> playerEquipPanel_go, noPlayerEquipPanel_go;

    // The chosen piece.
    Ref<Sprite> EquipQua;
    Ref<TextureWidget> EquipICON;
    Ref<Node> star_go, EquipLevelObj;
    Ref<Label> EquipLevelLabel;
    Ref<Label> LevelLabel, NewLvLabel, NextLvLabel;
    Ref<Sprite> NextJiantou;
    List<Ref<Sprite>> Stars;
    Ref<Node> Manji;  // shown when the top level is reached

    // The attributes that strengthening gives the piece, and what they gain with the next level.
    Ref<Grid> AttrGrid;
    List<Ref<Node>> AttrObjList, AttrArrowList;
    List<Ref<Label>> AttrLabelList;
    List<Ref<Sprite>> AttrEffectList;
    Ref<Node> zlObj, zlArrow;  // fight power
    Ref<Label> zlLabel, powerUp;

    // The chance of a step, its material, and the second material that makes the step sure.
    Ref<Node> Progress;
    Ref<Label> PointLabel, upgradeFailLabel;
    Ref<Sprite> CostQua, pQua;
    Ref<TextureWidget> CostICON, pICON;
    Ref<Label> CostNum, pNum;
    Ref<Node> pItem;

    Ref<Node> aGou, SelectGou;  // while the tick shows, missing material is bought
    Ref<Sprite> costMoney_spr;
    Ref<Label> xyPrice;
    Ref<Node> aBtn;
    Ref<Sprite> QHButtonBG;
    Ref<BoxCollider> QHButtonCollider;
    Ref<Label> QHButtonFont, AutoQHFont;
    Ref<Node> targetRedPoint, levelPanel;

    Ref<Sprite> effParent, mEffectSpr;
    Ref<Node> CritObj;
    Ref<Label> mCrit1, mCrit2;

    DataCallLogic LogicStart, LogicOnDestroy, LogicOnDisable, LogicEquip_Click, LogicItem_Click,
        LogicPerItem_Click, LogicArrow_Click, LogicGou_Click, LogicQH_Click, LogicAutoQH_Click,
        LogicUpItem_Click, LogicHelp_Click, LogicCritEffectFinished;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

private:
    void LoadEffect();
};
