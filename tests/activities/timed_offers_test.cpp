/*
 * Tests activity panels and the sandbox servers behind them. The panel tests mostly silence the
 * server, open one panel, feed it hand-made replies and then read its labels or the requests its
 * buttons send. The tests of payment by the road and the cave leave the server running and read
 * the role's state instead. Asking for requests also takes them off the record, so a later count
 * covers just what was sent since the last look.
 */
#include "activities/cave/fracture_cave.h"
#include "activities/offers/crack_tool.h"
#include "activities/offers/under_one_fashion.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "messages/CrackTool.h"
#include "messages/GameActivity2.h"
#include "messages/Misc.h"
#include "pvp/match/event_rules.h"
#include "sandbox/activities/cave/cave_server.h"
#include "sandbox/activities/offers/timed_offer_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/inhabitants.h"
#include "tables/CrackToolDB.h"
#include "tables/flyUpRoad_TaskDespDB.h"
#include "tables/flyUpRoad_confDB.h"
#include "tables/lieximoku_configDB.h"
#include "tables/titleDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TimedOffers : Playing {
    // Silencing comes before opening, so the panel knows nothing but what a test tells it. The
    // last call drops the requests made by opening, which would otherwise be counted with those a
    // test provokes.
    void openAlone(const Text& panel)
    {
        silenceServer();
        openPanel(panel);
        frames();
        requests();
    }
    void tellRoad(int32_t state, const List<int32_t>& progress = {}) const
    {
        const auto told = make<Misc::s_c_flyUpRoad_data>();
        told->state = state;
        told->finishList.addAll(progress);
        replyToWindow(2009, 22, told);
    }
    void tellTimes(int32_t times) const
    {
        const auto told = make<CrackTool::S_C_OpenPanel>();
        told->nNum = times;
        replyToWindow(2037, 1, told);
    }
    // Each pair is a piece and the function its button leads to, with 0 for none. The title is
    // fixed at 1020, the row that the title test changes.
    void tellFashion(int32_t seconds, std::initializer_list<std::pair<int32_t, int32_t>> pieces)
    {
        const auto told = make<GameActivity2::S_C_UnderOnePanel>();
        told->nTitleId = 1020;
        told->nRemainTime = seconds;
        for (const auto& [piece, function] : pieces) {
            told->list.add(make<GameActivity2::UnderOneFashion>());
            told->list.back()->nFashionId = piece;
            told->list.back()->nFuncId = function;
            told->list.back()->sDesc = "way";
        }
        replyToWindow(61, 157, told);
    }
};

}

TEST_F(TimedOffers, TheRoadTellsEachTaskWithItsOwnProgress)
{
    empty(JsonDB::flyUpRoad_confDBDict, JsonDB::flyUpRoad_TaskDespDBDict);
    // The rows go in out of order and task 2 gets no description, so the text must sort the tasks
    // and pass over the one without words.
    for (const int32_t task : {3, 1, 2}) {
        row(JsonDB::flyUpRoad_confDBDict, task)._param = 10 * task;
        row(JsonDB::flyUpRoad_confDBDict, task)._param_2 = task;
        if (task != 2)
            row(JsonDB::flyUpRoad_TaskDespDBDict, task)._desp = "{0} of {1} {2}";
    }
    openAlone("flyuproadpanel");
    tellRoad(0, {5, 7});
    // Progress is matched by position. Task 1 puts its progress 5 before its _param 10 and leaves
    // {2} unfilled. Task 2 drops out together with its 7. Task 3 starts with its _param 30, then
    // shows 0 because the list has no third entry, then its _param_2, 3.
    EXPECT_EQ(read("taskDesp_lbl"), "5 of 10 {2}\n30 of 0 3");
}

TEST_F(TimedOffers, TheRoadIsClaimedOnceAndThenCloses)
{
    openAlone("flyuproadpanel");
    tap("gotoBoss_btn");
    EXPECT_THAT(requests("misc", 117), IsEmpty()) << "nothing is known yet";
    tellRoad(1);
    tap("gotoBoss_btn");
    // A second tap before the server answers must send nothing. The next telling of state 1 makes
    // the button work again, and state 2 closes the panel.
    tap("gotoBoss_btn");
    EXPECT_EQ(requests("misc", 117).size(), 1);
    tellRoad(1);
    tap("gotoBoss_btn");
    EXPECT_EQ(requests("misc", 117).size(), 1) << "there is still something to claim";
    tellRoad(2);
    EXPECT_FALSE(shown("flyuproadpanel"));
}

TEST_F(TimedOffers, TheRoadPaysAfterItsTenthMonster)
{
    using sandbox::TimedOfferServer;
    auto& offers = session().role->state<TimedOfferServer::Offers>();
    offers.road = TimedOfferServer::ToClaim;
    // The first kill makes nine, so the claim sent after it changes nothing. The second makes ten,
    // and the same claim moves the road to Over.
    offers.monstersSlain = 8;
    for (const int32_t state : {TimedOfferServer::ToClaim, TimedOfferServer::Over}) {
        server->tellKill(session(), sandbox::monsterAt(2001, 0, 0));
        client->LuaMsg("misc", 117, "");
        frames();
        EXPECT_EQ(offers.road, state) << offers.monstersSlain;
    }
}

