#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

class CampListData;
class DescriptionData;
class ExperienceInLeftDisplayItemData;
class ActivityRanking;
class SiegeTipsData;
namespace LogicLibrary {
class FBTipCtrlLogic;
}

// The side panel: on the maps of dungeons, bosses, battles and events it stands in the place of the
// task list. Its left tab tells of the event, the right one shows the team, the camp or a help.
class FBTipCtrlData : public BQBaseData {
public:
    Ref<LogicLibrary::FBTipCtrlLogic> logic() const;

    void Button1_Click();  // the left tab
    void Button2_Click();  // the right one
    void Arrow_Click();
    void TargetClick();
    void PrivilegeClick();
    void DoHook();
    void hearLists();  // they cover the ground, those of new rows and guests too

    Ref<Node> mObj;  // what slides away
    Ref<Node> mArrow, Arrow;
    Ref<Sprite> buttonSpr1, buttonSpr2, BG;
    Ref<Label> Button1Font, Button2Font;
    Text btnSelectName, btnUnSelectBtnName;  // sprites of the chosen tab, left and right
    Color btnLabSelectColor, btnLabUnSelectColor;
    Ref<Node> LeftObj, RightObj;

    // One of them at a time is in the left tab, or a panel of another feature.
    Ref<DescriptionData> LabelTran;
    Ref<ActivityRanking> newPanel;
    Ref<SiegeTipsData> ItemPanel;
    Ref<Node> leftCommon_go;
    Ref<Table> leftCommonTable;  // there
    Ref<ExperienceInLeftDisplayItemData> experienceInLeftDisplayItem_pref;

    Ref<ScrollView> help_sv;
    Ref<Label> HelpLabel;
    Ref<CampListData> playerTran;

    Ref<Node> target_btn, targetRP_go, privilege_btn;  // on the maps of bosses

protected:
    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    void onDestroy() override;

private:
    float time = 0;  // of the second that has begun
};
