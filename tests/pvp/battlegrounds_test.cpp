/*
 * Follows the battlegrounds from signing up through the search and the count-down to the battle,
 * its result and its reward. Two battles share one kind of page and the same messages: the peak
 * fight uses window 44 and "peakedness_fight", the flag war window 43 and "grab_flag_war". Tests
 * of the pages send those messages themselves and read what the client shows or requests, while
 * others let the sandbox server find opponents, change maps and count kills. Requests carry the
 * same numbers for both: 101 signs up, 102 stops the search, 103 enters and 104 leaves. The last
 * tests turn to the immortal war, whose panels have messages of their own.
 */
#include "assets/loader/load_info.h"
#include "bosses/relay/new_boss_logic.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "engine/assets/resource.h"
#include "messages/Arena.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "messages/ServerInfoProto.h"
#include "messages/lxmk.h"
#include "protocol/records/social.h"
#include "pvp/battlegrounds/battle_scores.h"
#include "pvp/battlegrounds/match_account_panel_data.h"
#include "pvp/battlegrounds/sign_up_logic.h"
#include "pvp/battlegrounds/sign_up_page.h"
#include "pvp/immortal_war/immortal_war_left_panel_data.h"
#include "pvp/immortal_war/immortal_war_top_panel_data.h"
#include "pvp/match/match_panel_data.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/battlegrounds/battleground_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/activity_name_configDB.h"
#include "tables/grab_flag_war_configDB.h"
#include "tables/peakedness_fight_configDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/pages.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Battlegrounds : Pages {
    // Ids by which the pages are opened, not the numbers of the windows that receive the answers.
    static constexpr int32_t peakFight = 1020, flagWar = 1019;

    // Status 1 starts the search and -1 ends it. The same message serves both battles, so the
    // window alone decides which of them is meant.
    void tellStatus(int32_t status, int32_t window = 44)
    {
        const auto message = make<PeakednessFight::Msg_S2C_SignUpStatus>();
        message->nStatus = status;
        replyToWindow(window, 1, message);
        frames(2);
    }
    // The players are named by their place in the list, "0", "1" and so on, so the columns show
    // directly how they were dealt.
    void tellPlayers(int32_t count, int32_t window = 44)
    {
        const auto found = make<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo>();
        for (int32_t i = 0; i < count; ++i) {
            found->lstSignUpPlayerInfo.add(make<PeakednessFight::sSignUpPlayerInfo>());
            found->lstSignUpPlayerInfo.back()->strName = std::to_string(i);
            found->lstSignUpPlayerInfo.back()->nJob = 100;
            found->lstSignUpPlayerInfo.back()->gender = 200;
        }
        replyToWindow(window, 0, found);
        frames(10);
    }
    static std::vector<Lines> columns()
    {
        std::vector<Lines> names;
        for (const Ref<Grid>& column : findNode("UI")->below<SignUpPage>()->columns) {
            // The column gets its list before its cards are read, so an empty column still counts
            // in the result.
            names.emplace_back();
            for (const auto& card : shownRows<MatchPlayerItemData>(column))
                names.back().push_back(card->playerName_lbl->text());
        }
        return names;
    }
};

TEST_F(Battlegrounds, TakeWhoWasFoundWhateverHeLooksAt)
{
    // Finding opponents has to lead into the battle even if the page is covered or closed, so the
    // count-down can't depend on the page being in view.
    const struct {
        const char* looksAt;
        std::function<void()> turnAway;
    } cases[] = {
        {"the page", [] {}},
        {"another page", [] { tap("决战仙域"); }},
        {"nothing", [] { UIManager::CloseAll(); }},
    };
    for (const auto& [looksAt, turnAway] : cases) {
        SCOPED_TRACE(looksAt);
        openUnanswered(peakFight);
        tellStatus(1);
        turnAway();
        frames(5);
        tellPlayers(4);
        pass(3);
        tellPlayers(5);  // a second list replaces the first, and the count-down begins anew
        // Five players are dealt in turn into two columns. Names from the first list would show up
        // here twice if the second were added to it.
        EXPECT_THAT(columns(), ElementsAre(ElementsAre("0", "2", "4"), ElementsAre("1", "3")));
        requests();
        // The entry follows about six seconds after the second list: not at 5.5, but by 6.2. The
        // count-down of the first list, three seconds older, would have ended within this wait.
        pass(5.5);
        EXPECT_THAT(requests("peakedness_fight", 103), IsEmpty());
        pass(0.7);
        EXPECT_EQ(requests("peakedness_fight", 103).size(), 1);
        EXPECT_FALSE(shown("dianfengpanel"));
    }
}

