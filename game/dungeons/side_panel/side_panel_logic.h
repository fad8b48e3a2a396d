#pragma once

#include "core/global.h"
#include "dungeons/side_panel/side_panel.h"
#include "ui/panels/view_logic.h"

namespace FuBenDisplayInfo {
struct DisPlayRank;
struct InfoList;
struct LeftDisInfo;
struct PassFlag;
struct RankInfos;
struct S_C_CopyLeftDisplayCommon;
struct VecLeftTipsInfo;
}
namespace InterMsg {
struct InterCampMunber;
}
class Guests;
struct WindowReply;

namespace LogicLibrary {

// Decides what the side panel shows, and when. The comment above each group of methods names their
// source.
class FBTipCtrlLogic : public ViewLogic<FBTipCtrlData> {
public:
    enum State { TaskList = -2, Hidden, LeftTab, RightTab };

    // side_panel_logic.cpp: how the panel begins and ends with a map
    FBTipCtrlLogic();
    void Close();
    void Update();  // called each second
    void showBossButtons();
    void TargetClick();
    const Ref<FBTipCtrlData>& view() const { return Data; }

    // tabs.cpp: the two tabs
    State ShowState() const;
    void setShowState(State state);
    bool takeContent(bool isEmpty = false);  // false if it isn't to be shown
    const Text& LeftText() const;
    void setLeftText(const Text& caption);  // what the right tab shows follows from it
    void Button1_Click();
    void Button2_Click();
    void TaskTopClick(const Text& caption);  // the second tab of the task list was tapped

    // frame.cpp: how the panel slides, and the text of the help
    void Arrow_Click();
    void setIsInScreen(bool isInScreen);
    void SetHelpMsg(int32_t id, bool reset);

    // contents.cpp: what the server tells for the panel
    void showBlock(const Ref<Node>& block);  // shows this block alone; nullptr for a guest
    void showGround();
    void setStringDesp(const Text& description);  // the lines are separated by "@"
    void Button_Click();                          // the button of an activity's ranking

    // for_scripts.cpp: functions that scripts replace, and others that only scripts call
    void HotluaAddListener();
    void HotluaRemoveListener();            // the panel is destroyed
    void HotluaClose();                     // the player has left the map
    void HotluaInitName(const Text& name);  // the name of an activity that is unknown here
    void FBTipsCtrlLua(int32_t windowid, int32_t talkid, const Ref<Stream>& stream);
    void ResetHelpDefaultBg();
    void LuaShowTopText();
    void SetVecLeftTipsInfo(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& info);
    void SetLongBg();
    void SetBG(int32_t width = 0, int32_t height = 0, const std::optional<Vec3>& position = {});
    int32_t GetHeight(bool isBG) const;

    Text BossName;  // the boss who drops the gold on the map "jkdb"

private:
    enum class RightContent { None, Tasks, Team, Camp, Explanation, Monsters, Bosses };

    void bind() override;
    void DisConnect(int32_t reason);
    void forgetAll();
    void RefreshRedPoint();

    static void showSpecialNotices(bool shown);
    void showTab();
    void showTeamList();  // shows or hides the team below the right tab
    static Text captionOf(RightContent content);
    static RightContent contentBeside(const Text& leftCaption);
    void showRightTab(RightContent content);

    void tellNames();
    void tellReply(const WindowReply& reply);

    void listenToServer();
    void showSchedule(const Ref<FuBenDisplayInfo::LeftDisInfo>& schedule);
    void endWhenPassed(const Ref<FuBenDisplayInfo::PassFlag>& flag);
    void showRanking(const Ref<FuBenDisplayInfo::RankInfos>& ranking);
    void showTotalInfo(const Ref<FuBenDisplayInfo::InfoList>& info);
    void showTips(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& tips);
    void openSettlement(const Ref<FuBenDisplayInfo::DisPlayRank>& result);
    void showDungeon(const Ref<FuBenDisplayInfo::S_C_CopyLeftDisplayCommon>& dungeon);
    void cNotifyGameMoneyChange(const ValueMap& change);
    void GetCampNum(const Map<int32_t, List<Ref<InterMsg::InterCampMunber>>>& pages);

    State _ShowState = Hidden;
    bool hasContent = false;  // something to show has come since the panel was hidden
    Text _Type;               // the left tab's caption
    RightContent rightContent = RightContent::None;
    bool isInScreen = true, isInAnim = false;
    int64_t CoinNum = 0;
    Ref<Guests> guests;
};

}
