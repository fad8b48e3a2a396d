#include "sandbox/pvp/realm/realm_samples.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/KingKneel.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"

using namespace ServerInfoProto;

static constexpr int32_t king = 900;

void RealmSamples::interservicepanel()
{
    constexpr int32_t realm = 1189, hour = 3600;
    WindowSamples::enterAs(300);
    SystemOpenUtil::OpenPanel(realm);
    const auto infos = make<ServerInfos>();
    for (const char* name : {"云海仙域", "昆仑仙域", "蓬莱仙域", "瑶池仙域"}) {
        const auto node = make<ServerInfoNode>();
        node->iIndex = infos->ServerInfoNodes.size() + 1;
        node->strServerName = Text(name);
        node->iBelongFlag = node->iIndex == 1;
        node->iStartDay = (node->iIndex - 1) * 11 * hour;
        infos->ServerInfoNodes.add(node);
    }
    tellReply(41, 0, infos);
}

void RealmSamples::interservicemainpanel()
{
    interservicepanel();
}

void RealmSamples::interserverfortpanel()
{
    constexpr int32_t fortress = 1191, guards = 6;
    WindowSamples::enterAs(300);
    SystemOpenUtil::OpenPanel(fortress);
    const auto told = make<SC_GuardLevelUpInfo>();
    told->iPrestige = 12800;
    for (int32_t i = 0; i < guards; ++i) {
        told->aGuardInfos.add(make<SC_GuardInfo>());
        told->aGuardInfos.back()->iLevel = i;
        told->aGuardInfos.back()->iExp = 60 * i;
    }
    tellReply(41, 1, told);
}

void RealmSamples::interserviceofficialpanel()
{
    constexpr int32_t officials = 119101;
    constexpr const char* names[] = {"叶孤舟", "苏晚晴", "燕北归", "柳如烟", "石中玉", "陆离"};
    WindowSamples::enterAs(300);
    SystemOpenUtil::OpenPanel(officials);
    const auto told = make<SC_OfficerWnd>();
    told->iPrestige = 86400;
    told->iMyPrestige = 320;
    told->iMyRank = 9;
    for (const char* name : names) {
        const int32_t place = told->aInfo.size();
        told->aInfo.add(make<SC_OfficerInfo>());
        SC_OfficerInfo& officer = *told->aInfo.back();
        officer.strName = Text(name);
        officer.iRank = place + 1;
        officer.iJob = 100 + place % 4;
        officer.iGender = 200 + place % 2;
        officer.iCloth = 61001 + place % 4;
        officer.iWeapon = 51001 + place % 4;
        officer.iCombatE = 9'800'000 - 700'000 * place;
    }
    tellReply(41, 3, told);
}

void RealmSamples::kingworship()
{
    WindowSamples::enterAs(80);
    openPanel("kingworship");
    InterMsg::InterGhost& player = *Global::mInterClient->miniGhostOrCreate(king);
    player.mName = "叶孤舟";
    player.mGuildName = "听雨楼";
    player.mGhostJob = 100;
    player.mGhostGender = 200;
    player.mCloth = 61001;
    player.mWeapon = 51001;
    soon([] {
        const auto info = make<KingKneel::KingKneelInfo>();
        info->sKingID = std::to_string(king);
        info->sNotice = Text("愿四海升平，与诸君共饮。");
        info->sComItem = Text("免费膜拜，可得5000银两");
        info->sDimItem = Text("诚心膜拜，可得20000银两");
        info->nFreeRemainTms = 1;
        tellReply(72, 1, info);
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cResInfoPlayer,
                             ValueMap{{"role_id", int64_t(king)}, {"player_id", uint32_t(king)}},
                             true);
    });
}

// The page as it is while nobody holds the title.
void RealmSamples::shenyumobaipanel()
{
    WindowSamples::enterAs(80);
    openPanel("shenyumobaipanel");
    const auto panel = make<FuBenDisplayInfo::MoBaiPanel>();
    panel->strNotice = make<FuBenDisplayInfo::NoticeInfo>();
    panel->nNeedMoney = 20;
    panel->nDiamRemainTms = 3;
    tellReply(36, 22, panel);
}