TEST_F(Battlegrounds, AreJoinedByAScriptsPageThatHasYetToBeDownloaded)
{
    const auto window = open<MatchPanelData>("matchpanel");
    // Holds the download back: the replaced function just records its arguments, so the page stays
    // missing until the test delivers it.
    const auto download = replace("InterSource.NetLoadData", "UseInsideUI", true);
    window->AddPage(1189, "新战场", "newbattle");
    frames();
    EXPECT_FALSE(shown("新战场"));
    // The third argument is the callback of the load. Calling it with a built-in panel plays the
    // finished download, and only then may the tab appear.
    download->arguments[2].to<BrindleEngine::LoadCallback>()(builtin<Node>("interservicepanel"),
                                                             {});
    frames();
    EXPECT_TRUE(shown("新战场"));
}

TEST_F(Battlegrounds, DealThreeCampsIntoThreeColumns)
{
    openUnanswered(flagWar);
    // Here player i goes to column i % 3, so 0, 3 and 6 share the first one.
    tellPlayers(7, 43);
    EXPECT_THAT(columns(), ElementsAre(ElementsAre("0", "3", "6"), ElementsAre("1", "4"),
                                       ElementsAre("2", "5")));
}

TEST_F(Battlegrounds, AreSearchedAloneAndUntilHeStops)
{
    // Puts the hero into a team, so signing up has to ask first whether he leaves it. No request
    // may go out before he agrees.
    part<sandbox::TeamServer>().invite(hero().roleID, sandbox::PeopleServer::Mage);
    openUnanswered(peakFight);
    tap("报名");
    frames();
    EXPECT_TRUE(shown("报名需要单人参加，是否退出队伍？队长退出时队伍将解散。"));
    EXPECT_THAT(requests("peakedness_fight", 101), IsEmpty());
    tap("取消");
    frames();

    tellStatus(1);
    pass(3);
    // The search counts down from 30 seconds, of which three have passed.
    EXPECT_EQ(read("mMacth"), "正在匹配对手……27秒");
    tap("停止匹配");
    frames();
    // The line of the search is hidden while the question is open and comes back when he decides
    // to go on searching.
    EXPECT_FALSE(shown("mMacth"));
    tap("取消");
    frames();
    EXPECT_TRUE(shown("mMacth"));
    tap("停止匹配");
    frames();
    // Another question comes up while that about stopping is still open. The search must come back
    // in this case too, not just after his own refusal.
    ask("another question", {});
    frames();
    tap("取消");
    frames();
    EXPECT_TRUE(shown("mMacth"));
    tap("停止匹配");
    frames();
    // The question was asked during the search, but the opponents arrive before his answer.
    // Agreeing now must not send request 102.
    tellPlayers(2);  // now it is too late to stop
    tap("确定");
    frames();
    EXPECT_THAT(requests("peakedness_fight", 102), IsEmpty());
}

TEST_F(Battlegrounds, AreAskedForOnceHoweverOftenHeTaps)
{
    openUnanswered(peakFight);
    // Each button is tapped twice before the server has answered, so the client itself must hold
    // back the repetition.
    for (const char* const button : {"邀请", "邀请", "报名", "报名"})
        tap(button);
    tellStatus(1);
    tap("报名");  // does nothing while others are sought
    frames();
    EXPECT_EQ(requests("peakedness_fight", 106).size(), 1);
    EXPECT_EQ(requests("peakedness_fight", 101).size(), 1);
}

