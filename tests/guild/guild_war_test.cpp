/*
 * Tests the guild war and the guild's beast from two sides. Some tests let a sandbox server run a
 * war: the hero enters, ticks move its clock, kills hand over columns, and the panels and his
 * belongings are read afterwards. Others give handmade messages to a panel and check what it
 * shows. A hero needs a guild before the war ground, the map "ghz", admits him, and a test must
 * wait for the map and its panel before it reads them. DisplayMap keeps the client's view of the
 * war in static fields, which some tests set beforehand.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "guild/boss/guild_boss_panel.h"
#include "guild/war/guild_war_left_panel.h"
#include "guild/war/guild_war_top_panel.h"
#include "guild/war/union_war_panel.h"
#include "guild/war/war_owner.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GuildWar.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/war_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/Guild_bossDB.h"
#include "tables/guild_war_awardDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"

namespace {

constexpr int32_t warWindow = 27;

// Full health is fixed at 2000, so a health of 500 should read as a quarter. Camp 0 with an empty
// owner stands for a column that nobody holds.
Ref<GuildWar::sGuildWarColumnInfo> column(int32_t id, const char* owner, int32_t camp,
                                          int64_t health = 2000)
{
    const auto made = make<GuildWar::sGuildWarColumnInfo>();
    made->nID = id;
    made->nMaxHp = 2000;
    made->nCurHp = health;
    made->strOwner = Text(owner);
    made->nOwnerCamp = camp;
    return made;
}

Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info>
columns(const List<Ref<GuildWar::sGuildWarColumnInfo>>& list)
{
    const auto state = make<GuildWar::Msg_S2C_GuildWar_Update_War_Info>();
    // The hero's side is camp 1 in these messages, so a column of camp 1 is his own and one of
    // camp 2 or 3 is not.
    state->nSelfCamp = 1;
    state->columnlist = list;
    return state;
}

struct GuildWars : Playing {
    using Playing::Playing;
    void found() { part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院"); }
    void win()
    {
        auto& war = part<sandbox::GuildWarServer>();
        war.enter(session());
        // The journey to the war ground takes time; before he has arrived, landOf() would still
        // give the land he comes from.
        pass(7);
        // A copy on purpose: a kill can change the land's own list, which must not happen under
        // the loop that walks over it.
        const auto things = part<sandbox::MapServer>().landOf(session()).things;
        for (const auto& [id, thing] : things)
            if (isWithin(thing.kind, 2601, 2603))
                server->tellKill(session(), thing);
        war.onTick(200);  // the whole war
        frames();
    }
};

// The hero is a beginner, whose guild is the fourth in rank.
struct WarsOfABeginner : GuildWars {
    WarsOfABeginner() : GuildWars(Beginner) { found(); }
};

TEST_F(WarsOfABeginner, PayALeaderWhoWinsForHisTitleToo)
{
    constexpr int32_t gold = 19011, boundDiamonds = 19009;
    win();
    const auto& belongings = session().role->state<sandbox::Belongings>();
    // These are whole amounts and not differences. Anything else that gives a beginner one of
    // these two types would break the numbers.
    EXPECT_EQ(belongings.count(gold), 50000);
    EXPECT_EQ(belongings.count(boundDiamonds), 200);
}

TEST_F(WarsOfABeginner, HaveAnOpponentForHimAlsoWhenHeHoldsTheTitle)
{
    win();
    auto& war = part<sandbox::GuildWarServer>();
    war.enter(session());
    // A hundred ticks of one are half of the 200 that end a whole war elsewhere, so this second
    // war is still going on.
    for (int second = 0; second < 100; ++second)
        war.onTick(1);
    ASSERT_TRUE(until([] { return bool(shown("guildwarleftpanel")); }, 20));
    // The panel can be up before its names have come, so the name is waited for and not read at
    // once. After his victory the hero's guild stands first and the opponent second.
    EXPECT_TRUE(until([] { return read("guildwarleftpanel/second/campName_lbl") == "青云门"; }, 3));
    EXPECT_EQ(read("guildwarleftpanel/first/campName_lbl"), "白鹿书院");
}

TEST_F(WarsOfABeginner, AdmitHimAndNameHimAsTheirDefender)
{
    win();
    open<UnionWarCapablePanelData>("unionwarcapablepanel");
    frames();
    EXPECT_EQ(read("capable_lbl"), "你的帮会排名第4，可以参战。");
    EXPECT_EQ(read("defenderName_lbl"), "白鹿书院");
}

TEST_F(WarsOfABeginner, LetHisBlowsPassByTheColumnsOfHisCamp)
{
    constexpr int32_t blowAround = 103, itsCoolDown = 6, x = 33, y = 16;
    auto& maps = part<sandbox::MapServer>();
    part<sandbox::GuildWarServer>().enter(session());
    pass(7);
    maps.place(session(), x, y);
    // Inside this test the name hides the helper column() above. Each call searches the land again
    // and returns a copy, so a Thing kept from an earlier call would show old health.
    const auto column = [&] {
        for (const auto& [id, thing] : maps.landOf(session()).things)
            if (thing.kind == 2602 && thing.health > 0)
                return thing;
        return sandbox::Thing();
    };
    const auto isHurt = [&] {
        client->UseSkill(blowAround, x, y, 0, x, y, 0);
        // Waiting out the cool-down matters for the second blow: if it were refused for coming too
        // early, the column would be unhurt for the wrong reason.
        pass(itsCoolDown);
        return column().health < column().fullHealth;
    };
    EXPECT_TRUE(isHurt());
    // The fallen column comes back for the hero's camp. It must return with full health, since
    // isHurt() compares with fullHealth and would otherwise be true without any blow.
    server->tellKill(session(), column());
    pass(1);
    EXPECT_FALSE(isHurt());
}

TEST_F(GuildWars, ColumnsStandByTheirIdsAndLeadTheHeroThere)
{
    // Set before the panel opens, so that it agrees with the camp 1 that columns() names as the
    // hero's own.
    DisplayMap::mGuildWarMainCTeam = 1;
    const auto panel = open<GuildWarLeftPanelData>("guildwarleftpanel");
    requests();
    const auto start = make<GuildWar::Msg_S2C_GuildWar_Send_Init>();
    start->posList.add(make<GuildWar::sGuildWarColumnPosInfo>());
    start->posList[0]->nID = 2;
    start->posList[0]->nPosX = 40;
    start->posList[0]->nPosY = 31;
    panel->SetMonsterData(start);
    frames();
    // Opening messages were discarded above, so this one message is the panel's reaction to the
    // positions.
    EXPECT_EQ(sent(), Lines{"guild_war 104 "});

    // The columns come in the order 3, 1, 2 and must still land in their places by nID. The
    // server's prefix is cut from the owner's name, and the sprite differs between a foreign camp
    // and his own.
    panel->SetStatusData(
        columns({column(3, "", 0, 500), column(1, "【1服】甲", 2), column(2, "【1服】乙", 1)}));
    EXPECT_EQ(read("first/campName_lbl"), "甲");
    EXPECT_EQ(panel->first->nameBG_spr->spriteName(), "img_dqxfhongj");
    EXPECT_EQ(panel->second->nameBG_spr->spriteName(), "img_dqxflvj");
    EXPECT_EQ(read("third/campName_lbl"), "争夺中");
    EXPECT_EQ(read("third/hpNum_lbl"), "500/2000");
    // 500 of 2000 is 0.25.
    EXPECT_FLOAT_EQ(panel->third->hp_spr->fillAmount(), 0.25f);

    // The walk is recorded instead of carried out. Of the two taps below just the second has a
    // position, 40 and 31, so one call is expected.
    const Ref<Calls> walks = replace("XmlDataParse", "ParseLinkText");
    tap("third/jump_btn");  // the server hasn't told where the third column stands
    tap("second/jump_btn");
    frames();
    ASSERT_EQ(walks->made.size(), 1);
    EXPECT_NE(walks->made[0].find("event:local_goto_ghz_40_31_anymonster"), Text::npos);
}

TEST_F(GuildWars, EachChangeOfHandsIsToldInItsTurn)
{
    const auto panel = open<GuildWarTopPanelData>("guildwartoppanel");
    // Gives the two sprites of the tip, or nothing while the tip is hidden, so one comparison
    // covers both.
    const auto shows = [&] {
        return panel->tip_go->active()
                   ? panel->left_spr->spriteName() + " " + panel->right_spr->spriteName()
                   : "";
    };
    // The first state has nothing before it to compare with, so it raises no tip.
    panel->SetStatusData(columns({column(1, "a", 1), column(2, "b", 2), column(3, "b", 2)}));
    EXPECT_EQ(shows(), "");
    panel->SetStatusData(columns({column(1, "b", 2), column(2, "a", 1), column(3, "c", 3)}));
    // Arrives while the first tip is still up and must neither drop nor add one. Column 1 changes
    // its owner's name but stays with camp 2, and column 2 just loses health. So three tips remain
    // from the state before: column 1 lost, column 2 taken, column 3 passed from one foreign camp
    // to another.
    panel->SetStatusData(columns({column(1, "c", 2), column(2, "a", 1, 7), column(3, "c", 3)}));
    EXPECT_EQ(shows(), "shiqu shenlongqilv");
    // A tip gives way to the next within 6.1, and after the third the queue is empty.
    pass(6.1);
    EXPECT_EQ(shows(), "zhanling qinglongqilv");
    pass(6.1);
    EXPECT_EQ(shows(), "huanglongqi beizhanling");
    pass(6.1);
    EXPECT_EQ(shows(), "");
}

TEST_F(GuildWars, TellsWhoMayTakePart)
{
    open<UnionWarCapablePanelData>("unionwarcapablepanel");
    // Keeps the sandbox's own answers from replacing the handmade ones.
    silenceServer();
    const auto fighters = make<GuildWar::Msg_S2C_GuildWar_Answer_Join_Info>();
    fighters->nRank = 4;
    // Negative in the message, but the text names the missing power without the sign.
    fighters->nAllceDiff = -12'345'678;
    fighters->joinList.add(make<GuildWar::sGuildWarJoinInfo>());
    fighters->joinList[0]->nCamp = 1;
    fighters->joinList[0]->strGuildName = Text("【1服】甲");
    replyToWindow(warWindow, 3, fighters);
    // Being without a guild comes before rank and power. The defender reads "暂无" although the list
    // has an entry, because bHaveOwner is still false.
    EXPECT_EQ(read("capable_lbl"), "你还没有加入帮会，不能参战。");
    EXPECT_EQ(read("defenderName_lbl"), "暂无");

    hero().mGuildName = "乙";
    fighters->bHaveOwner = true;
    replyToWindow(warWindow, 3, fighters);
    EXPECT_EQ(read("capable_lbl"), "你的帮会排名第4，战力还差12345678，不能参战。");
    EXPECT_EQ(read("defenderName_lbl"), "甲");
    // The gap in power stays in the message, yet once he may join the text no longer speaks of it.
    fighters->bCanJoin = true;
    replyToWindow(warWindow, 3, fighters);
    EXPECT_EQ(read("capable_lbl"), "你的帮会排名第4，可以参战。");
}

TEST_F(GuildWars, TheGroundAdmitsOnlyMembers)
{
    auto& war = part<sandbox::GuildWarServer>();
    auto& maps = part<sandbox::MapServer>();
    war.enter(session());
    // Without a guild, enter() has no effect on where he is.
    EXPECT_EQ(maps.landOf(session()).map, "village");
    found();
    war.enter(session());
    ASSERT_TRUE(until([] { return bool(shown("guildwarleftpanel")); }, 20));
    // This guild has won no war yet, so 青云门 defends in the first place and the hero fights for
    // camp 2. A victory turns this round, as the beginner's tests show.
    EXPECT_TRUE(until([] { return DisplayMap::mGuildWarMainCTeam == 2; }, 10));
    EXPECT_TRUE(until([] { return read("guildwarleftpanel/first/campName_lbl") == "青云门"; }, 3));
    EXPECT_EQ(DisplayMap::mGuildWarHaveDefend, 1);
}

TEST_F(GuildWars, WhoComesBackIntoAWarIsLedToItsColumns)
{
    auto& war = part<sandbox::GuildWarServer>();
    const auto enter = [&] {
        war.enter(session());
        return until([] { return bool(shown("guildwarleftpanel")); }, 20);
    };
    found();
    ASSERT_TRUE(enter());
    // Moves the war well past its beginning, so that he comes back into one under way.
    for (int second = 0; second < 40; ++second)
        war.onTick(1);
    part<sandbox::DungeonServer>().goHome(session());
    ASSERT_TRUE(until([] { return world::mapId() == "village"; }, 20));
    // The client knows nothing of the war again, as on a first visit.
    DisplayMap::mGuildWarHaveDefend = -1;

    ASSERT_TRUE(enter());
    pass(1);
    // The field was set to -1 before, so a 1 here can only have been told to the client on this
    // second entry.
    EXPECT_EQ(DisplayMap::mGuildWarHaveDefend, 1);
    const Ref<Calls> walks = replace("XmlDataParse", "ParseLinkText");
    tap("guildwarleftpanel/second/jump_btn");
    frames();
    ASSERT_EQ(walks->made.size(), 1);
    // 33 and 15 is the cell where the second column stands, so its position must have been sent
    // again too.
    EXPECT_NE(walks->made[0].find("event:local_goto_ghz_33_15"), Text::npos);
}

TEST_F(GuildWars, WhoAttackedEverybodyMayFightForHisCampAgain)
{
    const auto isOffered = [] { return world::map()->pkMode.contains(AttackMode::camp); };
    EXPECT_FALSE(isOffered());
    found();
    part<sandbox::GuildWarServer>().enter(session());
    ASSERT_TRUE(until([] { return bool(shown("guildwarleftpanel")); }, 20));
    EXPECT_TRUE(isOffered());
}

TEST_F(GuildWars, TheBeastsSlainAreToldToMembersOnly)
{
    const auto panel = open<GuildBossPanelData>("guildbosspanel");
    pass(0.5);
    // Where a member reads a number, a hero without a guild reads this sentence.
    EXPECT_EQ(panel->killNum_lbl->text(), "你还没有加入帮会");
}

TEST_F(GuildWars, ThreeColumnsKeepTheirCellsAlsoInTheNextWar)
{
    constexpr int32_t firstColumn = 2601, lastColumn = 2603;
    auto& maps = part<sandbox::MapServer>();
    found();
    for (const char* war : {"first", "next"}) {
        part<sandbox::GuildWarServer>().enter(session());
        ASSERT_TRUE(until([] { return bool(shown("guildwarleftpanel")); }, 20)) << war;
        // Gives the columns time in which they could wander off or be doubled.
        pass(10);
        std::vector<std::pair<int32_t, int32_t>> cells;
        for (const auto& [id, thing] : maps.landOf(session()).things)
            if (isWithin(thing.kind, firstColumn, lastColumn))
                cells.emplace_back(thing.x, thing.y);
        using testing::Pair;
        // Exactly three cells in this order: a column left over from the first war would make a
        // fourth and fail the second round.
        EXPECT_THAT(cells, testing::ElementsAre(Pair(15, 15), Pair(33, 15), Pair(33, 33))) << war;
        part<sandbox::DungeonServer>().goHome(session());
        ASSERT_TRUE(until([] { return world::mapId() == "village"; }, 20));
        pass(1);
    }
}

TEST_F(GuildWars, WhoComesBackFromTheGroundStaysAtItsGate)
{
    auto& maps = part<sandbox::MapServer>();
    const auto isOn = [&](const char* map) {
        // Server and client must agree on the map. The time that passes afterwards gives an
        // unwanted second journey the chance to happen.
        const auto isThere =
            until([&] { return maps.landOf(session()).map == map && world::mapId() == map; }, 20);
        pass(2);
        return isThere;
    };
    found();
    // The cell 59, 26 of the village is the gate: standing on it leads to the war ground.
    maps.place(session(), 59, 26);
    ASSERT_TRUE(isOn("ghz"));
    part<sandbox::DungeonServer>().goHome(session());
    ASSERT_TRUE(isOn("village"));
    // He is back at the gate and must not be drawn in again just by standing there.
    EXPECT_EQ(maps.landOf(session()).map, "village");
    // Leaving the gate makes it work anew. The short wait lets the step away be noticed before the
    // step back.
    maps.place(session(), 59, 29);
    pass(0.1);
    maps.place(session(), 59, 26);
    EXPECT_TRUE(isOn("ghz"));
}

TEST_F(GuildWars, WhoSetsOutFromAfarComesToItEachTime)
{
    auto& maps = part<sandbox::MapServer>();
    found();
    // Twice, because the second journey starts with the client having already been on the war
    // ground.
    for (const char* time : {"first", "next"}) {
        maps.travel(session(), "field", 15, 30);
        ASSERT_TRUE(until([] { return world::mapId() == "field"; }, 20)) << time;
        pass(2);
        GotoFightClick();
        ASSERT_TRUE(until([] { return world::mapId() == "ghz"; }, 20)) << time;
        pass(5);
        // Checked some time after arriving, so that being sent away again would show.
        EXPECT_EQ(maps.landOf(session()).map, "ghz") << time;
    }
}

TEST_F(GuildWars, WhoHasFallenIsRaisedToReadTheResult)
{
    auto& war = part<sandbox::GuildWarServer>();
    found();
    war.enter(session());
    ASSERT_TRUE(until([] { return bool(shown("guildwarleftpanel")); }, 20));
    sandbox::Thing wolf = sandbox::monsterAt(2001, 0, 0);
    // The wolf stands on no map and serves merely as the one who strikes. A million is meant to be
    // more than any health the hero has.
    part<sandbox::FightServer>().wound(part<sandbox::MapServer>().landOf(session()),
                                       sandbox::Fighter(session()), sandbox::Fighter(wolf),
                                       1'000'000);
    ASSERT_TRUE(until([] { return bool(shown("fuhuopanel")); }));
    war.onTick(200);  // the whole war
    // Being shown is not enough: the result must be open to a tap, which the panel of the fallen
    // would prevent by lying over it.
    EXPECT_TRUE(until([] { return bool(sandbox::Finger::reachable("activityrewardpanel")); }));
    EXPECT_FALSE(shown("fuhuopanel"));
}

TEST_F(GuildWars, TheBeastAndTheWarPayOnceADay)
{
    found();
    const auto held = [&](int32_t item) {
        return session().role->state<sandbox::Belongings>().count(item);
    };
    // Item and amount come from the tables, so the test follows when their numbers change.
    const auto& beastPays = JsonDB::Get_Guild_bossDB(1)->_dis_award[0];
    const int32_t warPays = TableText::pairs(JsonDB::Get_guild_war_awardDB(2)->_award)[0]._key;
    const auto hunt = [&] {
        // Taken anew in each hunt, so the result is the gain of that hunt alone.
        const int64_t before = held(beastPays._key);
        Global::SendLuaMsg("guildboss", 300, "");
        pass(8);
        const auto things = part<sandbox::MapServer>().landOf(session()).things;
        for (const auto& [id, thing] : things)
            if (thing.kind == 2600)
                server->tellKill(session(), thing);
        frames();
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
        return held(beastPays._key) - before;
    };
    const auto fight = [&] {
        const int64_t before = held(warPays);
        part<sandbox::GuildWarServer>().enter(session());
        pass(2);
        part<sandbox::GuildWarServer>().onTick(200);  // the whole war
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
        return held(warPays) - before;
    };
    for (const char* day : {"today", "tomorrow"}) {
        EXPECT_EQ(hunt(), beastPays._value) << day;
        EXPECT_EQ(hunt(), 0) << day;
        // The amount of the war's pay is left open here; what counts is that the second war of the
        // day adds nothing.
        EXPECT_GT(fight(), 0) << day;
        EXPECT_EQ(fight(), 0) << day;
        // A new day allows both payments once more, which the second round proves.
        passMidnight();
    }
}

TEST_F(GuildWars, TheBeastsRewardsAreShownOnceAndItsProgressInThreeLines)
{
    const auto panel = open<GuildBossLeftPanelData>("guildbossleftpanel");
    // Null lines leave out the progress and 0 rewards leave out the reward list. The answer is the
    // first line shown and the number of reward cells, for example "一 2".
    const auto tell = [&](const char* lines, int32_t rewards) {
        const auto news = make<FuBenDisplayInfo::RankInfos>();
        if (lines) {
            news->mRankInfo = make<FuBenDisplayInfo::InfoList>();
            news->mRankInfo->stringDesp = Text(lines);
        }
        if (rewards > 0)
            news->mRewardInfo.add(make<FuBenDisplayInfo::otherReward>());
        for (int32_t i = 0; i < rewards; ++i) {
            news->mRewardInfo[0]->itemList.add(make<CommonSpace::AwardItemNode>());
            news->mRewardInfo[0]->itemList.back()->nItemID = 4001;
        }
        panel->InitMain(news);
        return read("hurtNum_lbl") + " " + std::to_string(shownRows(panel->reward_grid).size());
    };
    EXPECT_EQ(tell("一\n二\n三\n四", 0), "一 0");
    // Two lines are fewer than the three that the panel needs, so the text before them stays.
    EXPECT_EQ(tell("五\n六", 0), "一 0");
    EXPECT_EQ(tell(nullptr, 2), "一 2");
    // The same two rewards again still make 2 cells and not 4. The next message has a single
    // reward, and even then the 2 cells shown first remain, while its three lines do replace the
    // text.
    EXPECT_EQ(tell("五\n六", 2), "一 2");
    EXPECT_EQ(tell("七\n八\n九", 1), "七 2");
}

}
