/*
 * Plays dungeons from both ends: the client sends its messages and shows its panels, while the
 * sandbox server starts the fights, counts the entries and pays the rewards. A test usually puts
 * the role's state in place, enters by a client message or a direct server call, lets frames or
 * seconds pass, and compares the server's records with the client's map, labels and panels. The
 * records are held by reference, so a test writes to the same state that the server works on.
 * Waits before a kill have to outlast the count-down of the fight.
 */
#include "bosses/relay/new_boss_logic.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Arena.h"
#include "messages/CommonSpace.h"
#include "messages/FlyingShoes.h"
#include "messages/copy_checkpoint.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/rescue_server.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tasks/storyline/storyline_manager.h"
#include "tests/kit/pages.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/interact/fly_param.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace {

using sandbox::DungeonServer;

// Both members are references. What a test writes to dream before entering is what the server
// starts from, and what the server pays can be read from it afterwards without asking again.
struct LocalDungeons : Playing {
    DungeonServer& dungeons = part<DungeonServer>();
    sandbox::DreamServer::Dream& dream = session().role->state<sandbox::DreamServer::Dream>();

    static void enterDream()
    {
        // Goes in by the client's message and not by a server call, so the labels that the tests
        // read are filled on the way.
        Global::SendLuaMsg("jyfb", 300, "");
        frames(20);
    }
    // The client's line is lost, and he comes back at once.
    void loseLine() const
    {
        // The role is copied out before leave, because enter needs it again once the session has
        // been left.
        const sandbox::Role role = *session().role;
        server->leave(session());
        server->enter(session(), role);
        frames(10);
    }
    // Wins one floor of the dream, which takes two kills. They are reported straight to the trial
    // server, so no monster has to be fought.
    void winFloor() const
    {
        // Four seconds lead past the count-down, so that the kills fall into the fight itself.
        pass(4);
        for (int32_t monster = 0; monster < 2; ++monster)
            part<sandbox::TrialServer>().onKill(session(), {});
        frames();
    }
};

// The second dungeon is entered from within the first, without going home between them. The way
// back must still end in the village and not in "trial".
TEST_F(LocalDungeons, BringHomeWhoHasGoneFromOneToTheNextAndStays)
{
    dungeons.enter(session(), "trial");
    frames(10);
    dungeons.enter(session(), "legend", 1);
    frames(10);
    EXPECT_EQ(world::mapId(), "legend");
    DungeonServer::tellAims(session(), {"击败守卫 0/3"});
    frames();
    EXPECT_EQ(read("main_lbl"), "击败守卫 0/3");

    // A victory leaves him 600 seconds, so after 3 he must still be inside. The later result
    // brings its own limit of 1 second and sends him home without waiting for the rest of the 600.
    dungeons.tellResult(session(), {.outcome = DungeonServer::Result::Won, .seconds = 600});
    pass(3);
    EXPECT_TRUE(dungeons.isInside(session()));
    dungeons.tellResult(session(), {.outcome = DungeonServer::Result::ChallengeOver, .seconds = 1});
    EXPECT_TRUE(until([] { return world::mapId() == "village"; }, 5));
    EXPECT_FALSE(dungeons.isInside(session()));
    EXPECT_EQ(session().role->x, 30);
}

TEST_F(LocalDungeons, LeadToTheVillageWhoWasOnTheirMapBefore)
{
    // He travels to the dungeon's map first, so the place he enters from is no place to return to.
    // Going home must then fall back on the village.
    part<sandbox::MapServer>().travel(session(), "trial", 12, 12);
    dungeons.enter(session(), "trial", 1);
    frames(10);
    dungeons.goHome(session());
    EXPECT_TRUE(until([] { return world::mapId() == "village"; }, 5));
}

