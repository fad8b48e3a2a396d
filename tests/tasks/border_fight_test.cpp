/*
 * Plays the border task board from both ends: through the panel's buttons or raw npcbjzg messages
 * on the client, and through the sandbox server's state for the role. The server side is held by
 * reference, so a test can set up a board or read a purse directly and see later changes at once.
 * Messages need frames or pass before their effect can be checked.
 */
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tasks/border_fight/border_server.h"
#include "sandbox/tasks/task_server.h"
#include "tasks/border_fight/border_fight_panel_data.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/playing.h"

namespace {

struct BorderFight : Playing {
    void refreshBoard()
    {
        tap("btnA");
        tap("确定");
    }
};

TEST_F(BorderFight, ALateBoardIsPaidOnce)
{
    openPanel("borderfightpanel");
    pass(0.5);
    // Drops the requests made so far, so that the counts below see only the refreshes.
    requests();
    server->latency = 3;
    refreshBoard();
    // 2.2 seconds are less than the latency of 3, so the second refresh is tried while the first
    // is unanswered.
    pass(2.2);
    refreshBoard();
    EXPECT_EQ(requests("npcbjzg", 104).size(), 1);
    pass(4);
    // The earlier call to requests took the first one away, so the 1 below is a new request.
    refreshBoard();
    EXPECT_EQ(requests("npcbjzg", 104).size(), 1) << "the board has come";
}

TEST_F(BorderFight, EachCardSaysWhatIsToBeDoneBeforeHeTakesIt)
{
    constexpr int32_t onlyOffered = 4002;
    const auto panel = open<BorderFightPanelData>("borderfightpanel");
    const auto expectWords = [&] {
        pass(0.5);
        const auto cards = panel->node()->allBelow<BorderFightItemData>();
        EXPECT_EQ(cards.size(), 3);
        for (const Ref<BorderFightItemData>& card : cards)
            EXPECT_NE(card->labelContent->text(), "") << card->labelName->text();
    };
    expectWords();
    EXPECT_TRUE(XmlDataParse::mInstance->mTaskMap.has(onlyOffered));
    refreshBoard();
    expectWords();
    // Task data is kept for cards on offer and goes when the board changes. This relies on the new
    // board not holding 4002.
    EXPECT_FALSE(XmlDataParse::mInstance->mTaskMap.has(onlyOffered));
}

TEST_F(BorderFight, ATaskThatWasFulfilledMeanwhileIsFinishedWithoutDiamonds)
{
    using sandbox::ItemType::diamonds;
    constexpr int32_t firstOnBoard = 4001;
    const auto& own = session().role->state<sandbox::Belongings>();
    const int64_t purse = own.count(diamonds);
    openPanel("borderfightpanel");
    pass(0.5);
    // The step is finished on the server after the panel was opened, so the tap on finish may meet
    // a panel that still counts the task as undone.
    part<sandbox::TaskServer>().finishStep(session(), firstOnBoard);
    tap("完成");
    tap("确定");
    frames();
    EXPECT_THAT(read("labelTip"), testing::HasSubstr("1/6"));
    EXPECT_EQ(own.count(diamonds), purse);
}

TEST_F(BorderFight, AHandedInTaskCountsForTheDay)
{
    constexpr int32_t borderTasks = 207;
    const auto& board = session().role->state<sandbox::BorderServer::Board>();
    Global::SendLuaMsg("npcbjzg", 102, Text(std::to_string(board.tasks[0])));
    frames();
    EXPECT_EQ(session().role->state<sandbox::DailyServer::Day>().done[borderTasks], 1);
}

TEST_F(BorderFight, ATaskThatHeGaveUpDoesNotComeBackWithHisNextLevel)
{
    constexpr int32_t patrol = 4001;
    Global::SendLuaMsg("npcbjzg", 103, std::to_string(patrol));
    frames();
    // A new level may hand out tasks, and the one given up must not be among them.
    reachLevel(301);
    EXPECT_FALSE(session().role->state<sandbox::Tasks>().held.contains(patrol));
}

TEST_F(BorderFight, ARefreshThatChangesNothingCostsNothing)
{
    constexpr int32_t refresh = 104, refreshToBest = 105;
    auto& board = session().role->state<sandbox::BorderServer::Board>().tasks;
    auto& held = session().role->state<sandbox::Tasks>().held;
    const auto priceOf = [&](int32_t request) {
        const auto& own = session().role->state<sandbox::Belongings>();
        const int64_t before = own.count(sandbox::ItemType::diamonds);
        Global::SendLuaMsg("npcbjzg", request, "");
        frames();
        // Positive when diamonds were spent, for example 10 for a plain refresh.
        return before - own.count(sandbox::ItemType::diamonds);
    };
    board = {4005, 4006, 4007};
    EXPECT_EQ(priceOf(refreshToBest), 0) << "all have five stars";
    // This has to come between the two calls for the best board: it deals cards below five stars,
    // and only then is there something to pay 60 for.
    EXPECT_EQ(priceOf(refresh), 10);
    EXPECT_EQ(priceOf(refreshToBest), 60);

    board = {4001, 4002, 4003};
    // Held tasks stay on the board, so with all three taken neither kind of refresh has a card to
    // change.
    for (const int32_t task : board)
        held[task] = {};
    EXPECT_EQ(priceOf(refresh), 0) << "all are taken";
    EXPECT_EQ(priceOf(refreshToBest), 0);
}

}