TEST_F(Battlegrounds, CloseWhenTheSearchIsOver)
{
    openUnanswered(peakFight);
    tellStatus(1);
    // Status 7 is neither the start nor the end of a search, so the running one has to stay on the
    // page.
    tellStatus(7);
    EXPECT_TRUE(shown("mMacth"));
    tellStatus(-1);
    frames(3);
    EXPECT_FALSE(shown("dianfengpanel"));

    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    tellStatus(1);
    tellStatus(-1);  // the player looks at something else by now
    // There is no search left to end, so the second message must not bring a second alert.
    tellStatus(-1);
    EXPECT_THAT(texts(alerts), ElementsAre("匹配已结束"));
}

// The page 三界对决 belongs to another window, but links open it in this one.
TEST_F(Battlegrounds, ShowTheTabOfThePageThatIsShown)
{
    openUnanswered(flagWar);
    EXPECT_TRUE(shown("crossservermatchpanel/pagetab/三界对决"));
    // Closes the window so that the next opening builds its tabs anew; the page from the link has
    // a tab just while it is the one asked for.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(peakFight);
    frames(10);
    EXPECT_TRUE(shown("crossservermatchpanel/pagetab/仙魔争霸"));
    EXPECT_FALSE(shown("crossservermatchpanel/pagetab/三界对决"));
}

TEST_F(Battlegrounds, HaveATabAlsoWhereTheTablesDoNotNameThem)
{
    constexpr int32_t activity = 8;
    // Closes and opens the page again for each question, so that the caption is taken from the
    // tables as they are now.
    const auto hasTab = [](const Text& caption) {
        UIManager::CloseAll();
        SystemOpenUtil::OpenPanel(peakFight);
        frames(10);
        return bool(shown("crossservermatchpanel/pagetab/" + caption));
    };
    silenceServer();
    row(JsonDB::system_openDBDict, peakFight)._t_system_name = "function";
    // An empty name and a missing row are two different cases; in both, the name from the system's
    // own table has to step in.
    row(JsonDB::activity_name_configDBDict, activity)._activity_name = "";
    EXPECT_TRUE(hasTab("function"));
    JsonDB::activity_name_configDBDict.remove(activity);
    EXPECT_TRUE(hasTab("function"));
    row(JsonDB::activity_name_configDBDict, activity)._activity_name = "battle";
    EXPECT_TRUE(hasTab("battle"));
}

TEST_F(Battlegrounds, WaitForWhoFightsElsewhere)
{
    using LogicLibrary::ExperiencePanelLogic, LogicLibrary::NewBossLogic;
    constexpr int32_t toadstool = 2;
    sandbox::MapServer& maps = part<sandbox::MapServer>();
    const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    challenge->strTargetRoleID = std::to_string(sandbox::PeopleServer::Mage);
    challenge->nFightTimes = 1;
    // Each pair holds the map on which the fight takes place and the call that starts it. The map
    // tells when he has arrived and whether he is still there later.
    const std::pair<const char*, std::function<void()>> fights[] = {
        {"jjc", [&] { Global::SendLuaMsg("arena", 102, challenge); }},
        {"floors", [] { ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::tower, 1); }},
        {"mijing1",
         [] { ModelManager::Get<NewBossLogic>()->Send_SecretBoss_Notify_EnterScene(toadstool); }},
    };
    session().role->state<sandbox::Character>().vipLevel = 0;  // so that he pays for the boss
    for (const auto& [map, begin] : fights) {
        // Signs up before the fight begins, so the battleground is ready while he is busy
        // elsewhere.
        Global::SendLuaMsg("grab_flag_war", 101);
        begin();
        ASSERT_TRUE(until([&] { return world::mapId() == map; }));
        // 150 steps of 0.1 seconds keep him in the fight for 15 seconds. Health is restored before
        // each step, since a single blow must not add up to a victory.
        for (int32_t tenth = 0; tenth < 150; ++tenth) {
            for (auto& [id, thing] : maps.landOf(session()).things)
                // Otherwise he would soon have won.
                thing.health = thing.fullHealth = 1'000'000'000;
            pass(0.1);
        }
        // Even asking for entry outright must not take him off the map before the other fight is
        // over.
        Global::SendLuaMsg("grab_flag_war", 103);
        frames();
        EXPECT_EQ(maps.landOf(session()).map, map);

        // Going home ends the first fight, and the waiting battle takes him without another
        // request. The second call below leaves that battle too, so that the next round starts
        // from home.
        part<sandbox::DungeonServer>().goHome(session());
        EXPECT_TRUE(until([] { return world::mapId() == "flagwar"; }));
        EXPECT_TRUE(until([] { return bool(shown("fubenTime")); }, 2));
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
    }
}

