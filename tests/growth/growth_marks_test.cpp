/*
 * Checks that the red points of menu pages are lit only while there is something to do on them.
 * The tests write the state of the session's role in the sandbox server, or hand over items, then
 * let time pass so that the client can catch up, and only then ask RedPointTipsData about page
 * numbers. A question asked before the wait could still see the former state. loseAll() gives a
 * dark start, because things left in the bag can light points that a test isn't about.
 */
#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "growth/god_souls/god_soul.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "messages/GameActivity2.h"
#include "sandbox/activities/achievements/achievement_server.h"
#include "sandbox/activities/cornucopia/cornucopia_server.h"
#include "sandbox/activities/eggs/egg_server.h"
#include "sandbox/activities/offers/timed_offer_server.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "sandbox/activities/turntable/diamond_turntable_server.h"
#include "sandbox/activities/wheels/wheel_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/economy/premium/privilege_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/economy/vip_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/growth/god_souls/god_soul_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/activities/expert_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/bag_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/tasks/task_steps.h"
#include "tables/achievementDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/titleDB.h"
#include "tasks/business/business_task.h"
#include "tests/kit/playing.h"
#include "ui/red_points/red_point_tips_data.h"

using sandbox::Belongings;
using testing::ElementsAre;

namespace {

struct GrowthMarks : Playing {
    // Writes the role's belongings directly instead of asking a server part to take them, so the
    // wait at the end is what gives the client time to notice. Callers may therefore ask about red
    // points right after it.
    void loseAll() const
    {
        Belongings& own = session().role->state<Belongings>();
        // Only positions from zero up are emptied. What lies at a negative position stays, such as
        // the rod that a later test puts at -3802.
        std::erase_if(own.items, [](const auto& item) { return item.first >= 0; });
        own.money.clear();
        pass(2.5);
    }
    // Looks the button up afresh on each call, anywhere below the UI node. A missing button adds a
    // failure but doesn't stop the test, so a value must still be returned. That false alone would
    // satisfy the check for darkness, and only the added failure tells the two apart.
    static bool isButtonRed(const Text& function)
    {
        for (const auto& button : findNode("UI")->allBelow<DownCenterButtonData>())
            if (button->UID == function)
                return button->redPoint->active();
        ADD_FAILURE() << "there is no button " << function;
        return false;
    }
};

}

TEST_F(GrowthMarks, LeadToAPageWhileSomethingCanBeDoneThere)
{
    // Each row names a page, the button that leads to it, and the item with the amount that lights
    // both. A button can stand for several pages: 1140, 1027 and 1028 all light 1138. That is why
    // the bag is emptied again before each row.
    const struct {
        int32_t page;
        Text button;
        int32_t material, count;
    } cases[] = {
        {1036, "103600", 19010, 100000}, {1140, "1138", 1459, 1},    {1027, "1138", 8791, 2},
        {1028, "1138", 8792, 2},         {1175, "1087", 8461, 5},    {123401, "1234", 8171, 1},
        {123502, "1235", 8245, 1},       {123503, "1235", 8221, 10}, {1146, "1038", 8104, 3}};
    tap("Switch");
    for (const auto& [page, button, material, count] : cases) {
        SCOPED_TRACE(page);
        loseAll();
        EXPECT_FALSE(RedPointTipsData::HasRedPoint(page) || isButtonRed(button));
        // Item 19011 comes with every row's own material, so a lit point proves that the two
        // together are enough, not that the material is enough alone.
        give(19011, 10000);
        give(material, count);
        pass(2.5);
        EXPECT_TRUE(RedPointTipsData::HasRedPoint(page));
        EXPECT_TRUE(isButtonRed(button));
    }
}

