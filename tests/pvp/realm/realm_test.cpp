/*
 * Checks the pages for play across servers and for the worship of kings, mostly by feeding them
 * made-up replies and reading the labels and requests that follow. A page is usually opened first;
 * replyToWindow then hands it a message chosen by two numbers, such as 41 and 0 for the server
 * list, and clicks on the page come out as requests. Collecting requests also empties the record,
 * so each check sees what was sent since the last one. One test builds on Playing instead of
 * Realm, because it needs the sandbox to answer.
 */
#include "assets/config.h"
#include "engine/script/lua.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/quit_server.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/KingKneel.h"
#include "messages/ServerInfoProto.h"
#include "pvp/match/match_panel_data.h"
#include "pvp/realm/inter_server_fort_panel_data.h"
#include "pvp/realm/inter_service_official_panel_data.h"
#include "pvp/realm/inter_service_panel_data.h"
#include "pvp/realm/realm_notices.h"
#include "pvp/worship/king_worship_data.h"
#include "pvp/worship/realm_king_worship.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/rankings/chart_server.h"
#include "tables/kingkneel_clientDB.h"
#include "tables/titleDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using namespace ServerInfoProto;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The two ids differ, which puts the player on his home server. They are static and outlive a
// test, so each test of this fixture sets them anew; the test of the way home makes them equal.
struct Realm : Playing {
    Realm()
    {
        silenceServer();
        DisplayMap::mServerId = "17";
        DisplayMap::mServerCrossId = "900";
    }

    // Both ids derive from the place, so place 2 has master 72 and server 82, and a request shows
    // which slot it came from and whether the two were swapped.
    static Ref<ServerInfoNode> serverAt(int32_t place, int32_t secondsToOpening, bool isOwn = false)
    {
        const auto node = make<ServerInfoNode>();
        node->iIndex = place;
        node->iMasterServerID = 70 + place;
        node->iServerID = 80 + place;
        node->strServerName = "S" + std::to_string(place);
        // Despite its name the field holds seconds: 90061 is one day, one hour, one minute and one
        // second.
        node->iStartDay = secondsToOpening;
        node->iBelongFlag = isOwn;
        return node;
    }
    void tellServers(std::initializer_list<Ref<ServerInfoNode>> servers) const
    {
        const auto infos = make<ServerInfos>();
        for (const auto& server : servers)
            infos->ServerInfoNodes.add(server);
        replyToWindow(41, 0, infos);
    }
    // Takes the crossing requests sent so far as pairs of master id and server id, so a second
    // call without a new click returns an empty list.
    std::vector<std::tuple<int32_t, int32_t>> crossings()
    {
        std::vector<std::tuple<int32_t, int32_t>> asked;
        for (const auto& request : requests(Id::cReqCrossPlay))
            asked.push_back(request.as<int32_t, int32_t>());
        return asked;
    }
};

TEST_F(Realm, AServerOpensWhenItsTimeHasCome)
{
    const auto page = open<InterServicePanelData>("interservicepanel");
    page->GotoClick();
    EXPECT_THAT(crossings(), IsEmpty()) << "the list hasn't come yet";
    // The list is out of order on purpose: a slot is found by the server's place, not by its
    // position in the list. Place 9 comes before place 3 and must not keep that one from being
    // filled in.
    tellServers({serverAt(1, 0, true), serverAt(2, 90061), serverAt(9, 0), serverAt(3, 3)});
    const auto state = [&](int32_t place) {
        return read(page->mServerList[place - 1]->mStartDay->node());
    };
    EXPECT_EQ(state(2), "1天01时01分后开启");
    EXPECT_TRUE(page->mServerList[3]->node()->active());
    EXPECT_EQ(state(4), "暂未开放") << "it has no server";
    // Place 3 still has three seconds to go, so the click must send nothing.
    page->mServerList[2]->Click();
    EXPECT_THAT(crossings(), IsEmpty());
    // The remaining three seconds run out while the page is hidden, and the label must be right
    // once it is shown again.
    page->node()->setActive(false);  // the player looks at another tab
    pass(4);
    page->node()->setActive(true);
    EXPECT_EQ(state(3), "已开启");

    // The new list replaces the long countdown of place 2 and leaves out the others.
    tellServers({serverAt(2, 0)});  // this server opens earlier than the first list has said
    pass(2);
    EXPECT_EQ(state(2), "已开启");
    page->mServerList[1]->Click();
    page->GotoClick();
    // The click on place 2 gives (72, 82). The second pair is the player's own server, still known
    // from the first list although the second didn't contain it.
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(72, 82), std::tuple(71, 81)));
}

