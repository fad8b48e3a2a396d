/*
 * Tests two activities that share little but the playing kit. The treasure hunt tests follow the
 * choice of buying missing tickets, from the question on the page through to the nAutoBuy flag in
 * the draw request. The treasure map tests follow a dig, where opening the panel asks for prizes,
 * a light runs over them, and the button then asks for the next place. Panels that need chosen
 * prizes get them from hand-made replies with the server silenced, while the rules on spending
 * maps and on free draws run on the sandbox server.
 */
#include "activities/treasure_hunt/treasure_hunt_system_logic.h"
#include "activities/treasure_map/treasure_map_panel_data.h"
#include "core/global.h"
#include "messages/DigSystem.h"
#include "messages/EquipTreasureHunt.h"
#include "net/window_reply.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using LogicLibrary::TreasureHuntSystemLogic;

namespace {

struct TreasureHunts : Playing {
    static constexpr int32_t ticket = 7501;

    // The wait lets the page finish opening, and the requests it made meanwhile are dropped so
    // that later checks see just the draws.
    void visit(int32_t hunt)
    {
        SystemOpenUtil::OpenPanel(hunt);
        pass(0.6);
        requests();
    }
    // Sets the exact number of tickets. Those the role already holds are taken away first, since
    // adding alone would leave the total unknown.
    void holdTickets(int32_t count)
    {
        auto& belongings = part<sandbox::BelongingsServer>();
        const auto held = session().role->state<sandbox::Belongings>().count(ticket);
        belongings.subtract(session(), ticket, held);
        belongings.add(session(), ticket, count);
        frames();
    }
    auto asked() { return sent<EquipTreasureHunt::C_S_TreasureHunt>("EquipTreasureHunt", 200); }
};

TEST_F(TreasureHunts, WhatIsMissingIsBoughtOnlyByWhoAgrees)
{
    visit(134301);
    // Four tickets are too few for the draw of ten. The single draw comes first and is free, so it
    // neither buys nor asks.
    holdTickets(4);
    tap("one/hunt_btn");
    frames();
    EXPECT_EQ(asked()->nAutoBuy, 0) << "the free draw";
    UIManager::Close("treasurehuntgetitempanel");
    frames();

    tap("ten/hunt_btn");
    frames();
    // The box is ticked but the question is refused. The tick must not be remembered, so the next
    // tap has to ask again before it buys.
    tap("gouObj_go/box");
    tap("取消");
    frames();
    EXPECT_TRUE(requests("EquipTreasureHunt", 200).empty());
    tap("ten/hunt_btn");
    frames();
    tap("确定");
    frames();
    EXPECT_EQ(asked()->nAutoBuy, 1) << "a tick alone agrees to nothing";
    EXPECT_TRUE(shown("treasurehuntgetitempanel"));
}

TEST_F(TreasureHunts, AnotherDrawAsksBeforeItBuysUntilHeWantsNoQuestion)
{
    give(19008, 1000000);
    visit(134301);
    holdTickets(0);
    // The result panel needs a moment to appear before its button can be tapped.
    const auto drawAgain = [] {
        pass(0.5);
        tap("again_btn");
        frames();
    };
    tap("ten/hunt_btn");
    frames();
    tap("确定");
    frames();
    EXPECT_EQ(asked()->nAutoBuy, 1);
    drawAgain();
    // One agreement holds for one draw, so the question is open again here and nothing has been
    // sent. Ticking the box and agreeing this time ends the questions.
    EXPECT_TRUE(requests("EquipTreasureHunt", 200).empty());
    tap("gouObj_go/box");
    tap("确定");
    frames();
    EXPECT_EQ(asked()->nAutoBuy, 1);
    drawAgain();
    EXPECT_EQ(asked()->nAutoBuy, 1) << "he wants no question any more";
    holdTickets(99);
    drawAgain();
    // Having agreed for good doesn't set the flag by itself. With 99 tickets nothing is missing,
    // so the draw asks to buy nothing.
    EXPECT_EQ(asked()->nAutoBuy, 0) << "nothing is missing";
}

TEST_F(TreasureHunts, TheStateOfOneHuntChangesNothingOfTheOther)
{
    visit(134302);
    EXPECT_TRUE(shown("sore_lbl"));
    const auto state = make<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>();
    state->nTreasureHuntType = 1;
    state->bFree = true;
    // Hands the state of hunt 1 straight to the logic while the page of hunt 2 is open, which must
    // ignore it.
    ModelManager::Get<TreasureHuntSystemLogic>()->Result_OpenInfo(state);
    frames();
    EXPECT_NE(read("one/hunt_btn/caption"), "寻宝50次");
    EXPECT_FALSE(shown("bar_lbl"));
}

struct TreasureMaps : Playing {
    // Tells the panel of a number of equal prizes and marks the one at index won. With a count of
    // 0 the list is empty and none is marked.
    void tellPrizes(int32_t count, int32_t won)
    {
        const auto prizes = make<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>();
        for (int32_t i = 0; i < count; ++i) {
            prizes->AwardInfo.add(make<DigSystem::sAwardInfo>());
            prizes->AwardInfo.back()->nAwardId = 8001;
            prizes->AwardInfo.back()->nAwardNum = 1;
            prizes->AwardInfo.back()->nIsAward = i == won;
        }
        replyToWindow(62, 3, prizes);
        frames();
    }
};

TEST_F(TreasureMaps, TheHeroDigsWhereHeWasSentAndThenAsksForTheNextPlace)
{
    silenceServer();
    // The place to dig must be set before the panel opens, because opening sends the dig request
    // and empties it.
    DisplayMap::DigDic = ValueMap{{"map", "village"}, {"x", 3}, {"y", 4}, {"id", 17}};
    UIManager::Open("treasuremappanel");
    frames();
    ASSERT_EQ(requests("DigSystem", 100).size(), 1);
    EXPECT_FALSE(DisplayMap::DigDic);

    // An empty list must do no harm, and the two prizes told after it start the light, with the
    // second as the one won.
    tellPrizes(0, 0);
    tellPrizes(2, 1);
    tap("treasuremappanel/sure_btn");
    EXPECT_TRUE(requests("DigSystem", 101).empty()) << "the light still runs";
    // Four seconds let the light come to rest. The same tap then asks for the next place and
    // closes the panel.
    pass(4);
    tap("treasuremappanel/sure_btn");
    frames();
    EXPECT_EQ(requests("DigSystem", 101).size(), 1);
    EXPECT_FALSE(shown("treasuremappanel"));
}

TEST_F(TreasureMaps, TheFrameIsAsLargeAsThePrizes)
{
    silenceServer();
    const auto panel = open<TreasureMapPanelData>("treasuremappanel");
    // The larger count comes first, so the second round also shows that the grid grows back to
    // full size. The selection frame must follow the grid's scale, or it wouldn't fit the prizes.
    for (const int32_t count : {20, 10}) {
        tellPrizes(count, 1);
        const Vec3 scale = panel->itemGrid_grid->node()->localScale();
        EXPECT_EQ(scale.x < 1, count > 10);
        EXPECT_EQ(panel->selected_tf->localScale(), scale);
    }
}

TEST_F(TreasureMaps, EachMapLeadsToOneTreasure)
{
    // Listening starts before any request, so a prize list sent at any point of the test is
    // counted.
    const ValueList prizes = hear(Id::cResCommonLuaMsg);
    const auto dug = [&] {
        return std::ranges::count_if(taken<WindowReply>(prizes),
                                     [](const WindowReply& reply) { return reply.is(62, 3); });
    };
    const auto maps = [this] { return session().role->state<sandbox::Belongings>().count(1456); };
    const int64_t before = maps();
    for (int time = 0; time < 2; ++time)  // the hero isn't where the treasure lies
        Global::SendLuaMsg("DigSystem", 101);
    frames();
    EXPECT_EQ(maps(), before);
    part<sandbox::MapServer>().place(session(), 54, 50);
    // The dig is asked for twice on the right spot, but a single prize list may come of it.
    for (int time = 0; time < 2; ++time)
        Global::SendLuaMsg("DigSystem", 100, Text("1"));
    frames();
    EXPECT_EQ(dug(), 1);
    EXPECT_LE(maps(), before) << "he may dig up another one";
}

TEST_F(TreasureHunts, EachDayBringsAFreeDraw)
{
    auto& hunt = session().role->state<sandbox::TreasureHuntServer::Hunts>().byType[1];
    // Marks the free draw as used, so that the start of a day has something to reset. Starting the
    // day directly saves waiting for midnight.
    hunt.hadFreeDraw = true;
    part<sandbox::CalendarServer>().beginDay(session());
    EXPECT_FALSE(hunt.hadFreeDraw);
}

}