TEST_F(GrowthMarks, ShowOtherPagesWhereWorkWaits)
{
    using sandbox::ArenaServer, sandbox::BagServer, sandbox::BelongingsServer;
    constexpr int32_t business = 5001, scroll = 190101, staff = 400001, feather = 7102;
    // The item is read from the step of the task, so the test follows the table if the target
    // changes there.
    const int32_t goods = sandbox::TaskStep::of(business, BusinessTask::UnderWay).target;
    ArenaServer::Record& arena = session().role->state<ArenaServer::Record>();
    // All challenges are used and the award is claimed, which leaves page 1010 dark. Its entry
    // below gives one challenge back with --arena.used. The count is not restored afterwards,
    // which does no harm as no later entry asks about 1010.
    arena.used = ArenaServer::challengesADay;
    arena.hasClaimed = true;
    // A reference into the role's state, so that the entries below and the reset in the loop
    // change what the server itself reads.
    bool& hadFreeDraw =
        session().role->state<sandbox::TreasureHuntServer::Hunts>().byType[1].hadFreeDraw;
    // Each entry holds a page and the act that gives it work. Page 134301 stands here twice, since
    // either a free draw or an item in the warehouse of the hunt is enough to light it.
    const std::pair<int32_t, std::function<void()>> works[] = {
        {123402, [&] { give(scroll, 1); }},
        {2213, [&] { give(staff, 1); }},
        {1345, [&] { give(feather, 10); }},
        {1272, [&] { give(goods, 1); }},
        {1010, [&] { --arena.used; }},
        {134301, [&] { hadFreeDraw = false; }},
        {134301,
         [&] {
             part<BelongingsServer>().put(session(),
                                          BagServer::firstPositionOf(BagServer::HuntWarehouse),
                                          Belongings::makeItem(feather));
         }},
    };
    for (const auto& [page, begin] : works) {
        SCOPED_TRACE(page);
        // Undoes the free draw of an earlier entry. Without it the second entry of 134301 would
        // find its page lit before its item is put into the warehouse.
        hadFreeDraw = true;
        loseAll();
        EXPECT_FALSE(RedPointTipsData::HasRedPoint(page));
        begin();
        pass(2.5);
        EXPECT_TRUE(RedPointTipsData::HasRedPoint(page));
    }
}

