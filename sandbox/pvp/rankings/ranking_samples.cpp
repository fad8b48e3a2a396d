/*
 * Opens ranking windows with made-up contents, without asking a server. The details window shows a
 * player who is near nobody, so his record is filled in by hand and then announced with the
 * message that a real reply would raise.
 */
#include "sandbox/pvp/rankings/ranking_samples.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/ranked_player_card.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

void RankingSamples::rankdetailpanel()
{
    constexpr int32_t details = 1233;
    constexpr uint32_t object = 900;
    constexpr const char* name = "叶孤舟";
    WindowSamples::enterAs(80);
    const auto param = make<Ranking3DDetailData::OpenParam>();
    param->roleid = object;
    param->playerName = name;
    SystemOpenUtil::OpenPanel(details, param);

    // The record, the window's parameter and the message below must all name the same id, or the
    // window would wait for another player.
    InterMsg::InterGhost& player = *Global::mInterClient->miniGhostOrCreate(object);
    player.roleID = object;
    player.mName = name;
    player.mLevel = 240;
    player.mGhostJob = 100;
    player.mGhostGender = 200;
    player.mCloth = 61001;
    player.mWeapon = 51001;
    player.mMaxHp = 982000;
    player.power = 51200;
    player.denfence = 20400;
    player.mCritRate = 1250;
    // Comes last, because whoever hears it may read the record at once and would find it half
    // filled.
    MsgDispatch::SendMsg(InterProtocol::cResInfoPlayer,
                         ValueMap{{"role_id", int64_t(object)}, {"player_id", object}}, true);
}

void RankingSamples::rankawardpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("rankawardpanel", ValueMap{{"rankNameList", List<Text>{"1", "2", "3", "4-10"}},
                                               {"rankAwardList", List<int32_t>{1, 2, 3, 4}}});
}