TEST_F(Realm, HasAPlaceForEachOfItsServers)
{
    const auto page = open<InterServicePanelData>("interservicepanel");
    tellServers({serverAt(1, 0)});
    page->GotoClick();
    // A list has come but none of its servers is marked as his own, so the request goes out with
    // zeros. Before a list has come, nothing is sent at all.
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(0, 0))) << "the server tells him why";
    tellServers(
        {serverAt(1, 0), serverAt(2, 0), serverAt(3, 0), serverAt(4, 0), serverAt(5, 0, true)});
    page->GotoClick();
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(75, 85)));
    // The fifth place is reached by dragging the row to the left. Tapping it must give the same
    // pair as GotoClick, which shows that the last slot can be reached and belongs to server 5.
    tap(dragToLast("realmserver/ground", {-100, 0}));
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(75, 85)));
}

TEST_F(Realm, IsShownAloneAmongTheBattlesAcrossServers)
{
    constexpr int32_t realm = 2212;
    reply(Id::cNotifyWindowIcon, int32_t(1), realm, int32_t(1));
    openPanel("crossservermatchpanel");
    EXPECT_TRUE(shown("crossservermatchpanel/pagetab"));
    // The panel has to be closed in between, since the second opening names a battle and must show
    // that page without the tabs.
    UIManager::CloseAll();
    openPanel("crossservermatchpanel", realm);
    EXPECT_TRUE(shown("crossservermatchpanel/interservicepanel"));
    EXPECT_FALSE(shown("crossservermatchpanel/pagetab"));
}

TEST_F(Realm, AScriptAddsAPageWithABattleThatEnds)
{
    // The loader finds no script, so the Lua code has to do with the text passed to run.
    const auto lua = make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // One table serves both runs as their names, which is how the second script gets at slot.
    const auto names = lua->newTable();
    lua->run(R"(patch(client.MatchHub, 'HotluaInitAllPanelAdd', function(hub)
        hub:AddPage(1189, '秘境', 'interservicepanel')
    end))",
             "test", names);
    // The patch must be in place before this, because the pages are added while the panel is being
    // opened.
    open<MatchPanelData>("matchpanel");
    tap("秘境");
    const Ref<ServerInfoData> slot = shown<InterServicePanelData>()->mServerList[0];
    // No server list has been sent, so the slot is switched on by hand.
    slot->node()->setActive(true);
    names->set("slot", slot);
    lua->run(R"(
        local battle = client.ServerInfoProto.PlayInfoNode()
        battle.iMasterServerID, battle.iServerID, battle.iCountDown = 71, 81, 3
        slot:GetServerPlayInfoNode(battle)
        battle.iOpenStatus = 9 -- which says nothing
        slot:GetServerPlayInfoNode(battle)
    )",
             "test", names);
    // The status 9 of the second call is one the slot doesn't know, so the text of the first call,
    // with its countdown of 3 seconds, has to stay.
    EXPECT_EQ(read(slot->mStartDay->node()), "00分03秒后关闭");
    // The slot has no server of its own here; the pair in the request comes from the battle.
    slot->Click();
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(71, 81)));
}

TEST_F(Realm, TheWayHomeComesBackWhenItIsRefused)
{
    const auto way = shown<QuitServerData>();
    // Equal ids mean that the player is on the shared server, while serverThisID names his home,
    // which the request carries as both master and server.
    DisplayMap::mServerId = DisplayMap::mServerCrossId = "900";
    config::serverThisID = 17;
    way->InServer->setActive(true);
    way->QuitServer();
    EXPECT_FALSE(way->InServer->active());
    EXPECT_THAT(crossings(), ElementsAre(std::tuple(17, 17)));
    // No answer ever comes from the silenced server. The button must return by itself, or the
    // player couldn't try again.
    pass(6);
    EXPECT_TRUE(way->InServer->active());
}

TEST_F(Realm, TheWelcomeGoesWithTheMainScreen)
{
    constexpr int32_t welcome = 10001;
    reply(Id::cNotifyEveryDayWindowid, welcome);
    EXPECT_TRUE(shown("欢迎来到跨服仙域"));
    // The welcome's time passes while the main screen is hidden, and showing the screen again must
    // not bring the notice back.
    Global::uiMsgReceive->showMainScreen(false);
    pass(4);
    Global::uiMsgReceive->showMainScreen(true);
    frames();
    EXPECT_FALSE(shown("欢迎来到跨服仙域"));
}

