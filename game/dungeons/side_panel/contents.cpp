/*
 * Fills the side panel from the server's messages. Handlers with content of their own, such as
 * showRanking, call takeContent first, then set the caption and switch to one of the four blocks
 * of the left tab. Others only alter what is there: showTotalInfo needs a ranking on show, and
 * GetCampNum changes captions without taking the content. The gold and the schedule share the
 * block for text lines.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "dungeons/side_panel/activity_ranking.h"
#include "dungeons/side_panel/camp_list_data.h"
#include "dungeons/side_panel/description_data.h"
#include "dungeons/side_panel/experience_in_left_display_item_data.h"
#include "dungeons/side_panel/guests.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "dungeons/side_panel/siege_tips_data.h"
#include "messages/FuBenDisplayInfo.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tasks/list/mini_task_controller_data.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using namespace FuBenDisplayInfo;

namespace LogicLibrary {

void FBTipCtrlLogic::listenToServer()
{
    constexpr int32_t window = 36;
    listen(window, 2, &FBTipCtrlLogic::showSchedule);
    listen(window, 4, &FBTipCtrlLogic::endWhenPassed);
    listen(window, 12, &FBTipCtrlLogic::showRanking);
    listen(window, 13, &FBTipCtrlLogic::showTotalInfo);
    listen(window, 15, &FBTipCtrlLogic::showTips);
    listen(window, 16, &FBTipCtrlLogic::openSettlement);
    listen(window, 25, &FBTipCtrlLogic::showDungeon);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange,
           &FBTipCtrlLogic::cNotifyGameMoneyChange);
    listen(InterMsg::InterProtocol::S_C_Page_Team_Member, &FBTipCtrlLogic::GetCampNum);
    Data->playerTran->watchCamp();
}

void FBTipCtrlLogic::showBlock(const Ref<Node>& block)
{
    // The blocks exclude each other: the one that is passed goes on and the other three go off, so
    // callers never hide the previous block themselves.
    for (const Ref<Node>& one : {Data->LabelTran->node(), Data->newPanel->node(),
                                 Data->ItemPanel->node(), Data->leftCommon_go})
        one->setActive(one == block);
}

// Lays the ground behind a block that has its content. Scripts choose another one here.
void FBTipCtrlLogic::showGround()
{
    SetBG(252, 294, Vec3{0, 3, 0});
}

void FBTipCtrlLogic::setStringDesp(const Text& description)
{
    // An empty description clears the lines but neither switches blocks nor lays the ground, so
    // another block that is on show stays.
    if (!description.empty())
        showBlock(Data->LabelTran->node());
    Data->LabelTran->ShowLines(description);
    if (!description.empty())
        showGround();
}

void FBTipCtrlLogic::showSchedule(const Ref<LeftDisInfo>& schedule)
{
    constexpr int32_t beastsHelp = 55;
    const Text map = Global::GetMapID();
    // These maps also show an explanation, or the gold that the player has won.
    const bool hasMore = map == "mwmk" || map == "jkdb";
    // An empty schedule counts as empty content, except on the two maps that have more to show.
    if (!takeContent(schedule->mSchedule.empty() && !hasMore))
        return;
    setLeftText(map == "mwmk"      ? Global::GetTip("HuoDong_LeftDesc_SHHJ")
                : map == "vipboss" ? Global::GetTip("N_B_L_10947")
                                   : Global::GetTip("S_DN_2"));
    Text lines;
    // The lines are joined with the mark at which ShowLines splits them: "a" and "b" become "a@b".
    for (const Text& line : schedule->mSchedule)
        lines += lines.empty() ? line : "@" + line;
    setStringDesp(lines);
    if (map != "mwmk")
        return;
    showRightTab(RightContent::Explanation);
    // The server may send the schedule repeatedly; the help text is set only while the label is
    // still empty.
    if (Data->HelpLabel->text().empty())
        SetHelpMsg(beastsHelp, true);
}

void FBTipCtrlLogic::endWhenPassed(const Ref<PassFlag>& flag)
{
    if (flag->mPass == 1)
        Close();
}

void FBTipCtrlLogic::showRanking(const Ref<RankInfos>& ranking)
{
    // The guests are asked first. If they take the ranking, the panel's own content and caption
    // stay untouched.
    if (guests->takeRanking(ranking))
        return;
    takeContent();
    setLeftText(ranking->mType);
    showBlock(Data->newPanel->node());
    Data->newPanel->ShowRanking(ranking);
    showGround();
    Data->hearLists();
}

void FBTipCtrlLogic::Button_Click()
{
    // Relies on info being set, which holds for a visible button, as ActivityRanking hides it
    // without info.
    const InfoList& info = *Data->newPanel->info;
    // A positive UID names the panel to open. Without one, the button is recognized by its caption
    // together with the map, and a click that fits neither does nothing.
    if (info.UID > 0)
        SystemOpenUtil::OpenPanel(info.UID);
    else if (info.buttonFont == Global::GetTip("G_W_L_P_5") &&
             world::mapId().find("lxmk") != Text::npos)
        Global::mInterClient->LuaMsg("lxmk", 600, "");
}

void FBTipCtrlLogic::showTotalInfo(const Ref<InfoList>& info)
{
    // This message brings no tiers of rewards, so it can only renew a ranking that showRanking has
    // already laid out.
    if (Data->newPanel->node()->active())
        Data->newPanel->ShowTotalInfo(info);
    else
        LoggerHelper::Error("there is no ranking to update");
}

void FBTipCtrlLogic::showTips(const Ref<VecLeftTipsInfo>& tips)
{
    constexpr int32_t siege = 1, immortalWar = 2, siegeHelp = 131;
    // Has to come before takeContent, so that these tips don't displace what the panel is showing.
    if (tips->nActivity == immortalWar)  // another feature's panel shows these tips
        return;
    if (tips->nActivity != siege)
        return SetVecLeftTipsInfo(tips);
    takeContent();
    setLeftText(ActivityName::of(ActivityName::immortalWorldContending));
    SetHelpMsg(siegeHelp, true);
    showBlock(Data->ItemPanel->node());
    Data->ItemPanel->FreshGWGC(tips);
    showGround();
}

void FBTipCtrlLogic::openSettlement(const Ref<DisPlayRank>& result)
{
    SystemOpenUtil::OpenPanel(FunctionId::settlement,
                              ValueMap{{"time", result->mCountDown},
                                       {"rewards", result->mAwards},
                                       {"title", Text(result->strTitle)},
                                       {"otherTip", Text(result->strSubTitle)}});
}

void FBTipCtrlLogic::showDungeon(const Ref<S_C_CopyLeftDisplayCommon>& dungeon)
{
    if (!takeContent(dungeon->infoList.empty()))
        return;
    setLeftText(Global::GetTip("HuoDong_LeftDesc_Fuben"));
    // Where an empty list gets this far, only the caption changes and the rows are left alone.
    if (dungeon->infoList.empty())
        return;
    showBlock(Data->leftCommon_go);
    showRows(Data->leftCommonTable, Data->experienceInLeftDisplayItem_pref, dungeon->infoList,
             &ExperienceInLeftDisplayItemData::InitItem);
}

// Shows the gold that the player has won so far on the map "jkdb".
void FBTipCtrlLogic::cNotifyGameMoneyChange(const ValueMap& change)
{
    if (Global::GetMapID() != "jkdb" || !change.has("gold_change"))
        return;
    // The event brings a difference, not a total: changes of 50 and 30 raise CoinNum by 80. The
    // whole line is then written anew.
    CoinNum += change.at("gold_change").to<int64_t>();
    setStringDesp(Global::GetTip("FBT_C_L_10680", BossName, CoinNum));
}

// Sets the captions when the members of the camp come. The camp's list follows the news by itself,
// and the player can open it from the task list, too.
void FBTipCtrlLogic::GetCampNum(const CampListData::Pages& pages)
{
    // The siege is recognized by its block, which showTips switches on.
    const bool isSiege = Data->ItemPanel->node()->active();
    const auto isEmpty = [](const auto& page) { return page.empty(); };
    // Without any member there is nothing to caption; this also holds if no page came at all.
    // Content other than the siege keeps its own caption.
    if (std::ranges::all_of(pages.values().view(), isEmpty) || (hasContent && !isSiege))
        return;
    setLeftText(isSiege ? Global::GetTip("FBT_C_L_10679") : captionOf(RightContent::Tasks));
    // The task list may not exist yet, and its caption is touched only while the right tab shows
    // the camp.
    if (const Ref<MiniTaskControllerData> tasks = MiniTaskControllerData::Instance;
        tasks && rightContent == RightContent::Camp)
        tasks->labelTeam->setText(captionOf(rightContent));
}

}