TEST_F(Battlegrounds, GoOnWhateverTheirFighterSignsUpFor)
{
    constexpr int32_t killsToWin = 6, immortalWar = 9001;
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    Global::SendLuaMsg("grab_flag_war", 103);
    ASSERT_TRUE(until([] { return world::mapId() == "flagwar"; }));
    // Three ways to another battle, the last by the cross-server request. Each must be refused
    // with the same advice to leave the map first.
    const std::function<void()> others[] = {
        [] { Global::SendLuaMsg("peakedness_fight", 101); },
        [] { Global::SendLuaMsg("grab_flag_war", 101); },
        [this] { client->ReqCrossPlay(immortalWar, immortalWar); },
    };
    for (const auto& ask : others) {
        // The list keeps growing as alerts arrive, so it is emptied to judge each request by its
        // own answer. Its const protects the handle, not the contents.
        alerts.clear();
        ask();
        frames();
        EXPECT_THAT(texts(alerts), ElementsAre("请先离开当前的地图"));
    }
    // The refused requests must not have taken him out of his battle: six kills still win it and
    // bring up the result.
    for (int32_t kill = 0; kill < killsToWin; ++kill)
        part<sandbox::BattlegroundServer>().onKill(session(), {});
    EXPECT_TRUE(until([] { return bool(shown("matchaccountpanel")); }));
}

TEST_F(Battlegrounds, AreSearchedOneAtATime)
{
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    Global::SendLuaMsg("peakedness_fight", 101);
    // The second search is refused by naming the first, which goes on and leads to its own map.
    Global::SendLuaMsg("grab_flag_war", 101);
    frames();
    EXPECT_THAT(texts(alerts), ElementsAre("请先停止匹配仙魔争霸"));
    EXPECT_TRUE(until([] { return world::mapId() == "peakfight"; }));
}

TEST_F(Battlegrounds, ShowTheOwnCampFirst)
{
    const auto duel = open<ThreeBoundaryDuelLeftPanelData>("threeboundaryduelleftpanel");
    const auto scores = [&] {
        Lines lines;
        for (const Ref<CampBar>& camp : duel->camps)
            lines.push_back(camp->score_lbl->text());
        return lines;
    };
    const auto field = make<GrabFlagWar::Msg_S2C_FieldInfo>();
    field->nRedCredit = 10;
    field->nBlueCredit = 20;
    field->nYellowCredit = 5;
    // The highest score is 0 here, so the bar must stay at 0 rather than take the result of a
    // division by it.
    duel->InitCamp(field);  // there is no highest score, so nobody can fill a bar
    EXPECT_EQ(duel->camps[0]->bar_spr->fillAmount(), 0);
    field->nCreditMax = 100;
    // Yellow, red, blue is the order without an own camp, and the own one trades places with the
    // first. Team 2 is blue, so yellow goes to the end: 20, 10, 5. Team 1 is red and trades with
    // yellow: 10, 5, 20. The unknown team 77 leaves the order as it is.
    field->nMyTeamId = 2;
    duel->InitCamp(field);
    EXPECT_THAT(scores(), ElementsAre("20/100", "10/100", "5/100"));
    EXPECT_FLOAT_EQ(duel->camps[0]->bar_spr->fillAmount(), 0.2f);
    field->nMyTeamId = 1;
    duel->InitCamp(field);
    EXPECT_THAT(scores(), ElementsAre("10/100", "5/100", "20/100"));
    field->nMyTeamId = 77;
    duel->InitCamp(field);
    EXPECT_THAT(scores(), ElementsAre("5/100", "10/100", "20/100"));
}

