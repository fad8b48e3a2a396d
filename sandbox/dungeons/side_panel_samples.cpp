/*
 * Shows the dungeon side panel in several states on made-up data. Each sample starts from
 * showSidePanel, which enters, sets the server and opens the panel, and then fills it. fbtipcamp
 * does so by dispatching a page of camp members, the others by tell, which poses as a server
 * reply.
 */
#include "sandbox/dungeons/side_panel_samples.h"

#include "dungeons/side_panel/camp_list_data.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/camp.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/samples/windows.h"
#include "world/map/display_map.h"

using namespace FuBenDisplayInfo;
using sandbox::DungeonServer;

namespace {

// Returns the panel's component for samples that go on to use its logic, as fbtipcamp does; the
// others ignore it.
Ref<FBTipCtrlData> showSidePanel()
{
    WindowSamples::enterAs(120);
    Sample::learnItems();
    DisplayMap::mServerId = "1";  // the player is on his home server
    const Ref<Node> panel = Sample::openPanel("fbtipctrl");
    panel->setLocalPosition({-130, 350, 0});
    return panel->component<FBTipCtrlData>();
}

// Sends a message to the side panel, as the server would.
void tell(int32_t talk, const Ref<Object>& message)
{
    Sample::tellReply(36, talk, message);
}

}

void SidePanelSamples::fbtipctrl()
{
    showSidePanel();
    const auto tips = make<VecLeftTipsInfo>();
    tips->nActivity = 1;
    for (const char* value : {"3", "275", ""}) {
        const auto tip = make<sLeftTipsInfo>();
        // The tip isn't in the list yet, so the keys run 1, 2, 3. bFinger is therefore set for the
        // third tip alone, the one with an empty first parameter.
        tip->nKey = tips->VecInfo.size() + 1;
        tip->nFlag = 1;
        tip->bFinger = tip->nKey == 3;
        tip->strParam1 = Text(value);
        tip->strParam2 = Text("8");
        tips->VecInfo.add(tip);
    }
    tell(15, tips);
}

void SidePanelSamples::fbtipline()
{
    showSidePanel();
    const auto schedule = make<LeftDisInfo>();
    schedule->mSchedule = {"第3波怪物", "下一波：|12|秒", "狼王[ff8080]已现身[-]#[u]前往[/u]",
                           "守住阵地，直到援军到来"};
    tell(2, schedule);
}

void SidePanelSamples::fbtipreward()
{
    showSidePanel();
    const auto ranking = make<RankInfos>();
    ranking->mType = Text("无尽试炼");
    ranking->mRankInfo = make<InfoList>();
    ranking->mRankInfo->stringDesp = Text("当前排名：12\n我的积分：3450");
    ranking->mRankInfo->buttonType = 3;
    for (const auto& [title, count] : {std::pair("第1至10名", 5), {"第11至50名", 2}}) {
        const auto tier = make<otherReward>();
        tier->mIndex = ranking->mRewardInfo.size() + 1;
        tier->strAwardDes = Text(title);
        // Both items of a tier get the tier's count: 5 of each in the first, 2 of each in the
        // second.
        for (const int32_t type : {4002, 1170}) {
            tier->itemList.add(make<CommonSpace::AwardItemNode>());
            tier->itemList.back()->nItemID = type;
            tier->itemList.back()->nItemMinNum = count;
        }
        ranking->mRewardInfo.add(tier);
    }
    tell(12, ranking);
}

void SidePanelSamples::fbtipsiege()
{
    fbtipctrl();
}

void SidePanelSamples::fbtipcamp()
{
    const Ref<FBTipCtrlData> panel = showSidePanel();
    const List<Ref<InterMsg::InterCampMunber>> members;
    for (const char* name : {"云游", "苏晚晴", "燕北归", "柳如烟"}) {
        const auto member = make<InterMsg::InterCampMunber>();
        // The size is read before the member is added. The first member gets id 1, job 100 and
        // level 80, the fourth id 4, job 103 and level 101.
        member->iGameID = members.size() + 1;
        member->mName = name;
        member->mjob = 100 + members.size();
        member->level = 80 + 7 * members.size();
        members.add(member);
    }
    MsgDispatch::SendMsg(InterMsg::InterProtocol::S_C_Page_Team_Member,
                         CampListData::Pages{{1, members}}, true);
    // The members are dispatched before this click, so the list has its data when the click is
    // handled.
    panel->logic()->TaskTopClick(Global::GetTip("O_P_5"));
}

void SidePanelSamples::experienceinleftdisplayitem()
{
    showSidePanel();
    const auto dungeon = make<S_C_CopyLeftDisplayCommon>();
    dungeon->infoList = {DungeonServer::aim("山猪为患", "击败山猪 1/2"),
                         DungeonServer::rewards("通关奖励", 1508)};
    tell(25, dungeon);
}