TEST_F(GrowthMarks, ShineExactlyWhileSomethingWaits)
{
    using namespace sandbox;
    const Role& role = *session().role;
    part<GuildServer>().found(hero().roleID, "【1服】白鹿书院");
    auto& deeds = role.state<GivingServer::Deeds>();
    // No prayer comes due before the greatest possible time, so of these deeds only the donations
    // change during the test: 4 while page 1133 waits, 5 when it doesn't.
    deeds.nextPrayer = std::numeric_limits<int64_t>::max();

    auto& vip = role.state<VipServer::Vip>();
    // With level 3 reached, awards {1, 2, 3} leave page 1222 dark. While it waits they are {1, 2,
    // 4}, so the award of level 3 is still open.
    role.state<Character>().vipLevel = 3;
    vip.days = {{1, -1}};
    auto& cards = role.state<CardServer::Cards>();
    auto& privileges = role.state<PrivilegeServer::Privileges>();
    auto& partner = role.state<PrivilegeServer::Partner>();
    privileges.bought = partner.bought = {1};
    auto& offers = role.state<OfferServer::Offers>();
    auto& timedOffers = role.state<TimedOfferServer::Offers>();
    timedOffers.road = TimedOfferServer::ToClaim;
    // Claims the way the client does, by a message, so the server's own bookkeeping runs. The
    // frames let it be handled before the next step.
    const auto claimSuit = [](int32_t type) {
        const auto click = make<GameActivity2::C_S_ClickButton>();
        click->nType = type;
        Global::SendLuaMsg("GameActivity", 1045, click);
        frames();
    };

    auto& storyline = role.state<StorylineServer::Progress>();
    storyline.stars = {{1001, 3}, {1002, 3}, {1003, 3}};
    auto& goals = role.state<AchievementServer::Goals>();
    // Every goal counts as claimed, so that page 1060 depends on claimedPages alone: {1, 2, 3, 4}
    // is dark, and {5, 2, 3, 4} lacks page 1.
    for (const int32_t goal : JsonDB::achievementDBDict.keys())
        goals.claimed.insert(goal);
    auto& titles = role.state<Titles>();
    // All titles are returned here. The entry of page 1061 then takes out 1001 alone while it
    // waits.
    for (const int32_t title : JsonDB::titleDBDict.keys())
        titles.returned.insert(title);
    role.state<BossTargetServer::Privilege>() = {};
    auto& experts = role.state<ExpertServer::Deeds>();
    experts = {.kills = 10, .claimed = {1, 2, 3, 11, 12}};
    // Ends with the same set whether or not the id was there before, so the rounds can repeat it.
    // Callers pass !waits, because a claim that is missing is what waits.
    const auto put = [](std::set<int32_t>& ids, int32_t id, bool isIn) {
        ids.insert(id);
        if (!isIn)
            ids.erase(id);
    };
    // Lives outside the entry because one round puts the packet and the next one draws it. The
    // first round draws number 0, before any packet was put.
    int32_t packet = 0;

    auto& fights = role.state<BossCopyServer::Fights>().count;
    auto& entries = role.state<MaterialsServer::Entries>();
    auto& climbs = role.state<FloorServer::Climbs>();
    constexpr int32_t calledBoss = 5001, lastFloor = 999;
    constexpr int32_t petFruit = 11213, soul = 8851, rod = 320011, rodPlace = -3802,
                      xianStone = 7601;
    using Dungeons = LogicLibrary::ExperiencePanelLogic;

    // Each entry brings its page into the wanted state, waiting or not. The flag often serves as a
    // number, 0 or 1: 9 + waits is 10 slain monsters while page 1339 waits and 9 otherwise.
    const std::pair<int32_t, std::function<void(bool)>> pages[] = {
        {1107, [&](bool waits) { fights[calledBoss] = waits ? 3 : 4; }},
        {1179,
         [&](bool waits) {
             // Only the first of the 31 bosses differs: 2 - (waits && boss == 7001) gives it 1
             // while the page waits, and the others keep 2. One boss with a fight left must light
             // the page.
             for (int32_t boss = 7001; boss <= 7031; ++boss)
                 fights[boss] = 2 - (waits && boss == 7001);
         }},
        {1002,
         [&](bool waits) {
             for (const int32_t dungeon : JsonDB::jinjie_fb_configDBDict.keys())
                 entries[dungeon] = 9;
             // Must follow the loop, which could otherwise write 9 over this entry again.
             entries[1] = waits ? 1 : 2;
         }},
        {1170, [&](bool waits) { climbs[Dungeons::tower] = {lastFloor, lastFloor - waits, 1}; }},
        {1171, [&](bool waits) { climbs[Dungeons::palace] = {lastFloor, lastFloor - waits, 1}; }},
        {10093,
         [&](bool waits) {
             if (waits)
                 return part<TillServer>().credit(session(), 72);
             claimSuit(1);
             claimSuit(2);
             // The place of this entry in the list matters too. In the last round this call also
             // removes the items that the waiting round gave, such as item 1021, so entries that
             // hand out items have to stand after it.
             loseAll();  // the suit's clothes would light the red point of the fashion
         }},
        {1220, [&](bool waits) { vip.claimedToday = {1 + waits}; }},
        {1222, [&](bool waits) { vip.awarded = {1, 2, 3 + waits}; }},
        {1008604, [&](bool waits) { cards.privileges[1] = {-1, true, !waits}; }},
        {1008605, [&](bool waits) { cards.privileges[2] = {-1, !waits, true}; }},
        {1128, [&](bool waits) { cards.months[1011] = {9, true, !waits}; }},
        {133704, [&](bool waits) { privileges.claimed = {1 + waits}; }},
        {133705, [&](bool waits) { partner.claimed = {1 + waits}; }},
        {10000, [&](bool waits) { offers.paidToday = waits; }},
        {10001, [&](bool waits) { offers.bundle = waits ? 1 : 2; }},
        {1338, [&](bool waits) { offers.levelUp = waits ? 1 : 2; }},
        {1339, [&](bool waits) { timedOffers.monstersSlain = 9 + waits; }},
        {10020, [&](bool waits) { role.state<EggServer::Basket>().smashes = waits; }},
        {10012, [&](bool waits) { role.state<CornucopiaServer::Bowl>().recharged = 59 + waits; }},
        {10087, [&](bool waits) { role.state<WheelServer::Draws>().inHall = waits; }},
        {1008611, [&](bool waits) { role.state<DiamondTurntableServer::Play>().draws = waits; }},
        {1004,
         [&](bool waits) {
             auto& dream = role.state<DreamServer::Dream>();
             dream.today = dream.ever;
             // The page is dark with "10" and "20", and lit when "30" stands in the place of "20".
             dream.boxes = {"10", waits ? "30" : "20"};
         }},
        {1300, [&](bool waits) { storyline.claimedChests = {{1, 1 + waits}}; }},
        {1060, [&](bool waits) { goals.claimedPages = {waits ? 5 : 1, 2, 3, 4}; }},
        {1061, [&](bool waits) { put(titles.returned, 1001, !waits); }},
        {1336, [&](bool waits) { give(8301, 1 + waits); }},
        {123601, [&](bool waits) { give(waits ? 1021 : 5001, 1); }},
        {122401, [&](bool waits) { role.state<Wardrobe>().tiers = {{101, waits ? 1 : 2}}; }},
        {1088, [&](bool waits) { give(petFruit, waits); }},
        {1249,
         [&](bool waits) {
             // The rod is worn in every round, so only the stones decide: 3 * waits gives three or
             // none.
             part<BelongingsServer>().put(session(), rodPlace, Belongings::makeItem(rod));
             give(xianStone, 3 * waits);
         }},
        {1176, [&](bool waits) { role.state<Cultivation>().missed = {{102, waits}}; }},
        {1139,
         [&](bool waits) {
             // Replaces the whole map, so the one soul moves between bag and wearer and is never
             // in both.
             role.state<GodSouls>().all = {{{waits ? godSouls::Bag : godSouls::Worn, 1}, {soul}}};
         }},
        {1133,
         [&](bool waits) {
             // Given in each round, because loseAll() earlier in the list clears the money in the
             // rounds without waiting.
             give(ItemType::gold, 50000);
             deeds.donations = {{1, waits ? 4 : 5}};
         }},
        {10069, [&](bool waits) { put(experts.claimed, 12, !waits); }},
        {10071, [&](bool waits) { put(experts.claimed, 3, !waits); }},
        {1231,
         [&](bool waits) {
             LuckyPacketServer& packets = part<LuckyPacketServer>();
             if (waits)
                 packet = packets.put(LuckyPacketServer::OfGuild, 100, 2, "", &role);
             else
                 packets.draw(packet, role);
         }},
    };
    // The first round shows that all is dark at the start, the second that each page lights up,
    // and the third that it goes out again. All entries are set before one common wait, so a page
    // that is lit by another page's state fails a dark round.
    for (const bool waits : {false, true, false}) {
        for (const auto& [page, setWaiting] : pages)
            setWaiting(waits);
        pass(1.5);
        for (const auto& [page, setWaiting] : pages)
            EXPECT_EQ(RedPointTipsData::HasRedPoint(page), waits) << page;
        // These numbers have no entry of their own above. They must be lit in the waiting round
        // and dark when nothing at all waits.
        for (const int32_t group : {1131, 1229, 1337, 1058, 1078})
            EXPECT_EQ(RedPointTipsData::HasRedPoint(group), waits) << group;
    }
}