TEST_F(Realm, GuardsAreRaisedOneByOne)
{
    const auto page = open<InterServerFortPanelData>("interserverfortpanel");
    const auto fortress = make<SC_GuardLevelUpInfo>();
    fortress->iPrestige = 700;
    // No guard can have level 99, so the third one isn't shown.
    for (const int32_t level : {0, 2, 99, 5}) {
        fortress->aGuardInfos.add(make<SC_GuardInfo>());
        fortress->aGuardInfos.back()->iLevel = level;
        fortress->aGuardInfos.back()->iExp = 50;
    }
    // Has to come before the reply, since looking up level 99 reports an error that would
    // otherwise fail the test.
    allowError("no level 99");
    // The same reply comes twice, and the three guards must not become six.
    for (int32_t times = 0; times < 2; ++times)
        replyToWindow(41, 1, fortress);
    frames(10);
    const auto guards = shownRows<InterRoleItemData>(page->roleParent_grid);
    ASSERT_EQ(guards.size(), 3);
    // Row 1 is the guard of level 2, which needs 600. Row 2 is the one of level 5, moved up past
    // the guard that was left out, and it can't rise further.
    EXPECT_EQ(read(guards[1]->mExp->node()), "50/600");
    EXPECT_EQ(read(guards[2]->mExp->node()), "满级");

    guards[1]->Buy();
    guards[1]->Buy();
    // Guards are counted from 1 in the messages, so row 1 is sent as index 2.
    EXPECT_EQ(sent<CS_GuardLevelUp>("cross_play", 300)->iIndex, 2);
    const auto change = make<SC_GuardLevelChange>();
    change->iGuardIndex = 2;
    change->iGuardLevel = 3;
    replyToWindow(41, 10, change);
    // The change carries no experience, so the count starts again at 0 against the 800 of level 3.
    // The guard in row 0 keeps its 50.
    EXPECT_EQ(read(guards[1]->mExp->node()), "0/800");
    EXPECT_EQ(read(guards[0]->mExp->node()), "50/200");
}

// Uses the plain fixture because the sandbox itself must keep the prestige, rank the officials and
// take the price.
TEST_F(Playing, PrestigeThatIsWonMakesHimAnOfficialAndRaisesGuards)
{
    constexpr int32_t prestige = sandbox::ItemType::prestige;
    // A reference to the live state, so each later count shows what the server has at that moment.
    const auto& own = session().role->state<sandbox::Belongings>();
    const int64_t before = own.count(prestige);
    give(prestige, 90000);
    EXPECT_EQ(part<sandbox::ChartServer>().officials().at(0)->id, hero().roleID);
    open<InterServerFortPanelData>("interserverfortpanel");
    frames(10);
    EXPECT_EQ(read("mShengWang_lbl"), std::to_string(before + 90000));
    tap("interserverfortpanel/激活");
    frames();
    // Raising the first guard costs 200, taken from the server's count, and the label has to
    // follow it.
    EXPECT_EQ(own.count(prestige), before + 90000 - 200);
    EXPECT_EQ(read("mShengWang_lbl"), std::to_string(own.count(prestige)));
}

TEST_F(Realm, SeatsGoByRankAndAreVacated)
{
    const auto page = open<InterServiceOfficialPanelData>("interserviceofficialpanel");
    const auto tell = [&](std::initializer_list<int32_t> ranks, int32_t ownRank) {
        const auto officials = make<SC_OfficerWnd>();
        officials->iMyRank = ownRank;
        for (const int32_t rank : ranks) {
            officials->aInfo.add(make<SC_OfficerInfo>());
            officials->aInfo.back()->strName = "P" + std::to_string(rank);
            officials->aInfo.back()->iRank = rank;
            officials->aInfo.back()->iJob = 100;
            officials->aInfo.back()->iGender = 200;
        }
        replyToWindow(41, 3, officials);
        Lines names;
        // A hidden label counts as a vacant seat, whatever text it may still hold.
        for (const auto& seat : page->seats)
            names.push_back(seat->Name_lbl->node()->active() ? read(seat->Name_lbl->node()) : "");
        return names;
    };
    const Text none;
    // Rank 8 lies beyond the seven seats and comes first, so it must be passed over without
    // stopping the others. Ranks 3 and 1 land on seats 2 and 0, whatever their order in the
    // message.
    EXPECT_THAT(tell({8, 3, 1}, 3), ElementsAre("P1", none, "P3", none, none, none, none));
    EXPECT_EQ(read(page->mMyRank_lbl->node()), "我的官职：骠骑将军");
    // A new list replaces the old one, so P1 and P3 lose their seats. The own rank 101 belongs to
    // no office, and the page shows a tip in its place.
    EXPECT_THAT(tell({2}, 101), ElementsAre(none, "P2", none, none, none, none, none));
    EXPECT_EQ(read(page->mMyRank_lbl->node()), "我的官职：" + Global::GetTip("F_Z_S_P_3"));
}

