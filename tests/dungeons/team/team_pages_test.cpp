/*
 * Tests the pages of team dungeons and the server's rules behind them. TeamDungeons opens a page
 * with openUnanswered() and plays the server's answers itself, so it can choose states freely and
 * read the requests that taps send. WonDungeons leaves the answers to the sandbox's server and
 * checks entries, order of dungeons and attack mode there. Both change rows of the tables where a
 * case needs known levels or names.
 */
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/team/immortal_panel_data.h"
#include "dungeons/team/marry_panel_data.h"
#include "dungeons/team/sword_pool_bosses.h"
#include "dungeons/team/team_dungeons.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Bosswindow.h"
#include "messages/Zdfb.h"
#include "messages/copy.h"
#include "net/window_reply.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/dungeons/team/team_copy_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/land.h"
#include "sandbox/world/map_server.h"
#include "tables/bosswindowDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/zdfb_configDB.h"
#include "tests/kit/pages.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/attack_mode.h"

namespace {

using LogicLibrary::ExperiencePanelLogic;
using sandbox::PeopleServer;
using sandbox::TeamServer;
using testing::ElementsAre;
using testing::HasSubstr;

struct TeamDungeons : Pages {
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);

    // Answers as the server would, with the entries and the passed flags of the dungeons in their
    // order. Either list may be empty.
    void tell(const List<int32_t>& free, const List<bool>& passed)
    {
        const auto news = make<Zdfb::Teamfuben>();
        news->windowparam = {60, 1};
        news->mFree = free;
        news->bPass = passed;
        replyToWindow(28, 1, news);
        frames();
    }
    // Finds the chosen dungeon by the mark on its row. It is null when no row is marked, so
    // callers that read its data rely on a choice.
    static Ref<ZuDuiItemData> selected()
    {
        for (const auto& row : shownRows<ZuDuiItemData>(shown<ZuDuiPanelData>()->fuBenParent_grid))
            if (row->select->active())
                return row;
        return nullptr;
    }
};

TEST_F(TeamDungeons, InviteHimToTheNextThatHeCanEnter)
{
    // All three need the same level, so that only entries and passed dungeons decide.
    for (const int32_t id : {1, 2, 3})
        row(JsonDB::zdfb_configDBDict, id)._need_level = 30;
    openUnanswered(1003);
    // With the first passed the second is offered; with the first two passed and none left for the
    // second, the third. When nothing is free or nothing is known yet, the choice falls on the
    // first.
    const struct {
        List<int32_t> free;
        List<bool> passed;
        int32_t invited;
    } cases[] = {
        {{1, 1, 1}, {true, false, false}, 2},
        {{0, 0, 0}, {true, true, true}, 1},
        {{1, 1, 1}, {false, false, false}, 1},
        {{1, 0, 1}, {true, true, false}, 3},
        {{}, {}, 1},
    };
    for (const auto& [free, passed, invited] : cases) {
        tell(free, passed);
        EXPECT_EQ(selected()->data->_id, invited);
    }
    tell({0, 1, 1}, {true, true, true});
    // Picks the second by hand, where the page by itself would go on to a later one. Neither the
    // change of level nor the repeated answer may move the choice.
    tap("狼王洞穴");
    MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyLevelChange, {}, true);
    tell({0, 1, 1}, {true, true, true});  // a late answer leaves him his choice
    EXPECT_EQ(selected()->data->_id, 2);
    tap("zuduipanel/right_btn");
    EXPECT_EQ(selected()->data->_id, 3);
    EXPECT_FALSE(shown("zuduipanel/right_btn"));
}

TEST_F(TeamDungeons, AreEnteredAloneOrByALeaderWhoIsHighEnough)
{
    openUnanswered(1003);
    tell({1, 1, 1}, {});
    // The second tap comes at once and must not send another request.
    tap("zuduipanel/挑战");
    tap("zuduipanel/挑战");
    frames();
    EXPECT_THAT(sent(), ElementsAre("zdfb 400 1"));
    // Parts the taps below from the double tap above, so that they aren't swallowed as repeats of
    // it.
    pass(11);

    part<TeamServer>().invite(hero().roleID, PeopleServer::Mage);
    frames();
    // One level below the need brings the alert and no request; 30 itself is enough.
    hero().mLevel = 29;
    tap("zuduipanel/挑战");
    EXPECT_THAT(texts(alerts), ElementsAre(HasSubstr("30")));
    hero().mLevel = 30;
    requests();
    tap("zuduipanel/挑战");
    frames();
    EXPECT_THAT(sent(), ElementsAre("zdfb 400 1"));
}

