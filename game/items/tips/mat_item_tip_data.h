#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class Panel;
class ScrollView;
class Sprite;
class Table;
class TextureWidget;
}
class CommonSingleAttrItemData;
class FourSysSuitAttrItemData;
class MatTipButtonData;
class MatTipGotoItemData;

// The widgets of the one tip that shows every item. It lives as long as the client. MatItemTipLogic
// fills the body that suits the item.
class MatItemTipData : public CustomBehavior {
public:
    void Close_Click();

    Ref<Panel> mPanel;
    Ref<Node> mObj;  // everything that is seen of the tip
    Ref<Node> mBlackBg;
    Ref<Node> petCard_go, petIcon_tf;  // for a pet that somebody shows in the chat
    Ref<Label> petName_lbl, petLevel_lbl, petScore_lbl;
    Ref<MatTipButtonData> mBTBlueprint;
    Ref<MatTipGotoItemData> mGTBlueprint;
    Ref<FourSysSuitAttrItemData> mSuitAttrItem;
    Ref<CommonSingleAttrItemData> CommonSingleAttrItem_pref;
    Ref<Node> pubPower_pref;

    // Materials and boxes.
    Ref<Node> mMatTipObj, matBasic_go, matBasicBG_go, matDownObj, matDressTip_go;
    Ref<Label> matName, matType, matType1, matLevel, matLevel1, matNum, matDesp;
    Ref<Sprite> matQua;
    Ref<Node> matQuaEffectParent;
    Ref<TextureWidget> matICON;
    Ref<Grid> matTypeGrid;
    Ref<Node> matModel_go, matItemModel_go, matModelButtomEffectParent, matPubPower_tf;
    Ref<Grid> matBTGrid, matGTGrid;  // the buttons, and the sources of the item
    Ref<Node> matTipObj;             // the box of the sources
    Ref<Sprite> matGTBg;

    // Dragon balls.
    Ref<Node> DragonGod;
    Ref<Label> DragonGod_Title, DragonGod_Type, DragonGod_Level;
    Ref<Label> DragonGod_BaseCom, DragonGod_MultipleCom, DragonGod_BasicAttr, DragonGod_OtherAttr;
    Ref<Sprite> DragonGod_Qua, DragonGod_Bg;
    Ref<TextureWidget> DragonGod_Icon;
    Ref<Grid> DragonGod_BtnGrid;

    // Equipment: the shown piece, and the worn piece beside it. EquipTipBody explains the widgets.
    Ref<Node> mainEquipTipObj, secEquipTipObj;
    Ref<Label> mainEquipName, secEquipName;
    Ref<Sprite> mQuaSpr, secQuaSpr;
    Ref<Sprite> mainEquipQua, secEquipQua;
    Ref<Node> mainEquipQuaEffecParent, secEquipQuaEffectParent;
    Ref<TextureWidget> mainEquipICON, secEquipICON;
    Ref<Node> mainDressTip, secDressTip;
    Ref<Node> mainEquipExcellentStar, secEquipExcellentStar;
    Ref<Label> mainEquipType, secEquipType;
    Ref<Label> mainEquipLevel, secEquipLevel;
    Ref<Label> remainTime, secRemainTime;
    Ref<Label> mainEquipBasicCom, secEquipBasicCom;
    Ref<Label> mainEquipMultCom, secEquipMultCom;

    Ref<ScrollView> mainEquipSV, secEquipSV;
    List<Ref<Node>> mainCenterObjs, secCenterObjs;
    List<Ref<Sprite>> mainEquipStar, secEquipStar;
    Ref<Label> mainEquipSpecilaAttTitle, secEquipSpecilaAttTitle;
    Ref<Label> mainEquipSpecilaQuaLabel, secEquipSpecilaQuaLabel;
    Ref<Label> mainEquipSpecilaAttLabel, secEquipSpecilaAttLabel;
    Ref<Label> mainEquipBasicAttTitle, secEquipBasicAttTitle;
    Ref<Label> mainEquipBasicAttLabel, secEquipBasicAttLabel;
    Ref<Label> refineInfo, secRefineInfo;
    Ref<Label> mainEquipPlugTitleLabel, secEquipPlugAttTitle;
    Ref<Label> mainEquipPlugAttLabel, secEquipPlugAttLabel;
    Ref<Node> mainGemTip, secGemTip;
    Ref<Node> mainGems, secGems;
    List<Ref<Node>> mainEquipHoleLock, secEquipHoleLock;
    List<Ref<TextureWidget>> mainEquipHoleGemIcon, secEquipHoleGemIcon;
    List<Ref<Label>> mainEquipHoleGemLabel, secEquipHoleGemLabel;

    Ref<Node> mSuitAttrPanel, mSecSuitAttrPanel;
    Ref<Label> mSuitNumLab, mSecSuitNumLab;
    Ref<Table> mSuitAttrTB, mSecSuitAttrTB;
    Ref<Node> mainGodPowerSuitAttr_go, secGodPowerSuitAttr_go;
    Ref<Label> mainGodPowerSuitPart_lbl, secGodPowerSuitPart_lbl;
    Ref<Grid> mainGodPowerSuitAttr_grid, secGodPowerSuitAttr_grid;
    Ref<Table> mainGodAttrTab, secGodAttrTab;
    Ref<Label> mainGodCurLvAttrLab, secGodCurLvAttrLab;
    Ref<Label> mainGodNextLvAttrLab, secGodNextLvAttrLab;
    Ref<Label> mainGodMaxLvAttrLab, secGodMaxLvAttrLab;

    Ref<Grid> equipBTGrid, equipGTGrid;  // the buttons, and the sources of the item
    Ref<Node> mainTipObj;                // the box of the sources
    Ref<Sprite> equipGTBg;

protected:
    void onCreate() override;
    void onDestroy() override;
};
