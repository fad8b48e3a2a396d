#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class FirstChargePopupPanelData;
class FirstChargeTimerPanelData;
class IconsManagerData;
class LineItemData;
class NewFunctionPreviewData;

// The upper right corner of the main screen: where the hero is, and beside that either the function
// icons or, in a dungeon, the way out. LittleMapLogic decides what it shows.
class LittleMapData : public BQBaseData {
public:
    void Init();
    void OnClickOpenMap();
    void ShowLines();
    void ClickMapTeamBtn();
    void PickUpMapPanel();  // folds the icons away, or back
    void ClickLeaveButton();
    void ClickLeaveGoToMainCityBtn();
    void ZhuFuButton();

    // Showing one of these three hides the others.
    void SetLeaveBtnState(bool state);
    void SetLeaveServerBtnState(bool state);
    void SetLeaveGotoMainCityBtnState(bool state);

    // need_help.cpp: a dead hero calls others for help.
    bool CanShowHelpButton() const;
    void RefreshNeedHelpButton();
    void ShowNeedHelpIcon(bool show);
    void OnNeedHelpClick();
    void NeedHelpButtonCountDown();  // the player's call has gone out

    Ref<Label> Label_MapName, Label_Coordinate;
    Ref<Node> mMapTeamBtn, ZuDuiYaoQing, mNeedHelp;
    Ref<Label> labelNeedHelpTime;
    DeedSlot callingForHelp;

    Ref<Node> mLinePanel, mLineParent, CloseBj;
    Ref<Sprite> mLineBg;
    Ref<LineItemData> mLineItem, mCurLineData;

    Ref<Node> leaveBtn_tf, mLeaveButton, InServer, mLeaveGoMainCityBtn, mZhuFuButton;
    Ref<Label> fubenTime;
    Ref<Sprite> zhuFuFingerEff_spr, blessingEffect_spr;

    Ref<Node> iconsManagerBlueprint, IconsManagerDynamicParent_tf;
    Ref<IconsManagerData> iconsManagerData;
    Ref<Node> pickBtnParent_tf, pickArrow, pickUp_go, pickUpRedPoint;
    Ref<Node> bigEvents_tf, newFunctionPreviewBlueprint;
    Ref<NewFunctionPreviewData> newFunctionPreviewData;

    Ref<Grid> shouchong_grid;
    Ref<FirstChargeTimerPanelData> FirstChargeTimerPanel_pre;
    Ref<FirstChargePopupPanelData> FirstChargePopupPanel_pre;

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    void addIcons();
    void setLeaveButton(const Ref<Node>& button, bool state);

    CountdownSlot corNeedHelpCutTime{this};
};