TEST_F(Battlegrounds, EndWithAListOfAllAndHimselfOnceMore)
{
    const auto end = make<PeakednessFight::Msg_S2C_EndInfo>();
    end->nLeftTime = 3;
    for (const Text& name : {Text("甲"), hero().mName, Text("丙")}) {
        end->rankList.add(make<PeakednessFight::RankRoleInfo>());
        end->rankList.back()->playerName = name;
        // The size already includes the player just added, so the scores are 101, 102 and 103. The
        // hero is second with 102.
        end->rankList.back()->nCredit = 100 + end->rankList.size();
    }
    silenceServer();
    UIManager::Open("matchaccountpanel", ValueMap{{"matchType", 0}, {"msg", end}});
    frames(5);
    EXPECT_EQ(read("ownRank_tf/ranking_lbl"), "2");
    EXPECT_EQ(read("ownRank_tf/score_lbl"), "102");
    requests();
    tap("matchaccountpanel/离开");
    // Four seconds go past the three of the clock. Tapping and the end of the clock must together
    // send one request to leave, not two.
    pass(4);
    EXPECT_EQ(requests("peakedness_fight", 104).size(), 1);
}

TEST_F(Battlegrounds, ShowTheirResultForASecondBeyondZero)
{
    silenceServer();
    const ValueMap end{{"matchType", 0}, {"msg", make<PeakednessFight::Msg_S2C_EndInfo>()}};
    // The messages have no time left from the start. Both panels must still show the 0 after 0.8
    // seconds and close by 1.2, so they stay about one second beyond zero.
    for (const auto& [panel, result] : {std::pair<Text, Value>("matchaccountpanel", end),
                                        {"panguaccountpanel", make<lxmk::AwardPanel>()}}) {
        UIManager::Open(panel, result);
        pass(0.8);
        EXPECT_EQ(read(panel + "/exitTime_lbl"), "0秒后离开");
        pass(0.4);
        EXPECT_FALSE(shown(panel)) << panel;
    }
}

TEST_F(Battlegrounds, TellTheirRulesAndRanksWithoutTheirSettings)
{
    // Rules and ranks must open even if the row with the settings of a battle is missing.
    JsonDB::peakedness_fight_configDBDict.remove(1);
    JsonDB::grab_flag_war_configDBDict.remove(1);
    for (const int32_t battle : {peakFight, flagWar}) {
        openUnanswered(battle);
        // Listens anew in each round, so the count of one is for this battle alone.
        const ValueList helps = hear("PubHelp_ShowHelp");
        tap("help_btn");
        frames();
        EXPECT_EQ(helps.size(), 1);
        findNode("UI")->below<SignUpPage>()->RankAwardClick();
        frames();
        EXPECT_TRUE(shown("rankawardpanel"));
        UIManager::CloseAll();
        frames();
    }
}