// The veteran enters dungeons and wins each fight at once.
struct WonDungeons : Playing {
    static constexpr int32_t firstBoss = 401, secondBoss = 402;

    // Sends the same request as the page's button and leaves eight seconds for the change of map.
    void enter(int32_t dungeon)
    {
        Global::SendLuaMsg("zdfb", 400, std::to_string(dungeon));
        pass(8);
    }
    void win(int32_t dungeon)
    {
        enter(dungeon);
        // The copy lets the loop go on while the kills change what is on the land.
        const auto things = part<sandbox::MapServer>().landOf(session()).things;
        for (const auto& [id, thing] : things)
            if (thing.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
                server->tellKill(session(), thing);
        frames();
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
    }
    bool isInside() { return part<sandbox::MapServer>().landOf(session()).map == "teamcopy"; }
    // Asks the server anew and looks for the pool's reply among all that arrive. -1 tells that
    // none came, which can't be mistaken for a pool that is used up.
    int32_t entriesOfPool()
    {
        const ValueList replies = hear(InterMsg::InterProtocol::cResCommonLuaMsg);
        Global::SendLuaMsg("bosswindow", 100, "4000");
        frames();
        for (const WindowReply& reply : taken<WindowReply>(replies))
            if (const auto pool = reply.as<Bosswindow::JiXian>(14, 4))
                return pool->nRemainEnterNum;
        return -1;
    }
};

TEST_F(WonDungeons, OfTheSwordPoolShareTheirEntries)
{
    EXPECT_EQ(entriesOfPool(), 10);
    win(firstBoss);
    win(firstBoss);
    win(firstBoss);
    // Three wins take 10 to 7. The win over another boss then takes the same number to 6, where
    // entries kept for each boss would not show it.
    EXPECT_EQ(entriesOfPool(), 7);
    win(secondBoss);
    EXPECT_EQ(entriesOfPool(), 6);
}

TEST_F(WonDungeons, OpenOneAfterTheOther)
{
    constexpr int32_t bandits = 1, wolves = 2;
    const auto isRefused = testing::Contains(HasSubstr("请先通关前一关"));
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    // A reference into the server's own record, so that changes made here count for the next
    // attempt to enter.
    auto& passed = session().role->state<sandbox::TeamCopyServer::Record>().passed;
    for (const auto& [first, second] : {std::pair(bandits, wolves), {firstBoss, secondBoss}}) {
        passed.clear();
        enter(second);
        EXPECT_THAT(texts(alerts), isRefused) << second;
        // Without this the refusal just provoked would still be in the list and fail the check
        // after the second attempt.
        alerts.clear();
        passed = {first};
        enter(second);
        EXPECT_THAT(texts(alerts), testing::Not(isRefused)) << second;
    }
}

TEST_F(WonDungeons, AreFoughtInTeamMode)
{
    constexpr int32_t bandits = 1;
    client->ChangeAttackMode(AttackMode::everybody);
    enter(bandits);
    ASSERT_TRUE(isInside());
    EXPECT_EQ(hero().mAttackMode, AttackMode::team);
    // A request sent before the dungeon was entered may reach the server afterwards. It must not
    // break the team mode, nor replace the mode that is restored on the way home.
    client->ChangeAttackMode(AttackMode::everybody);  // as if it had been on its way
    frames();
    EXPECT_EQ(hero().mAttackMode, AttackMode::team);
    part<sandbox::DungeonServer>().goHome(session());
    frames();
    EXPECT_EQ(hero().mAttackMode, AttackMode::everybody);
}

TEST_F(TeamDungeons, AreNotEnteredByOtherMembers)
{
    constexpr int32_t teamOfTheDancer = 2;
    part<TeamServer>().apply(hero().roleID, teamOfTheDancer);
    // Gives the application time to be accepted, so that he is a member but not the leader when he
    // taps.
    pass(2.1);
    openUnanswered(1003);
    tell({1, 1, 1}, {});
    tap("zuduipanel/挑战");
    EXPECT_THAT(texts(alerts), ElementsAre("只有队长才能发起挑战"));
    EXPECT_THAT(sent(), ElementsAre());
}

TEST_F(TeamDungeons, TheSwordPoolOpensAtTheBossWhoIsNext)
{
    // The list reaches one boss beyond those his level allows: 50 allows 30 and 40, so three rows
    // are shown; 90 allows all four, and there is no fifth to add.
    constexpr int32_t levels[] = {30, 40, 60, 70};
    for (int32_t i = 0; i < 4; ++i)
        row(JsonDB::bosswindowDBDict, 4001 + i)._level = levels[i];
    openUnanswered(1015);
    const struct {
        int32_t level;
        List<bool> beaten;
        int32_t rows;
        const char* power;
    } cases[] = {
        {50, {true, true, false, false}, 3, "2"},  // the third boss is above his level
        {45, {true, false, false, false}, 3, "2"},
        {90, {true, true, true, true}, 4, "4"},
        {20, {false}, 1, "1"},
    };
    // Gives each boss a different power, so that the label tells which one is chosen.
    for (int32_t i = 0; i < 4; ++i)
        row(JsonDB::bosswindowDBDict, 4001 + i)._need_power = i + 1;
    for (const auto& [level, beaten, rows, power] : cases) {
        hero().mLevel = level;
        const auto news = make<Bosswindow::JiXian>();
        news->name = make<Bosswindow::Killer>();
        news->nBossId = make<Bosswindow::BossIndex>();
        // The unknown id stands first and has a flag of its own. Ids and flags must be matched
        // before it is dropped, or every boss would get the flag of his neighbour.
        news->nBossId->bossId = {9999, 4001, 4002, 4003, 4004};  // the tables don't know 9999
        news->nBossId->bPass = List<bool>({true});
        news->nBossId->bPass.addAll(beaten);
        replyToWindow(14, 4, news);
        frames();
        EXPECT_EQ(shownRows(shown<JiXianBossData>()->itemGrid_grid).size(), rows);
        EXPECT_EQ(read("power_lbl"), power);
    }
    tap("jixianbosspanel/挑战");
    const auto answer = make<Zdfb::NoGroupFlag>();  // the server tells that he needs a team
    answer->mNoGroupFlag = 1;
    replyToWindow(28, 4, answer);
    EXPECT_TRUE(shown("teamlistpanel"));
}

TEST_F(TeamDungeons, OfTheImmortalsHasTheNameOfItsTable)
{
    constexpr int32_t immortals = 10000001;
    copy_common_configDB& dungeon = row(JsonDB::copy_common_configDBDict, immortals);
    dungeon._copy_name = "仙魔战场";
    // The picture can't be found under this name, yet the page must still show one.
    dungeon._icon_name = "lock";  // there is a sprite of this name, but no picture
    openUnanswered(1172);
    EXPECT_EQ(read("immortalpanel/name_lbl"), "仙魔战场");
    EXPECT_TRUE(shown<ImmortalPanelData>()->scene_tex->mainTexture());
}

TEST_F(TeamDungeons, SellsTheDoubleRewardToCouplesOnce)
{
    openUnanswered(1174);
    tap("double_btn");
    EXPECT_THAT(texts(alerts), ElementsAre("结为仙侣后才能购买双倍奖励"));
    // State 3 counts as married. The same button now asks before it spends anything, and the
    // request leaves only after the confirmation.
    hero().mMarryState = 3;
    tap("double_btn");
    frames();
    EXPECT_TRUE(shown("是否花费50钻石，使本次奖励变为2倍？"));
    tap("确定");
    frames();
    EXPECT_THAT(sent(), ElementsAre("copy 104 "));
    replyToWindow(2000, 1, make<copy::S_C_Buy_Marry_Copy_Gain_Scale_Res>());
    frames();
    EXPECT_TRUE(shown("doubleSelect_go"));
    // The reward is doubled already, so a further tap must not offer the purchase again.
    tap("double_btn");
    frames();
    EXPECT_FALSE(shown("确定"));
}

TEST_F(TeamDungeons, KnowForWhatATeamIsSought)
{
    for (const auto& [function, page, dungeon] :
         {std::tuple(1172, "immortalpanel", ExperiencePanelLogic::immortal),
          {1174, "marrypanel", ExperiencePanelLogic::couple}}) {
        openUnanswered(function);
        tap(Text(page) + "/组队");
        frames(5);
        // The type has to be set when the list of teams opens, as it tells for which dungeon a
        // team is sought.
        EXPECT_EQ(Global::uiMsgReceive->mAutoGroupTypeID, dungeon);
        EXPECT_TRUE(shown("teamlistpanel"));
        constexpr int32_t noTeams = 0;
        // Even an answer without teams must not make the client found one by itself.
        reply(Id::S_C_Group_Get_Group_List_By_Type, noTeams);
        EXPECT_THAT(requests(Id::C_S_Create_Group), testing::IsEmpty()) << "he only looks";
        // Closes the menu so that the next round starts without the list of the first.
        UIManager::Close("bqmenu");
        frames();
    }
}

}