TEST_F(LocalDungeons, AreLostWhenTheTimeIsUp)
{
    int32_t lost = 0;
    const auto ignore = [](auto&&...) {};
    part<sandbox::TrialServer>().begin(session(), {.map = "trial",
                                                   .monsterKind = 2005,
                                                   .count = 1,
                                                   .seconds = 5,
                                                   .progress = ignore,
                                                   .won = ignore,
                                                   .lost = [&](sandbox::Session&) { ++lost; }});
    // The fight lasts 5 seconds, yet after 7 it isn't lost. The clock of the fight therefore
    // starts after the count-down, which has to take more than 2 of them.
    pass(7);
    EXPECT_EQ(lost, 0) << "the count-down before the fight takes no time from it";
    // The clock jumps by 10 seconds at once, past the whole limit of 5. The loss must be noticed
    // from the time itself and be told once, not once for each second that was missed.
    sandbox::HeldClock::step(10);  // the machine has slept
    frames();
    EXPECT_EQ(lost, 1);
    const auto& things = part<sandbox::MapServer>().landOf(session()).things;
    EXPECT_TRUE(std::ranges::none_of(things, [](const auto& entry) {
        return entry.second.kind == 2005;
    })) << "its monsters let go of him";
}

TEST_F(LocalDungeons, AreOpenAgainOnTheNextDay)
{
    using Floors = sandbox::FloorServer;
    constexpr int32_t tower = LogicLibrary::ExperiencePanelLogic::tower;
    // A reference into the role's state, so the lines after beginDay read what the server has made
    // of it.
    Floors::Climb& climb = session().role->state<Floors::Climbs>()[tower];
    climb = {.ever = 8, .today = 8, .sweeps = 0};
    // The new day clears the floors of today from 8 to 0 and grants a sweep, while the best climb
    // stays at 8.
    part<sandbox::CalendarServer>().beginDay(session());
    EXPECT_EQ(climb.ever, 8);
    EXPECT_EQ(climb.today, 0);
    EXPECT_EQ(climb.sweeps, 1);
}

// A floor is paid by its number: with 4 floors done the fifth brings 5 * 500 = 2500. The number is
// settled when the fight starts, not when it is won.
TEST_F(LocalDungeons, PayTheFloorThatWasClimbedThoughADayHasBegunMeanwhile)
{
    constexpr int64_t experienceOfFirst = 500;
    dream.ever = dream.today = 4;
    enterDream();
    winFloor();
    EXPECT_EQ(dream.experience, 5 * experienceOfFirst);
    EXPECT_EQ(std::pair(dream.today, dream.ever), std::pair(5, 5));
    EXPECT_THAT(read("main_lbl"), testing::HasSubstr("第6层"));

    // The fight for floor 6 is already waiting when the day begins. Winning it brings 6 * 500
    // more, 5500 in all, and raises ever to 6. It doesn't count for the new day, so today stays 0
    // and the next floor offered is the first.
    part<sandbox::CalendarServer>().beginDay(session());
    winFloor();
    EXPECT_EQ(dream.experience, (5 + 6) * experienceOfFirst);
    EXPECT_EQ(std::pair(dream.today, dream.ever), std::pair(0, 6));
    EXPECT_THAT(read("main_lbl"), testing::HasSubstr("第1层"));
}

TEST_F(LocalDungeons, PayAVipMoreForEachFloor)
{
    session().role->state<sandbox::Character>().vipLevel = 1;
    // The record is emptied so that the first floor is fought. It pays 500 without VIP, and 600 at
    // VIP level 1, a fifth more.
    dream = {};
    enterDream();
    winFloor();
    EXPECT_EQ(dream.experience, 600);
}

TEST_F(LocalDungeons, ForgetTheFightOfWhoHasGoneOnToAnother)
{
    int32_t ended = 0;
    const auto ignore = [](auto&&...) {};
    // Serves as both won and lost, so an end of either kind would be counted.
    const auto end = [&](auto&&...) { ++ended; };
    part<sandbox::TrialServer>().begin(session(), {.map = "trial",
                                                   .monsterKind = 2005,
                                                   .count = 1,
                                                   .seconds = 5,
                                                   .progress = ignore,
                                                   .won = end,
                                                   .lost = end});
    pass(4);
    dungeons.goHome(session());
    dungeons.enter(session(), "legend");
    // Ten seconds are more than the abandoned fight had left of its 5. If it were still running,
    // its loss would be told now and he might be led out of the dungeon he has since entered.
    pass(10);
    EXPECT_TRUE(dungeons.isInside(session()));
    EXPECT_EQ(ended, 0);
}

