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

    void Button1_Click();  // chooses the left tab
    void Button2_Click();  // chooses the right tab
    void Arrow_Click();
    void TargetClick();
    void PrivilegeClick();
    void DoHook();
    // Lets a tap on a list do what a tap on the ground does, which the lists cover. New rows and
    // guests bring new lists, so this is called again for them.
    void hearLists();

    Ref<Node> mObj;  // the part that slides away
    Ref<Node> mArrow, Arrow;
    Ref<Sprite> buttonSpr1, buttonSpr2, BG;
    Ref<Label> Button1Font, Button2Font;
    Text btnSelectName, btnUnSelectBtnName;  // sprites of the chosen tab, left and right
    Color btnLabSelectColor, btnLabUnSelectColor;
    Ref<Node> LeftObj, RightObj;

    // The left tab shows one of these at a time, or the panel of another feature.
    Ref<DescriptionData> LabelTran;
    Ref<ActivityRanking> newPanel;
    Ref<SiegeTipsData> ItemPanel;
    Ref<Node> leftCommon_go;
    Ref<Table> leftCommonTable;  // the blocks in leftCommon_go
    Ref<ExperienceInLeftDisplayItemData> experienceInLeftDisplayItem_pref;

    Ref<ScrollView> help_sv;
    Ref<Label> HelpLabel;
    Ref<CampListData> playerTran;

    Ref<Node> target_btn, targetRP_go, privilege_btn;  // shown on the maps of bosses

protected:
    void onCreate() override;
    void onFrame() override;
    void onDisable() override;
    void onDestroy() override;

private:
    float time = 0;  // the part of the current second that has passed
};
