/*
 * Checks the hot spring in two ways: how its panels treat hand-made server messages, and what the
 * local server does with a player who bathes. The HotSpring tests silence the server, push a state
 * into a panel, let time pass or tap a button, then look at label texts and at the requests that
 * went out. Reading requests also takes them off the record, so a later count covers what was sent
 * since the last look. The Pool tests leave the server answering, enter the sauna map first and
 * compare the server's state with the client's.
 */
#include "marriage/hot_spring/hot_spring_boat_panel.h"
#include "marriage/hot_spring/hot_spring_left_panel.h"
#include "marriage/hot_spring/hot_spring_panel_logic.h"
#include "marriage/hot_spring/hot_spring_select_player.h"
#include "messages/CommonSpace.h"
#include "messages/Sauna.h"
#include "net/own_clothes.h"
#include "protocol/records/map.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/fighter.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/growth/pets/pet_companion_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tables/fashionsystemDB.h"
#include "tables/sauna_boatDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using sandbox::DungeonServer;
using sandbox::Looks;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct HotSpring : Playing {
    using State = Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>;
    struct Boat {
        int32_t id, seconds;
        bool isWorn;
    };

    // Sets up a small shop of three boats: boat 2, for example, points to fashion 902, costs 200
    // diamonds and has avatar 61012. The boat table is emptied first so that tests can rely on
    // exactly these rows. The bare requests() at the end drops whatever was sent during the setup.
    HotSpring()
    {
        silenceServer();
        // Given without a text, a tip is read back as its own name in angle brackets, which is
        // what the boss label is compared with below.
        tips({"H_S_L_P_D_11466", "H_S_L_P_D_11467", "H_S_L_P_D_11468", "H_S_L_P_D_11469",
              "Buy_tip"});
        tip("F_I_P_D_11364", "left ");
        empty(JsonDB::sauna_boatDBDict);
        for (const int32_t id : {1, 2, 3}) {
            sauna_boatDB& boat = row(JsonDB::sauna_boatDBDict, id);
            boat._id = id;
            boat._fashion_id = 900 + id;
            boat._price = {ItemType::diamonds, 100 * id};
            row(JsonDB::fashionsystemDBDict, 900 + id)._avata = 61010 + id;
        }
        requests();
    }
    // In a boat, -1 seconds means a time that doesn't run down, and 0 a time that is over. Keep
    // the returned reference to watch the ageing: the side panel counts down in this very object,
    // not in a copy.
    static State state(const std::vector<Boat>& boats, int32_t untilBoss = 0)
    {
        const auto state = make<Sauna::Msg_S2C_Sauna_Update_Main_Info>();
        state->bossRefreshTime = untilBoss;
        for (const Boat& boat : boats) {
            const auto told = make<Sauna::BoatInfo>();
            told->id = boat.id;
            told->remainTime = boat.seconds;
            told->dress = boat.isWorn;
            state->boatList.add(told);
        }
        return state;
    }
    static Ref<HotSpringLeftPanelData> showSide(const State& state)
    {
        const auto panel = open<HotSpringLeftPanelData>("hotspringleftpanel");
        panel->Init(state);
        return panel;
    }
    static void showBoats(const State& state)
    {
        UIManager::Open("hotspringboatpanel", state);
        frames();
    }

    // The constructor above can already use this, because bodies of member functions are compiled
    // with the whole class known.
    struct ItemType {
        static constexpr int32_t diamonds = 19008;
    };
};

// After 3.1 seconds behind an inactive node, 5 has become 2 and 9 has become 6, while -1 stays as
// it is. After 7.1 seconds the worn boat 2 has run out, which sends a single request 101 and
// empties the label, although boat 3 still has 2 seconds left.
TEST_F(HotSpring, LetsAllBoatsAgeAlsoBehindAnotherTab)
{
    const State boats = state({{1, -1, false}, {2, 5, true}, {3, 9, false}});
    const auto panel = showSide(boats);
    EXPECT_EQ(panel->boatTime_lbl->text(), "left 00:05");
    panel->node()->setActive(false);
    pass(3.1);
    EXPECT_THAT(requests("sauna", 101), IsEmpty());
    EXPECT_EQ(boats->boatList[0]->remainTime, -1);
    EXPECT_EQ(boats->boatList[1]->remainTime, 2);
    EXPECT_EQ(boats->boatList[2]->remainTime, 6);
    pass(4);
    EXPECT_EQ(requests("sauna", 101).size(), 1);
    EXPECT_EQ(panel->boatTime_lbl->text(), "");
    EXPECT_EQ(boats->boatList[2]->remainTime, 2);
}