TEST_F(Battlegrounds, LetHimReadTheirResultInPeace)
{
    constexpr int32_t wolf = 2001, killsToWin = 6;
    constexpr int64_t scratch = 1;
    Global::SendLuaMsg("grab_flag_war", 103);
    ASSERT_TRUE(until([] { return world::mapId() == "flagwar"; }));
    sandbox::Land& land = part<sandbox::MapServer>().landOf(session());
    sandbox::Thing& foe = part<sandbox::MapServer>().add(
        land, sandbox::monsterAt(wolf, session().role->x + 1, session().role->y));
    // A scratch of one point gives the wolf next to him a reason to fight back, so a danger
    // remains when the battle is over.
    part<sandbox::MonsterServer>().hurt(land, foe, scratch, sandbox::Fighter(session()));
    for (int32_t kill = 0; kill < killsToWin; ++kill)
        part<sandbox::BattlegroundServer>().onKill(session(), foe);
    ASSERT_TRUE(until([] { return bool(shown("matchaccountpanel")); }));
    // The table is checked as a whole: the others kill as well, so the sum may exceed his six, but
    // each kill must have its fallen.
    int32_t kills = 0, fallen = 0;
    for (const auto& row :
         shownRows<MatchAccountItemData>(shown<MatchAccountPanelData>()->rank_grid)) {
        kills += BQUtil::ParseInt(row->killNum_lbl->text());
        fallen += BQUtil::ParseInt(row->deathNum_lbl->text());
    }
    EXPECT_GE(kills, killsToWin);
    EXPECT_EQ(fallen, kills);

    const int64_t health = sandbox::Strength::fullHealth(*session().role);
    // Leaves him a single point of health. Any blow in the next six seconds would kill him, so
    // surviving shows that nothing strikes him while he reads.
    part<sandbox::HealthServer>().hurt(session(), health - 1, {});
    pass(6);
    EXPECT_FALSE(sandbox::HealthServer::isDead(*session().role));
    EXPECT_TRUE(shown("matchaccountpanel"));
}

TEST_F(Battlegrounds, PayTheWinnerForHisPlaceOnceADay)
{
    constexpr int32_t killsToWin = 6, forTheFirst = 200;
    // Plays a whole battle to its victory and returns what it earned. It waits until he is home
    // again before counting, so the result covers everything paid on the way.
    const auto wonIn = [this](const Text& system) {
        const auto diamonds = [this] {
            return session().role->state<sandbox::Belongings>().count(
                sandbox::ItemType::boundDiamonds);
        };
        const int64_t before = diamonds();
        const Text home = world::mapId();
        Global::SendLuaMsg(system, 103);
        EXPECT_TRUE(until([&] { return world::mapId() != home; }));
        for (int32_t kill = 0; kill < killsToWin; ++kill)
            part<sandbox::BattlegroundServer>().onKill(session(), {});
        EXPECT_TRUE(until([] { return bool(shown("matchaccountpanel")); }));
        tap("matchaccountpanel/离开");
        EXPECT_TRUE(until([&] { return world::mapId() == home; }));
        return diamonds() - before;
    };
    EXPECT_EQ(wonIn("grab_flag_war"), forTheFirst);
    // The second victory of the day in the same battle pays nothing, while the other battle has a
    // reward of its own. A new day makes the first one pay again.
    EXPECT_EQ(wonIn("grab_flag_war"), 0);
    EXPECT_EQ(wonIn("peakedness_fight"), forTheFirst);
    part<sandbox::CalendarServer>().beginDay(session());
    EXPECT_EQ(wonIn("grab_flag_war"), forTheFirst);
}

TEST_F(Battlegrounds, TheImmortalWarIsEnteredUnderItsOtherNameAndBeforeItsServerIsKnown)
{
    constexpr int32_t immortalWar = 1291, itsOtherName = 1149;
    // Puts the level of the war's own entry at 999 while the page is opened by the other id, which
    // must work regardless.
    row(JsonDB::system_openDBDict, immortalWar)._t_level_active = 999;
    openUnanswered(itsOtherName);
    tap("immortalwarpanel/前往战场");
    EXPECT_THAT(requests(Id::cReqCrossPlay), IsEmpty()) << "the list hasn't come yet";
    // The list is empty, but it has come, and that is enough for the next tap to send the request.
    replyToWindow(41, 0, make<ServerInfoProto::ServerInfos>());
    tap("immortalwarpanel/前往战场");
    EXPECT_EQ(requests(Id::cReqCrossPlay).size(), 1);
}