TEST_F(LocalDungeons, GiveBackWhatTheyCostOnlyWhileTheFightGoesOn)
{
    int32_t returned = 0;
    const auto ignore = [](auto&&...) {};
    // Each case brings the fight to another stage by its wait and names how often brokenOff must
    // be called from there. A fight that is won or left by his own will gives nothing back.
    const struct {
        const char* when;
        std::function<void()> wait;
        int32_t returned;
    } cases[] = {
        {"in the count-down", [] {}, 1},
        {"during the fight", [] { pass(4); }, 1},
        {"after the victory",
         [&] {
             pass(4);
             part<sandbox::TrialServer>().onKill(session(), {});
             frames();
         },
         0},
        {"after he has walked out", [&] { dungeons.goHome(session()); }, 0},
    };
    for (const auto& [when, wait, expected] : cases) {
        returned = 0;
        part<sandbox::TrialServer>().begin(session(),
                                           {.map = "trial",
                                            .monsterKind = 2005,
                                            .count = 1,
                                            .progress = ignore,
                                            .won = ignore,
                                            .lost = ignore,
                                            .brokenOff = [&](sandbox::Session&) { ++returned; }});
        wait();
        // The line is lost twice in a row. The second time finds no fight to break off, so a cost
        // returned again would show as 2.
        loseLine();
        loseLine();
        EXPECT_EQ(returned, expected) << when;
    }
}

TEST_F(LocalDungeons, CostNothingIfTheLineIsLost)
{
    using LogicLibrary::ExperiencePanelLogic;
    constexpr int32_t array = 3, wolves = 2;
    // A copy of the role is kept for the whole test. It has to reach the same state as the
    // session's role, since the entries are counted through it before and after the line is lost.
    const sandbox::Role role = *session().role;
    role.state<sandbox::Character>().vipLevel = 1;
    // One row for each kind of entry that is counted: the counter in the role's state, how many
    // entries are used up before the dearer case, and the client's way in.
    const struct {
        const char* name;
        int32_t& used;
        int32_t free;
        std::function<void()> enter;
    } dungeons[] = {
        {"materials", role.state<sandbox::MaterialsServer::Entries>()[array], 1,
         [] { Global::SendLuaMsg("jinjiefb", 200, std::to_string(array)); }},
        {"a story copy", role.state<sandbox::StoryCopyServer::Copies>()[wolves].entries, 2,
         [] { ExperiencePanelLogic::EnterOldCopy(ExperiencePanelLogic::storyCopy, wolves); }},
        {"the storyline", role.state<sandbox::StorylineServer::Progress>().spent, 10,
         [] {
             const auto wish = make<copy_checkpoint::C_S_Challenge>();
             wish->copyId = 1001;
             Global::SendLuaMsg("copy_checkpoint", 101, wish);
         }},
    };
    // Runs every dungeon twice, once with no entry used and once with the free ones spent. For the
    // materials that means a counter of 0 and then of 1, where VIP level 1 allows one more.
    for (const auto& [name, used, free, enter] : dungeons)
        for (const int32_t before : {0, free}) {
            SCOPED_TRACE(fmt::format("{} after {} entries", name, before));
            const auto holdings = [&] {
                const auto& own = role.state<sandbox::Belongings>();
                // The tuple takes the value of the counter, although used is a reference, so held
                // keeps the old number while the server changes the original. Diamonds and tickets
                // are compared too, for an entry may be paid with them.
                return std::tuple(used, own.count(sandbox::ItemType::diamonds),
                                  own.count(StorylineManager::ticketItem));
            };
            used = before;
            const auto held = holdings();
            enter();
            frames(20);
            // The entry must have cost something first. Without this check a refused entry would
            // pass the comparison below unnoticed.
            EXPECT_NE(holdings(), held);
            loseLine();
            EXPECT_EQ(holdings(), held);
        }
}