TEST_F(GrowthMarks, OfTheRealmWaitForItsLevel)
{
    session().role->state<sandbox::Cultivation>().found = 100000;
    // The same find lies ready at both levels, so only the step from 49 to 50 can light the page.
    for (const int32_t level : {49, 50}) {
        session().role->level = level;
        pass(1.5);
        EXPECT_EQ(RedPointTipsData::HasRedPoint(1176), level == 50);
    }
}

TEST_F(GrowthMarks, OfPetsEquipmentAreForPiecesThatMakeOneStronger)
{
    constexpr int32_t claws = 150003, betterClaws = 150005, hole = 9001;
    const auto isMarked = [] {
        pass(1.5);
        return RedPointTipsData::HasRedPoint(1089);
    };
    // One pet that wears nothing, so that the first claws are an improvement.
    session().role->state<sandbox::Kennel>().pets = {{1, {}}};
    loseAll();
    EXPECT_FALSE(isMarked());
    give(claws, 1);
    EXPECT_TRUE(isMarked());
    // Moves the claws from the first place of the pets' bag into the hole, which leaves the bag
    // without them. The next pair is then compared with a worn one of the same kind.
    part<sandbox::BelongingsServer>().swap(session(), Belongings::petBag, hole);
    give(claws, 1);
    EXPECT_FALSE(isMarked()) << "it wears the same";
    give(betterClaws, 1);
    EXPECT_TRUE(isMarked());
}

TEST_F(GrowthMarks, OfDragonGodsNameTheTab)
{
    using sandbox::DragonGods;
    constexpr int32_t stars = 134401, balls = 134402, awakening = 134403, horn = 8781;
    // Four stars at 1 and awake. With all three gods like this, nothing is left to awaken at
    // first, and two horns light the stars alone.
    const DragonGods::Growth awake{.stars = {{1, 1}, {2, 1}, {3, 1}, {4, 1}}, .isAwake = true};
    auto& gods = session().role->state<DragonGods>().byGod;
    gods = {{1, awake}, {2, awake}, {3, awake}};
    // Collects the lit points in the fixed order of the loop, so ElementsAre can compare them.
    // 1344 stands last, and each lit tab is expected together with it.
    const auto red = [] {
        pass(1.5);
        std::vector<int32_t> points;
        for (const int32_t point : {stars, balls, awakening, 1344})
            if (RedPointTipsData::HasRedPoint(point))
                points.push_back(point);
        return points;
    };
    loseAll();
    EXPECT_THAT(red(), ElementsAre());
    give(horn, 2);
    EXPECT_THAT(red(), ElementsAre(stars, 1344));
    // The two horns are still in the bag. With these stars at 5 and the first god set back to
    // nothing, the horns no longer light the stars but the awakening.
    gods[2].stars[1] = gods[3].stars[1] = 5;
    gods[1] = {};
    EXPECT_THAT(red(), ElementsAre(awakening, 1344)) << "a dark part can be lit";
    // Takes the horns away, so that the item put next lights the balls alone although the first
    // god is still dark.
    loseAll();
    part<sandbox::BelongingsServer>().put(session(), 24000, Belongings::makeItem(250101));
    EXPECT_THAT(red(), ElementsAre(balls, 1344));
}