TEST_F(TimedOffers, TheToolSendsTheRowThatWasTappedAndWaits)
{
    empty(JsonDB::CrackToolDBDict);
    // The panel lists rows by id, so 7, 2, 5 appear as 2, 5, 7 and rows[1] stands for 5. The
    // differing order tells a sent id from a row index.
    for (const int32_t id : {7, 2, 5})
        row(JsonDB::CrackToolDBDict, id)._id = id;
    openAlone("cracktoolpanel");
    tellTimes(1);
    const auto rows = shownRows<CrackToolItemData>(shown<CrackToolPanelData>()->item_grid);
    ASSERT_EQ(rows.size(), 3);
    rows[1]->AddClick();
    // This tap and the one on the button come before any answer to the first claim. The request
    // read below must still carry 5, and no request 200 may go out until the count is told as 0.
    rows[2]->AddClick();
    tap("addTimes_btn");
    frames();
    EXPECT_EQ(sent<CrackTool::C_S_ReceiveReward>("CrackTool", 300)->nId, 5);
    EXPECT_THAT(requests("CrackTool", 200), IsEmpty());
    tellTimes(0);
    EXPECT_EQ(read("times_lbl"), "0");
    tap("addTimes_btn");
    EXPECT_EQ(requests("CrackTool", 200).size(), 1);
}

TEST_F(TimedOffers, TheFashionEventAsksAgainASecondAfterItsEnd)
{
    openAlone("underonefashionpanel");
    tellFashion(2, {});
    // The countdown of 2 seconds has ended here, but the panel waits one second more and asks at
    // 3. The next pass reaches 3.5.
    pass(2.5);
    EXPECT_THAT(requests("GameActivity", 1048), IsEmpty());
    pass(1);
    EXPECT_EQ(requests("GameActivity", 1048).size(), 1);
    // A telling with no time left starts no countdown, so the panel doesn't keep asking the server
    // in a loop.
    tellFashion(0, {});
    pass(3);
    EXPECT_THAT(requests("GameActivity", 1048), IsEmpty());
}

TEST_F(TimedOffers, APieceThatNobodyKnowsShowsNothingOfTheLastOne)
{
    openAlone("underonefashionpanel");
    tellFashion(9, {{1002, 0}, {3003, 1060}});
    EXPECT_EQ(read("underonefashionitem/name_lbl"), "桃夭之刃");
    const auto buttons = sandbox::Finger::allShown("underonefashionitem/gotoUI_btn");
    EXPECT_TRUE(buttons[0]->component<Sprite>()->grey()) << "it leads nowhere";
    EXPECT_FALSE(buttons[1]->component<Sprite>()->grey());
    // Looking up piece 99999 reports an error against this table, which the test expects.
    allowError("fashionsystemDB");
    tellFashion(9, {{99999, 0}});
    const auto rows =
        shownRows<UnderOneFashionData>(shown<UnderOneFashionPanelData>()->fashionItem_grid);
    ASSERT_EQ(rows.size(), 1);
    EXPECT_EQ(read(rows[0]->name_lbl->node()), "");
}

TEST_F(TimedOffers, ATitleIsNamedOnlyWhereItsPictureDoesNotHoldTheName)
{
    openAlone("underonefashionpanel");
    tellFashion(9, {});
    EXPECT_EQ(read("title_lbl"), "天下第一装");
    // The same title is told again after its table row changes, so the name set by the first
    // telling has to be cleared.
    row(JsonDB::titleDBDict, 1020)._showNameIs = 0;
    tellFashion(9, {});
    EXPECT_EQ(read("title_lbl"), "");
    EXPECT_EQ(shown<UnderOneFashionPanelData>()->title_tex->width(), 150) << "its own size";
}

TEST_F(TimedOffers, TheCavePaysWhoWasThereOnceADay)
{
    constexpr int32_t honour = 19007;
    // Goes through one whole visit and returns the honour gained by it. Going home at the end lets
    // the next visit start from outside the cave.
    const auto visit = [&] {
        const int64_t before = session().role->state<sandbox::Belongings>().count(honour);
        Global::SendLuaMsg("lxmk", 100, "");
        pass(2);
        part<sandbox::CaveServer>().onTick(200);  // the whole event
        part<sandbox::DungeonServer>().goHome(session());
        pass(2);
        return session().role->state<sandbox::Belongings>().count(honour) - before;
    };
    for (const char* const day : {"today", "tomorrow"}) {
        EXPECT_EQ(visit(), 100) << day;
        // The second visit of a day pays nothing, and after midnight the first one pays again.
        EXPECT_EQ(visit(), 0) << day;
        passMidnight();
    }
}

TEST_F(TimedOffers, TheCaveAdmitsFromItsLevelOn)
{
    JsonDB::Get_lieximoku_configDB(1)->_need_level = hero().mLevel + 1;
    openAlone("fracturecave");
    tap("enter_btn");
    EXPECT_THAT(requests("lxmk", 100), IsEmpty());
    // The panel stays open while the hero rises, so the button must check the level at the tap and
    // not when the panel opened.
    reachLevel(hero().mLevel + 1);
    tap("enter_btn");
    EXPECT_EQ(requests("lxmk", 100).size(), 1);
}

TEST_F(TimedOffers, RanksAreNamedByTheirBand)
{
    // A band of one rank is a bare number. An upper end of 9999 means that the band is open, while
    // 9998 is still written out as a limit.
    for (const auto& [min, max, words] : {std::tuple(1, 1, "1"),
                                          {4, 10, "第4至10名"},
                                          {11, 9998, "第11至9998名"},
                                          {11, 9999, "第11名及以后"}})
        EXPECT_EQ(rankBand(min, max), words);
}
