/*
 * Checks the local server's rules for bosses: what a kill drops, what a visit costs and what
 * counts for the targets. The server isn't silenced. A test moves the hero, reports kills straight
 * to the server or sends requests as the pages do, and then reads the role's state or the things
 * on the ground. The state is held by reference, so a check sees what the step before it did.
 * Where a result depends on the hour, the grade or earlier counts, these are set first.
 */
#include "bosses/map_lists/boss_left_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/BossTarget.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/bosses/follow_server.h"
#include "sandbox/bosses/god_energy_server.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/BossTargetTaskDB.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/mondefDB.h"
#include "tests/kit/playing.h"

namespace {

using LogicLibrary::ExperiencePanelLogic;
using testing::ElementsAre;

// The veteran slays bosses at a blow. Each boss drops one thing, and a boss of god powers also
// drops a piece of god power equipment.
struct LocalBosses : Playing {
    static constexpr int32_t boar = 2501, mirage = 2541, godWolf = 2545;
    static constexpr int32_t toadstool = 2, toad = 2512;  // a secret boss, and his monster
    static constexpr int32_t firstPersonal = 113;  // the type of the first personal boss's dungeon

    explicit LocalBosses(Player player = Veteran) : Playing(player)
    {
        for (const int32_t boss : {boar, mirage, godWolf})
            row(JsonDB::mondefDBDict, boss)._drop_id = "19011;1;100";
    }
    void travel(const Text& map)
    {
        part<sandbox::MapServer>().travel(session(), map, 24, 24);
        // The journey has to be over before dropsOf() looks up the land he stands on.
        pass(1);
    }
    // Reports the kill without a fight, with a monster made on the spot. The boss needn't live on
    // the map where he falls, and some tests rely on that.
    void slay(int32_t boss) { server->tellKill(session(), sandbox::monsterAt(boss, 24, 24)); }
    // Returns how many things each kill adds to the ground. Earlier drops stay lying, so a kill is
    // measured by the difference: 3 things before and 5 after make 2.
    std::vector<int64_t> dropsOf(int32_t boss, int32_t kills)
    {
        // This is the land he is on now, so he mustn't travel until the counting is done.
        const auto& things = part<sandbox::MapServer>().landOf(session()).things;
        const auto lying = [&] {
            return std::ranges::count(things, InterMsg::InterGhost::GHOST_TYPE_MAP_ITEM,
                                      [](const auto& entry) { return entry.second.type; });
        };
        std::vector<int64_t> drops;
        while (kills-- > 0) {
            const int64_t before = lying();
            slay(boss);
            drops.push_back(lying() - before);
        }
        return drops;
    }
};

TEST_F(LocalBosses, DropAsLongAsTheirHunterHasStrength)
{
    EXPECT_THAT(dropsOf(boar, 2), ElementsAre(1, 1)) << "in a trial it costs none";
    travel("shijie1");
    // His strength lasts for five kills here; the two before the journey took none of it.
    EXPECT_THAT(dropsOf(boar, 7), ElementsAre(1, 1, 1, 1, 1, 0, 0));
}

TEST_F(LocalBosses, DropTwiceAsMuchInTheHoursOfTheirMirage)
{
    travel("huanjing1");
    sandbox::HeldClock::turnTo(11, 59, 0);
    // The kill at 11:59 is single and takes one of his five shares of strength. The double hours
    // begin at 12:00:00 sharp, and four kills use up the rest.
    EXPECT_THAT(dropsOf(mirage, 1), ElementsAre(1));
    sandbox::HeldClock::turnTo(12, 0, 0);
    EXPECT_THAT(dropsOf(mirage, 5), ElementsAre(2, 2, 2, 2, 0));
}

TEST_F(LocalBosses, OfGodPowersDropForEnergyAndTheRewardsOfTheDay)
{
    constexpr int32_t miragesOfTheDay = 126;
    auto& own = session().role->state<sandbox::GodEnergyServer::Energy>();
    sandbox::HeldClock::turnTo(14, 0, 0);  // at noon and in the evening a mirage's boss drops two
    travel("shenliboss1");
    // Here the energy is the limit: 30 is enough for two kills but not for the third. The two
    // things are the boss's own drop and the piece of equipment.
    own = {.energy = 30, .rewards = 3};
    EXPECT_THAT(dropsOf(godWolf, 3), ElementsAre(2, 2, 0));
    // Now the rewards are the limit: with one left, the second kill gives nothing although there
    // is plenty of energy. The purchase by request 105 opens just one more.
    own = {.energy = 100, .purchases = 1, .rewards = 1};
    EXPECT_THAT(dropsOf(godWolf, 2), ElementsAre(2, 0));
    Global::SendLuaMsg("GodPowerEquip", 105);
    frames();
    EXPECT_THAT(dropsOf(godWolf, 2), ElementsAre(2, 0)) << "for bought energy";

    EXPECT_EQ(session().role->state<sandbox::DailyServer::Day>().done[miragesOfTheDay], 2);
    travel("huanjing1");
    EXPECT_THAT(dropsOf(mirage, 1), ElementsAre(1)) << "his strength is whole";
}

TEST_F(LocalBosses, OfTheSecretRealmsAreFreeForWhomTheyNameSo)
{
    constexpr int32_t fee = 50;
    // The first number of freeFor is the lowest grade that enters without a fee. With "2;2" grade
    // 1 pays 50 and grade 2 nothing; with "0;0" even grade 0 goes in free.
    const struct {
        const char* freeFor;
        int32_t grade, paid;
    } cases[] = {
        {"1;0", 0, fee}, {"1;0", 1, 0}, {"2;2", 1, fee}, {"2;2", 2, 0}, {"0;0", 0, 0},
    };
    const auto& own = session().role->state<sandbox::Belongings>();
    for (const auto& [freeFor, grade, paid] : cases) {
        row(JsonDB::SecretBossDBDict, toadstool)._vip_level = freeFor;
        session().role->state<sandbox::Character>().vipLevel = grade;
        travel("village");
        const int64_t before = own.count(sandbox::ItemType::boundDiamonds);
        ModelManager::Get<LogicLibrary::NewBossLogic>()->Send_SecretBoss_Notify_EnterScene(
            toadstool);
        pass(1);
        EXPECT_EQ(before - own.count(sandbox::ItemType::boundDiamonds), paid)
            << freeFor << " " << grade;
        // Ends the fight. A paid one that goes on would hold him in the realm and take no new fee,
        // which would spoil the next case.
        slay(toad);
    }
}

TEST_F(LocalBosses, OfTheSecretRealmsTakeOneFeeUntilTheyFall)
{
    constexpr int32_t fee = 50;
    // The role is copied before he leaves, because enter() needs it again. The copy shares its
    // state, so the references below go on showing the present values.
    const sandbox::Role role = *session().role;
    const auto& own = role.state<sandbox::Belongings>();
    const Text& here = role.state<sandbox::Whereabouts>().map;
    role.state<sandbox::Character>().vipLevel = 0;
    const int64_t before = own.count(sandbox::ItemType::boundDiamonds);
    // Returns all that was spent since the start and not the price of this visit: 50 after the
    // first, still 50 after the second and 100 after the last.
    const auto enter = [&] {
        ModelManager::Get<LogicLibrary::NewBossLogic>()->Send_SecretBoss_Notify_EnterScene(
            toadstool);
        pass(1);
        EXPECT_EQ(here, "mijing1");
        return before - own.count(sandbox::ItemType::boundDiamonds);
    };
    EXPECT_EQ(enter(), fee);
    server->leave(session());  // his line is lost
    server->enter(session(), role);
    EXPECT_EQ(enter(), fee);
    // This journey has to fail, as the paid fight isn't over. The boss's fall lets him go and
    // makes the next visit cost again.
    travel("village");
    EXPECT_EQ(here, "mijing1") << "he has paid for this fight";
    slay(toad);
    travel("village");
    EXPECT_EQ(here, "village");
    EXPECT_EQ(enter(), 2 * fee);
}

TEST_F(LocalBosses, AreListedAnewForWhomOneOfThemCallsAndTakeNoSecondFee)
{
    constexpr int32_t fee = 50;
    const auto& own = session().role->state<sandbox::Belongings>();
    const auto relay = ModelManager::Get<LogicLibrary::NewBossLogic>();
    // Grade 1 is below the free grade 2, so the first call takes the fee. At the second he already
    // stands in the realm: the list has to be there all the same, and the sum stays at 50.
    row(JsonDB::SecretBossDBDict, toadstool)._vip_level = "2;2";
    session().role->state<sandbox::Character>().vipLevel = 1;
    const int64_t before = own.count(sandbox::ItemType::boundDiamonds);
    for (int times = 0; times < 2; ++times) {
        relay->Send_SecretBoss_Notify_EnterScene(toadstool);
        pass(4);
        EXPECT_TRUE(shown<SecretBossLeftPanelData>()) << times;
        EXPECT_EQ(before - own.count(sandbox::ItemType::boundDiamonds), fee);
    }
}

TEST_F(LocalBosses, OfHigherMapsNeitherTakeHimInNorCostHimAnything)
{
    constexpr int32_t fieryGiant = 4, deepMirage = 3, powerfulMirage = 82;
    // No hero here has that much god power, so the third way fails for it and not for the level.
    row(JsonDB::MountBossDBDict, powerfulMirage)._needGodPowerValue = 99999;
    const auto& own = session().role->state<sandbox::Belongings>();
    const auto relay = ModelManager::Get<LogicLibrary::NewBossLogic>();
    session().role->state<sandbox::Character>().vipLevel = 0;
    const int64_t before = own.count(sandbox::ItemType::boundDiamonds);
    // Levels run on through the rebirths: "3转50" is 350 and "1转100" is 200, so 349 and 199 are one
    // short. Each lambda has a type of its own, and std::function lets them share the array.
    const std::tuple<int32_t, const char*, std::function<void()>> ways[] = {
        {349, "3转50才能进入幽晶秘境",
         [&] { relay->Send_SecretBoss_Notify_EnterScene(fieryGiant); }},
        {349, "3转50才能进入幻境深处",
         [&] { relay->Send_MountBoss_Notify_EnterScene(deepMirage); }},
        {350, "神力达到99999才能前往",
         [&] { relay->Send_MountBoss_Notify_EnterScene(powerfulMirage); }},
        {199, "1转100才能进入破军战场",
         [&] { client->LuaMsg("ClientOperThroughServer", 2000, "kfzc_24_24"); }}};
    for (const auto& [level, refusal, enter] : ways) {
        session().role->level = level;
        enter();
        // Allows two seconds for the refusal to appear. He has to be in the village after each
        // try, while the diamonds are compared once after the last.
        EXPECT_TRUE(until([&] { return bool(shown(refusal)); }, 2)) << refusal;
        EXPECT_EQ(part<sandbox::MapServer>().landOf(session()).map, "village");
    }
    EXPECT_EQ(own.count(sandbox::ItemType::boundDiamonds), before);
}

TEST_F(LocalBosses, CountForTargetsWhereTheyLive)
{
    constexpr int32_t champion = 2521, champions = 202, personal = 2571, personalBosses = 102;
    // Kills are kept by the number of the target they count for. The map is cleared, because he
    // may have some already.
    auto& kills = session().role->state<sandbox::BossTargetServer::Privilege>().kills;
    kills.clear();
    // He isn't on this champion's map yet, so the kill mustn't count; the same kill on leitai1
    // does.
    slay(champion);
    slay(personal);  // a personal boss lives on no map
    EXPECT_EQ(std::pair(kills[champions], kills[personalBosses]), std::pair(0, 1));
    travel("leitai1");
    slay(champion);
    EXPECT_EQ(kills[champions], 1);
}

TEST_F(LocalBosses, AreStillThereForWhoseLineWasLostInTheFight)
{
    constexpr int32_t called = 5002, personal = 7001;
    const sandbox::Role role = *session().role;
    const auto& own = role.state<sandbox::Belongings>();
    auto& fights = role.state<sandbox::BossCopyServer::Fights>().count;
    const int64_t diamonds = own.count(sandbox::ItemType::diamonds);
    const auto loseLine = [&] {
        server->leave(session());
        server->enter(session(), role);
        frames(10);
    };
    const std::pair<int32_t, std::function<void()>> doors[] = {
        {called, [] { Global::SendLuaMsg("bosswindow", 200, std::to_string(called)); }},
        {personal, [] { ExperiencePanelLogic::EnterCopy(firstPersonal, 1); }}};
    // A fight broken off by a lost line is given back: the count goes from 1 to 0 and the diamonds
    // are whole again.
    for (const auto& [boss, enter] : doors) {
        SCOPED_TRACE(boss);
        enter();
        frames(20);
        EXPECT_EQ(fights[boss], 1);
        loseLine();
        EXPECT_EQ(std::pair(fights[boss], own.count(sandbox::ItemType::diamonds)),
                  std::pair(0, diamonds));

        enter();
        frames(20);
        // The new day clears the count while he is still inside. Giving the fight back after that
        // has to stop at 0 and not reach -1.
        part<sandbox::CalendarServer>().beginDay(session());
        loseLine();
        EXPECT_EQ(fights[boss], 0);
    }
}

TEST_F(LocalBosses, CountForTheirTargetWhenTheyAreSwept)
{
    constexpr int32_t personalBosses = 102;
    auto& kills = session().role->state<sandbox::BossTargetServer::Privilege>().kills;
    kills.clear();
    // One sweep has to add two kills, though no kill is reported through slay().
    ExperiencePanelLogic::SweepCopy(firstPersonal, 1, 0);
    frames();
    EXPECT_EQ(kills[personalBosses], 2);
}

struct NewHeroesBosses : LocalBosses {
    NewHeroesBosses() : LocalBosses(Beginner) {}
};

TEST_F(NewHeroesBosses, OfGodPowersDropOnHisFirstDay)
{
    // His energy and rewards are left as a beginner has them, and they last for three kills.
    travel("shenliboss1");
    EXPECT_THAT(dropsOf(godWolf, 4), ElementsAre(2, 2, 2, 0));
}

TEST_F(LocalBosses, OfTheArenaReturnWithALineOfTheChat)
{
    constexpr int32_t champion = 2521;
    const ValueList lines = hear(LocalMsgType::CHAT_GET_MSG_FROM_SERVER);
    const ValueList notices = hear(InterMsg::InterProtocol::cResCommonLuaMsg);
    // He follows this champion, so he has to be told of the return, by one line of the chat and
    // without a notice beside it. Both kinds are listened to before it happens.
    session().role->state<sandbox::FollowServer::Followed>().monsters = {champion};
    for (const sandbox::Lair& lair : sandbox::lairs())
        if (lair.monster == champion)
            part<sandbox::FollowServer>().tellReturn(lair);
    frames();
    EXPECT_EQ(lines.size(), 1);
    EXPECT_TRUE(notices.empty());
}

TEST_F(LocalBosses, TheirTargetsGiveAllLevelsOfEachTrack)
{
    auto& own = session().role->state<sandbox::BossTargetServer::Privilege>();
    // Old kills and levels are wiped, so the level below comes from the targets alone.
    own = {};
    for (const int32_t levels : {20, 40}) {
        for (const auto& [id, target, _] : JsonDB::BossTargetTaskDBDict) {
            // Fills each target to its full number and asks for its award. Together they have to
            // reach level 20 in the first round and 40 in the second, for which the kills are
            // filled anew.
            own.kills[id] = target->_targetNum;
            const auto wish = make<BossTarget::C_S_GetBossTargetAward>();
            wish->nTaskId = id;
            Global::SendLuaMsg("BossTarget", 103, wish);
        }
        frames();
        EXPECT_EQ(own.level, levels);
        Global::SendLuaMsg("BossTarget", 107);  // claims the awards of these levels
        Global::SendLuaMsg("BossTarget", 106);
        frames();
    }
}

}