TEST_F(LocalDungeons, OpenAllDoorsOnlyAfterTheResultOrByTheLeaveButton)
{
    using LogicLibrary::ExperiencePanelLogic;
    constexpr int32_t outOfDungeon = 10;
    const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    challenge->strTargetRoleID = std::to_string(sandbox::PeopleServer::Mage);
    // The two fights run on different servers, so each row has its own way to lose: the trial is
    // told so directly, the arena is ticked one second past its limit.
    const struct {
        Text map;
        std::function<void()> begin, lose;
    } fights[] = {
        {"floors", [] { ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::tower, 1); },
         [this] { part<sandbox::TrialServer>().lose(session()); }},
        {"jjc", [&] { Global::SendLuaMsg("arena", 102, challenge); },
         [this] { part<sandbox::ArenaServer>().onTick(sandbox::ArenaServer::fightSeconds + 1); }},
    };
    for (const auto& [map, begin, lose] : fights) {
        SCOPED_TRACE(map);
        // A reference, so here follows him through all the moves below.
        const Text& here = session().role->state<sandbox::Whereabouts>().map;
        begin();
        frames(20);
        // While the fight goes on, both travel and a second dungeon are refused and he stays where
        // he is. The flight of the kind outOfDungeon is the one way out.
        EXPECT_FALSE(part<sandbox::MapServer>().travel(session(), "field", 20, 20));
        EXPECT_FALSE(dungeons.enter(session(), "legend"));
        EXPECT_EQ(here, map);
        client->Fly("any", 0, 0, 1, "", outOfDungeon);
        frames(20);
        EXPECT_EQ(here, "village");

        // The same fight again, this time lost. Once the result is known, the doors that were
        // closed above must open.
        begin();
        frames(20);
        lose();
        frames();
        EXPECT_TRUE(dungeons.enter(session(), "legend"));
        // Brings him back to the village, where the next row has to start.
        EXPECT_TRUE(part<sandbox::MapServer>().travel(session(), "village", 30, 30));
        frames(20);
    }
}