TEST_F(HotSpring, AsksOnceWhenTheBossIsDue)
{
    const auto panel = showSide(state({}, 0));
    EXPECT_EQ(panel->bossTime_lbl->text(), "<H_S_L_P_D_11467>");
    // The second message has to replace the first countdown: two whole seconds after a 3 the label
    // reads 00:01, not a time near 38.
    for (const int32_t seconds : {40, 3}) {
        const auto time = make<Sauna::Msg_S2C_Send_BossRefreshTime>();
        time->bossRefreshTime = seconds;
        panel->InitBossTime(time);
    }
    pass(2.1);
    EXPECT_EQ(panel->bossTime_lbl->text(), "00:01");
    // Long enough for the replaced 40 seconds to end as well, so a countdown left running would
    // show up as a second request 108.
    pass(50);
    EXPECT_EQ(panel->bossTime_lbl->text(), "<H_S_L_P_D_11467>");
    EXPECT_EQ(requests("sauna", 108).size(), 1);
}

TEST_F(HotSpring, OffersOnlyWhatCanBeChosen)
{
    // Changing needs a second boat with time left, so boat 2 with 0 seconds doesn't count. Buying
    // is possible until all three boats of the table are held.
    const struct {
        std::vector<Boat> boats;
        bool canChange, canBuy;
    } cases[] = {{{{1, -1, true}}, false, true},
                 {{{1, -1, true}, {2, 0, false}}, false, true},
                 {{{1, -1, true}, {2, 60, false}}, true, true},
                 {{{1, -1, true}, {2, 60, false}, {3, 60, false}}, true, false}};
    const auto panel = showSide(state({}));
    for (const auto& [boats, canChange, canBuy] : cases) {
        panel->Init(state(boats));
        panel->HuanhuaClick();
        frames();
        EXPECT_EQ(UIManager::IsPanelDisplay("hotspringboatpanel"), canChange) << boats.size();
        // Without closing it here, the check after BuyClick would see the panel that HuanhuaClick
        // has opened.
        UIManager::Close("hotspringboatpanel");
        panel->BuyClick();
        frames();
        EXPECT_EQ(UIManager::IsPanelDisplay("hotspringboatpanel"), canBuy) << boats.size();
        UIManager::Close("hotspringboatpanel");
    }
}

TEST_F(HotSpring, SellsAndChangesTheBoatThatIsTapped)
{
    // Boat 2 is listed twice on purpose. The first entry decides: while its 3 seconds last a tap
    // changes to the boat, and once they are over a tap buys it, whatever the 99 seconds of the
    // second entry say.
    const State boats = state({{1, -1, true}, {2, 3, false}, {2, 99, true}});
    showBoats(boats);
    EXPECT_EQ(read("1/buy_lbl"), "(not shown)");
    tap("2/buy_btn");
    EXPECT_EQ(sent<Sauna::Msg_C2S_Change_Fashion>("sauna", 107)->id, 2);
    EXPECT_FALSE(UIManager::IsPanelDisplay("hotspringboatpanel"));

    showBoats(boats);
    // Boat 1 is worn and its time doesn't run out, so there is nothing to buy or to change.
    tap("1/buy_btn");
    EXPECT_THAT(sent(), IsEmpty());
    pass(3.5);  // the second boat's time is over
    tap("2/buy_btn");
    EXPECT_EQ(sent<Sauna::Msg_C2S_Sauna_Buy_Boat>("sauna", 102)->nBoatID, 2);

    // The purchase sent above is remembered beyond this new call of showBoats: three seconds
    // later, with no answer from the server, a tap still doesn't buy the boat again.
    showBoats(boats);
    pass(3);
    tap("2/buy_btn");
    EXPECT_THAT(requests("sauna", 102), IsEmpty()) << "it is on its way";
}

TEST_F(HotSpring, SellsNoBoatWithoutAShape)
{
    // Fashion 902 belongs to boat 2, which is row 1 of the grid. The panel has to report the gap
    // with one error and keep the row, whose button then sends nothing.
    JsonDB::fashionsystemDBDict.remove(902);
    showBoats(state({}));
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("902")));
    shownRows<HotSpringBoatItemData>(shown<HotSpringBoatPanelData>()->boatItemGrid_grid)[1]
        ->BuyClick();
    frames();
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(HotSpring, TakesSilenceForConsent)
{
    const auto invitation = make<Sauna::Msg_S2C_Sauna_Be_Notify_Love>();
    invitation->strSrcRoleID = "4711";
    invitation->strSrcRoleName = "She";
    replyToWindow(2006, 3, invitation);
    // Nobody answers the window. Nothing may go out after 9 seconds, and by 11 the consent has
    // been sent with the ID of the one who invited.
    pass(9);
    EXPECT_THAT(requests("sauna", 104), IsEmpty());
    pass(2);
    EXPECT_EQ(sent<Sauna::Msg_C2S_Sauna_Agree_Love>("sauna", 104)->strInviteRoleID, "4711");
}