TEST_F(Battlegrounds, TheImmortalWarTellsWhoseItsSitesAre)
{
    // The same id stands in the first and third parameter of the tips, which makes the first site
    // one of his own camp.
    hero().mTeamID = 100000001;
    const auto war = open<ImmortalWarLeftPanelData>("immortalwarleftpanel");
    war->InitLeftItem();
    const auto tips = make<FuBenDisplayInfo::VecLeftTipsInfo>();
    // Keys 5 to 7 belong to the sites and 9 and 10 to the camps. An owner of "0" means nobody, a
    // flag of 0 hides the row, and 99 belongs to no row and must do no harm. The first entry
    // spells out the type that the others are converted to.
    for (const auto& [key, flag, owner] : {std::tuple(5, 1, "100000001"),
                                           {6, 1, "0"},
                                           {7, 0, ""},
                                           {9, 1, ""},
                                           {10, 0, ""},
                                           {99, 1, ""}}) {
        const auto tip = make<FuBenDisplayInfo::sLeftTipsInfo>();
        tip->nKey = key;
        tip->nFlag = flag;
        tip->strParam1 = Text(owner);
        // With "5" here and "10" in the fourth parameter, the bar starts at 5 / 10 = 0.5. It fills
        // by itself, and after 5.1 seconds it is full and the countdown text is empty.
        tip->strParam2 = Text("5");
        tip->strParam3 = Text("100000001");
        tip->strParam4 = Text("10");
        tips->VecInfo.add(tip);
    }
    war->Init(tips);
    // The argument includes inactive nodes. Without them the hidden rows would be missing and the
    // indexes below would shift.
    const auto sites = war->sites_grid->node()->allBelow<ImmortalWarLeftItemData>(true);
    EXPECT_EQ(sites[0]->state_lbl->text(), "青龙国");
    EXPECT_EQ(sites[0]->progress_spr->spriteName(), "img_jindutiaolv");
    EXPECT_FLOAT_EQ(sites[0]->progress_spr->fillAmount(), 0.5f);
    EXPECT_EQ(sites[1]->state_lbl->text(), "无人占领");
    EXPECT_FALSE(sites[2]->node()->active());
    pass(5.1);
    EXPECT_EQ(sites[0]->counttime_lbl->text(), "");
    EXPECT_FLOAT_EQ(sites[0]->progress_spr->fillAmount(), 1);
    const auto camps = war->score_grid->node()->allBelow<ImmortalScoreItemData>(true);
    EXPECT_TRUE(camps[0]->node()->active());
    EXPECT_FALSE(camps[1]->node()->active());
}

TEST_F(Battlegrounds, TheImmortalWarShowsItsNewsOneAfterTheOther)
{
    const auto strip = open<ImmortalWarTopPanelData>("immortalwartoppanel");
    for (const List<Text>& names : {List<Text>{"star", "lock"}, {"star"}, {"crest", "clock"}}) {
        const auto pictures = make<FuBenDisplayInfo::DisPlayPicTips>();
        pictures->tabPicName = names;
        strip->AddTip(pictures);
    }
    EXPECT_EQ(strip->left_spr->spriteName(), "star");
    // After 6.1 seconds the pair of the third message is shown, and the second, which has a single
    // picture, is already past. Another 6.1 seconds empty the strip, which then hides.
    pass(6.1);
    EXPECT_EQ(strip->left_spr->spriteName(), "crest");
    pass(6.1);
    EXPECT_FALSE(strip->tip_go->active());

    requests();
    strip->DownDragClick();  // opens nothing before the war begins
    EXPECT_FALSE(strip->down_go->active());
    // Ends the waiting, after which the same click opens the list.
    strip->SetWaitingState(false);
    strip->DownDragClick();
    EXPECT_TRUE(strip->down_go->active());
    strip->DownDragClick();
    frames();
    // Three clicks were made, but together they may send just one request.
    EXPECT_EQ(requests("crossfightwar", 300).size(), 1);
}

}