// Tries one door after another from inside a fight. Each must answer with the same single refusal,
// leave him on the map and take nothing from him.
TEST_F(LocalDungeons, LetNobodyIntoTheNextOneDuringAFight)
{
    using LogicLibrary::ExperiencePanelLogic, LogicLibrary::NewBossLogic;
    constexpr int32_t toadstool = 2, shoe = 19067, withShoe = 0, thanks = 1240;
    constexpr const char* refusal = "请先离开当前的副本";
    // The list goes on filling after hear has returned, so it is emptied before each door and read
    // after it.
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    // A guild, a wedding and a call for help are set up first, so that these doors have something
    // to lead to and the refusal is due to the fight.
    part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
    const auto& people = part<sandbox::PeopleServer>();
    part<sandbox::WeddingPartyServer>().begin(
        {.kind = 1,
         .husband = *people.find(sandbox::PeopleServer::Swordsman),
         .wife = *people.find(sandbox::PeopleServer::Mage)});
    const sandbox::Role& caller = *people.find(sandbox::PeopleServer::Dancer);
    caller.state<sandbox::Whereabouts>().map = "field";
    part<sandbox::RescueServer>().passOn(caller);
    const auto help = [&] {
        Global::SendLuaMsg("DeadHelpSys", 101, std::to_string(caller.object()));
    };
    ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::trial, 1);
    frames(20);
    // Entering from outside a dungeon mustn't raise the refusal itself.
    EXPECT_THAT(texts(alerts), testing::Not(testing::Contains(refusal)));
    const auto& own = session().role->state<sandbox::Belongings>();
    // The shoes that a flight could use up and the thanks that a rescue brings are counted
    // together, so neither may change at a closed door.
    const auto holdings = [&] { return std::pair(own.count(shoe), own.count(thanks)); };
    const auto held = holdings();
    const std::pair<const char*, std::function<void()>> doors[] = {
        {"a dungeon", [] { ExperiencePanelLogic::EnterCopy(ExperiencePanelLogic::tower, 1); }},
        {"a boss",
         [] { ModelManager::Get<NewBossLogic>()->Send_SecretBoss_Notify_EnterScene(toadstool); }},
        {"a boss of all servers",
         [] { Global::SendLuaMsg("ClientOperThroughServer", 2000, Text("kfzc_24_24")); }},
        {"a battle", [] { Global::SendLuaMsg("grab_flag_war", 103); }},
        {"the guild's territory", [] { Global::SendLuaMsg("enterguildmap", 100); }},
        {"a wedding", [] { Global::SendLuaMsg("WeddingParty", 100, nullptr); }},
        {"a step to the god skills", [] { Global::SendLuaMsg("GodSkill", 105, "1"); }},
        {"the world map", [this] { client->Fly("field", 0, 0, 0, "", FlyParam::toChosenMap); }},
        {"a task's place",
         [] {
             const auto flight = make<FlyingShoes::C_S_UseFlyingShoes>();
             flight->sMapId = "field";
             Global::SendLuaMsg("flying_shoes", 100, flight);
         }},
        {"a flight with a shoe", [this] { client->Fly("field", 0, 0, 0, "", withShoe); }},
        {"a call for help", help},
        {"another server",
         [this] {
             constexpr int32_t shared = sandbox::RealmServer::sharedServer;
             client->ReqCrossPlay(shared, shared);
         }},
    };
    for (const auto& [name, enter] : doors) {
        alerts.clear();
        enter();
        frames(20);
        // Exactly one text is allowed: a second alert, or silence, fails as well as a wrong one.
        EXPECT_THAT(texts(alerts), testing::ElementsAre(refusal)) << name;
        EXPECT_EQ(world::mapId(), "floors") << name;
    }
    EXPECT_EQ(holdings(), held);

    dungeons.goHome(session());
    frames(20);
    // The refused call hasn't been used up. Answered again from outside, it leads to the caller's
    // map and brings one thanks.
    help();
    EXPECT_TRUE(until([] { return world::mapId() == "field"; })) << "the call still waits for him";
    EXPECT_EQ(own.count(thanks), held.second + 1);
}

TEST_F(LocalDungeons, RankThePlayersWhoHaveClimbedThemAmongTheStandIns)
{
    using LogicLibrary::ExperiencePanelLogic;
    const ValueList news = hear("Trail_TowerPanelData_UpdateBriefInfo");
    for (const auto& [floor, ranking] :
         {std::pair(7, std::vector{9, 7, 6}), {12, {12, 9, 6}}, {0, {9, 6, 3}}}) {
        session().role->state<sandbox::FloorServer::Climbs>()[ExperiencePanelLogic::tower].ever =
            floor;
        ExperiencePanelLogic::GetBriefInfo(ExperiencePanelLogic::tower);
        frames();
        const auto brief = taken<Ref<copy::S_C_Brief_Info>>(news).at(0);
        std::vector<int32_t> floors;
        for (const auto& climber : brief->rank)
            floors.push_back(climber->nLayer);
        EXPECT_EQ(floors, ranking);
    }
}

TEST_F(LocalDungeons, OfferNoSweepWhereNoFloorIsLeft)
{
    // Nothing is set up here, so the test rests on the state a new hero starts with. With 4 floors
    // shown, the panel must say that no sweep is possible and keep its red point dark.
    SystemOpenUtil::OpenPanel(1171);
    frames(10);
    EXPECT_EQ(read("todayScoreValue_lbl"), "4层");
    EXPECT_EQ(read("palacepanel/sweepName_lbl"), "不可扫荡");
    EXPECT_FALSE(shown("palacepanel/sweepRedPoint_go"));
}