TEST_F(HotSpring, InvitesAPlayerAgainAfterNineSeconds)
{
    const auto player = make<CommonSpace::PlayerFacadeInfo>();
    player->strRoleID = "12";
    player->strRoleName = "She";
    const auto players = make<Sauna::Msg_S2C_Sauna_Send_Can_Love_List>();
    players->facadeList.add(player);
    const auto panel = open<HotSpringSelectPlayerPanelData>("hotspringselectplayerpanel");
    replyToWindow(2006, 4, players);
    // The same list comes twice, and one row must be left: a new list replaces the old one instead
    // of being added to it.
    replyToWindow(2006, 4, players);
    const auto rows = shownRows<HotSpringSelectPlayerItemData>(panel->itemParent_grid);
    ASSERT_EQ(rows.size(), 1);
    rows[0]->ClickBtn();
    pass(8.5);
    rows[0]->ClickBtn();
    EXPECT_EQ(sent<Sauna::Msg_C2S_Sauna_Notify_Love>("sauna", 103)->strTargetRoleID, "12");
    // The clicks come at 0, 8.5 and 9.2 seconds. Reading the sent invitation above has cleared the
    // record, so the one request counted below is that of the last click.
    pass(0.7);
    rows[0]->ClickBtn();
    frames();
    EXPECT_EQ(requests("sauna", 103).size(), 1);

    const auto paired = state({});
    // News that he has a partner now closes the panel in which he was choosing one.
    paired->nLoveSign = 1;
    replyToWindow(2006, 1, paired);
    EXPECT_FALSE(UIManager::IsPanelDisplay("hotspringselectplayerpanel"));
}

TEST_F(HotSpring, TellsScriptsWhichBoatsSomebodyHas)
{
    const LogicLibrary::HotSpringPanelLogic logic;
    // Boat n is bit n-1: 0b101 holds boats 1 and 3 but not 2. Number 0 is no boat, so it is
    // refused even when every bit is set, as in -1. 0b110 lacks boat 1 and so isn't the full set.
    EXPECT_TRUE(logic.CheckHasBoat(0b101, 3));
    EXPECT_FALSE(logic.CheckHasBoat(0b101, 2));
    EXPECT_FALSE(logic.CheckHasBoat(-1, 0));
    EXPECT_TRUE(logic.CheckHasAllBoat(0b111));
    EXPECT_FALSE(logic.CheckHasAllBoat(0b110));
}

// Enters the sauna through the local server. It waits for the map and also for the boss label,
// because the tests read the panel right away.
struct Pool : Playing {
    Pool()
    {
        Global::SendLuaMsg("sauna", 100);
        until([] { return world::mapId() == "sauna" && sandbox::Finger::shown("bossTime_lbl"); });
    }
};

TEST_F(Pool, LendsClothesForTheBath)
{
    const Looks& looks = session().role->state<Looks>();
    // A reference, so the later checks see the look change on the way home; `own` is a copy made
    // while he bathes, to compare with afterwards. The lent clothes change what is shown on the
    // map and leave his own ones untouched.
    const int32_t own = looks.own.at(Looks::Cloth);
    EXPECT_EQ(looks.shown(Looks::Cloth), 61011);
    EXPECT_EQ(sandbox::PeopleServer::facadeOf(*session().role)->nCloth, own) << "in pages";
    EXPECT_EQ(ownClothes::of(hero()), own) << "in his own ones";
    EXPECT_NE(world::map()->mNotmount, 0);
    part<DungeonServer>().goHome(session());
    ASSERT_TRUE(until([] { return world::mapId() == "village"; }));
    EXPECT_EQ(looks.shown(Looks::Cloth), own);
    EXPECT_EQ(ownClothes::of(hero()), own);
    EXPECT_EQ(world::map()->mNotmount, 0);
}

TEST_F(Pool, HasNoPetsOnItsWater)
{
    const auto hasPet = [this] {
        return part<sandbox::PetCompanionServer>().petOf(session()) != nullptr;
    };
    EXPECT_FALSE(hasPet());
    part<sandbox::MapServer>().place(session(), 22, 32);
    EXPECT_TRUE(until(hasPet)) << "on the bank";
    // Row 32 is the bank and row 26 is water. A pet's coming is waited for with until(), but its
    // absence can't be waited for that way, so a second passes before the check.
    part<sandbox::MapServer>().place(session(), 22, 26);
    pass(1);
    EXPECT_FALSE(hasPet());
    part<DungeonServer>().goHome(session());
    EXPECT_TRUE(until(hasPet));
}

TEST_F(Pool, AwaitsItsBeastAgainOnceThatIsSlain)
{
    EXPECT_EQ(read("bossTime_lbl"), "已出现");
    sandbox::Land& land = part<sandbox::MapServer>().landOf(session());
    for (auto& [id, thing] : land.things)
        if (thing.kind == 2701) {
            // One blow with the beast's whole health kills it at once. The label must then stop
            // saying that it has appeared, and say so again within the 200 given to until().
            part<sandbox::FightServer>().wound(land, sandbox::Fighter(thing),
                                               sandbox::Fighter(session()), thing.health);
            break;
        }
    pass(1);
    EXPECT_NE(read("bossTime_lbl"), "已出现");
    EXPECT_TRUE(until([] { return sandbox::Finger::read("bossTime_lbl") == "已出现"; }, 200));
}

}