TEST_F(Realm, ATitleIsNamedOnlyWhereItsPictureDoesNotHoldTheName)
{
    constexpr int32_t title = 11302;
    // Gives both kings the same title, one through the client's table and the other in the message
    // itself.
    const auto tellKings = [&] {
        row(JsonDB::kingkneel_clientDBDict, 1)._king_title = title;
        const auto king = make<KingKneel::KingKneelInfo>();
        king->sKingID = Text("901");
        replyToWindow(72, 1, king);
        const auto warKing = make<FuBenDisplayInfo::MoBaiPanel>();
        warKing->strName = "P";
        warKing->nTitleID = title;
        replyToWindow(36, 22, warKing);
    };
    openPanel("kingworship");
    openPanel("shenyumobaipanel");
    const auto officials = open<InterServiceOfficialPanelData>("interserviceofficialpanel");
    // The named case runs first and the panels stay open, so the second round also proves that the
    // old words are cleared.
    for (const Text name : {"骠骑将军", ""}) {
        // The flag is changed before the replies are sent, as the panels decide while handling
        // them whether to write the name.
        row(JsonDB::titleDBDict, title)._showNameIs = !name.empty();
        tellKings();
        EXPECT_EQ(read("kingworship/titleWords"), name);
        EXPECT_EQ(read("shenyumobaipanel/titleWords"), name);
        officials->AwardClick();
        frames();
        EXPECT_EQ(
            read(shownRows<AwardItemData>(officials->mAwardItemParent_grid)[1]->Title_lbl->node()),
            name);
    }
}

TEST_F(Realm, WhatAWorshipBringsIsKeptWhereALaterReplyLacksIt)
{
    openPanel("shenyumobaipanel");
    const auto king = make<FuBenDisplayInfo::MoBaiPanel>();
    king->strName = "P";
    for (const char* effect : {"银两", "钻石"}) {
        king->listAwardDes.add(make<FuBenDisplayInfo::AwardDes>());
        king->listAwardDes.back()->strFreeAwardDes = Text(effect);
    }
    replyToWindow(36, 22, king);
    // The same king is sent again without his rewards. An empty list means that nothing new is
    // said, so both effects must stay on their labels.
    king->listAwardDes.clear();
    replyToWindow(36, 22, king);
    EXPECT_EQ(read("labelEffectLeft") + read("labelEffectRight"), "银两钻石");
}

TEST_F(Realm, TheKingsNoticeIsKeptWhenHeLeaves)
{
    const auto page = open<KingWorshipData>("kingworship");
    const auto tell = [&](int64_t role) {
        const auto info = make<KingKneel::KingKneelInfo>();
        info->sKingID = std::to_string(role);
        info->sNotice = Text("旧的宣言");
        info->nDiamRemainTms = 3;
        replyToWindow(72, 1, info);
    };
    // The role id 0 means that the throne is empty. The standard words are shown then, although
    // the reply does carry a notice.
    tell(0);
    EXPECT_TRUE(page->objKongQue->active());
    EXPECT_EQ(read(page->labelAnnouncement->node()), "王座空悬，等待强者登临。");
    tell(hero().roleID);
    EXPECT_FALSE(page->objKongQue->active());
    EXPECT_EQ(read(page->labelAnnouncement->node()), "旧的宣言");
    // Clears the requests made so far, so that the count below covers the two clicks alone.
    requests();
    // No reply comes between the two clicks, so the second one must not send another worship.
    page->OnWorshipRight();
    page->OnWorshipRight();
    EXPECT_EQ(requests("kingkneel", 300).size(), 1);
    // Closing the page is what sends the king's notice, and it goes out as it was received.
    page->Close();
    frames();
    EXPECT_THAT(sent(), testing::Contains("kingkneel 400 旧的宣言"));
}

TEST_F(Realm, ALinkInSomebodysNameIsNoOrder)
{
    // Puts a recorder in place of the link parser, which must happen before the messages arrive.
    const auto links = replace("XmlDataParse", "ParseLinkText");
    for (const char* words : {"[save_opt]event:local_openui_1227", "某人[save_opt]event:x"}) {
        MsgDispatch::SendMsg(Id::cNotifyPlayerTalk, ValueMap{{"msg", Text(words)}}, true);
        frames();
    }
    // One call for two messages: the marker counts at the start of the words, but not behind a
    // name.
    EXPECT_EQ(links->made.size(), 1);
}

}