TEST_F(LocalDungeons, OfferASweepOfTheDreamToWhomItIsOpen)
{
    constexpr int32_t page = 1004, gradeOfSecondVip = 2;
    dream.boxes = {"10", "20"};
    reachLevel(39);
    SystemOpenUtil::OpenPanel(page);
    // Waits for the red points to settle and compares the one on the panel with the one in the
    // data, so each call also checks that the two agree.
    const auto isOffered = [] {
        pass(1.5);
        const bool isLit = bool(shown("sweepRedPoint_go"));
        EXPECT_EQ(RedPointTipsData::HasRedPoint(page), isLit);
        return isLit;
    };
    // Level 40 opens the sweep and 39 doesn't. Sweeping uses it up until midnight.
    EXPECT_FALSE(isOffered());
    reachLevel(40);
    EXPECT_TRUE(isOffered());
    Global::SendLuaMsg("jyfb", 400, "0");
    EXPECT_FALSE(isOffered()) << "he has swept today";
    passMidnight();
    EXPECT_TRUE(isOffered());
    reachLevel(39);
    EXPECT_FALSE(isOffered());
    // The second VIP grade opens the sweep even at level 39, where it has just been refused.
    part<sandbox::TillServer>().credit(session(), gradeOfSecondVip);
    EXPECT_TRUE(isOffered());
}

TEST_F(LocalDungeons, SellAnotherEntryToVipsAlone)
{
    // The one free entry is spent, so the label must speak of the entry that VIP adds: a promise
    // at level 0, and one more challenge at level 1.
    session().role->state<sandbox::MaterialsServer::Entries>()[2] = 1;
    for (const auto& [vip, words] : {std::pair(0, "成为VIP后可再挑战1次"), {1, "还可挑战1次"}}) {
        session().role->state<sandbox::Character>().vipLevel = vip;
        // Closing the panels makes the next one open afresh with the new VIP level.
        UIManager::CloseAll();
        SystemOpenUtil::OpenPanel(1002);
        frames(10);
        tap("御兽林");
        EXPECT_EQ(read("mMianFei_Time"), words);
    }
}

TEST_F(LocalDungeons, CountTheTimeOfASiegeByOneClock)
{
    using LogicLibrary::ExperiencePanelLogic;
    constexpr int32_t siege = 2;
    ExperiencePanelLogic::EnterOldCopy(ExperiencePanelLogic::storyCopy, siege);
    pass(8);
    // Both texts are read in the same frame, so they must show the same time. Two clocks started
    // apart would differ by a second or more.
    EXPECT_THAT(readAll("offSet/Content"), testing::Contains(testing::EndsWith(read("fubenTime"))));
}

TEST_F(LocalDungeons, RaiseWhoHasFallenBeforeTheyTellTheResult)
{
    dungeons.enter(session(), "trial");
    frames(10);
    // The boar is made here and isn't put on the map. It serves as the striker of a single blow
    // worth all of his health.
    sandbox::Thing boar = sandbox::monsterAt(2005, 1, 1);
    const sandbox::Fighter victim(session());
    part<sandbox::FightServer>().wound(part<sandbox::MapServer>().landOf(session()), victim,
                                       sandbox::Fighter(boar), victim.health);
    // He must have fallen, with the offer to revive on screen, before the result is told.
    // Otherwise the panel of the defeat would meet a living hero and the test would prove nothing.
    EXPECT_TRUE(until([] { return bool(shown("回城复活")); }, 5));
    dungeons.tellResult(session(), {.outcome = DungeonServer::Result::Lost});
    EXPECT_TRUE(until([] { return bool(shown("fubenfail/leaveButton_btn")); }, 5));
    tap("fubenfail/leaveButton_btn");
    EXPECT_TRUE(until([] { return world::mapId() == "village"; }, 5));
}

}
