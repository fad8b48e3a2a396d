/*
 * Plays the guild's task rings through the client's pages while a sandbox server holds the true
 * state. The fixture fixes the number of rings and the price of one; the tests then found a guild
 * where they need one, open a page by its function number and read its labels. Steps are often
 * finished straight on the server, and frames must run before the page is read again. Other tests
 * tap the buttons that walk, pay or switch tabs, then look at what the client sent or what the
 * hero owns.
 */
#include "guild/activities/union_activity.h"
#include "guild/tasks/guild_task_panel.h"
#include "guild/tasks/task_rings.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_param.h"
#include "messages/GuildHunt.h"
#include "messages/TaskInfoSpace.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tasks/task_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/common_front_award_showDB.h"
#include "tables/taskpublicdefDB.h"
#include "tables/taskringrewardDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace {

constexpr int32_t guildTask = 3001, ingots = 19009;

// The veteran has done no task yet. Guild tasks have four rings, each of which he can also finish
// for three ingots.
struct TaskRings : Playing {
    TaskRings()
    {
        // The expected texts below rest on these two values: the "/4" in the labels, and 9 ingots
        // for three remaining rings.
        row(JsonDB::taskpublicdefDBDict, 1)._guildring = 4;
        row(JsonDB::taskpublicdefDBDict, 1)._guildprice = 3;
    }
    void joinGuild()
    {
        // This founds a new guild under the hero's role ID; he does not enter one that exists.
        part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
        frames();
    }
    // Asks the server's state and not the page, so a wait on it ends when the server itself has
    // moved on. The task must be held already, because at() looks up an existing entry.
    int32_t ring() { return session().role->state<sandbox::Tasks>().held.at(guildTask).ring; }
    void openPage(int32_t function)
    {
        SystemOpenUtil::OpenPanel(function);
        pass(0.5);
    }
};

TEST_F(TaskRings, LeadTheHeroFromHerbToHerb)
{
    EXPECT_FALSE(hero().mTasks.has(guildTask)) << "he has no guild yet";
    joinGuild();
    openPanel("unionhallpanel");
    // Function 1110 leads to the guild's tasks, 1109 to the bounties on the same kind of page.
    openPage(1110);
    EXPECT_EQ(read("labelTaskContent"), "采集止血草(0/5)");
    tap("label_btnGoTo_lbl");
    EXPECT_FALSE(UIManager::HasWindow());
    // No further tap follows, so one press must carry him through all five herbs until the server
    // holds ring 2.
    EXPECT_TRUE(until([&] { return ring() == 2; }, 40));
}

TEST_F(TaskRings, FollowOneAnotherUntilTheLastIsDone)
{
    joinGuild();
    auto& tasks = part<sandbox::TaskServer>();
    openPage(1110);
    int done = 0;
    // The labels are read before the step is finished, so the first ring shows 0/4 and the last
    // 3/4. The fourth finish then leaves the page without a task.
    for (const char* title :
         {"帮会任务　第一环", "帮会任务　第二环", "帮会任务　第三环", "帮会任务　第四环"}) {
        EXPECT_EQ(read("labelCount"), title);
        EXPECT_EQ(read("label_finishNum_lbl"), fmt::format("已完成{}/4", done++));
        tasks.finishStep(session(), guildTask);
        frames(10);
    }
    EXPECT_EQ(read("labelTaskContent"), "今日的任务已全部完成。");
    // Discards what was sent so far, so that sent() below speaks of the three taps alone.
    requests();
    tap("label_btnOneKey_lbl");
    tap("label_btnGoTo_lbl");
    tap("预览奖励");
    frames();
    EXPECT_EQ(sent(), Lines{});
    EXPECT_FALSE(shown("objOneKeyRewardPanel"));
}

TEST_F(TaskRings, TheRestIsPaidForAtOnce)
{
    joinGuild();
    // One ring done leaves three, and three times the fixture's price of 3 is the 9 in the
    // question.
    part<sandbox::TaskServer>().finishStep(session(), guildTask);
    const auto& belongings = session().role->state<sandbox::Belongings>();
    // Counted after the first ring is finished, so whatever that ring paid cannot blur the
    // difference of 9.
    const int64_t before = belongings.count(ingots);
    openPage(1110);
    tap("一键完成");
    pass(0.3);
    EXPECT_TRUE(shown("是否花费9元宝，完成剩余的全部任务？"));
    tap("确定");
    frames(3);
    EXPECT_EQ(belongings.count(ingots), before - 9);
    EXPECT_EQ(read("labelTaskContent"), "今日的任务已全部完成。");
    EXPECT_EQ(read("label_finishNum_lbl"), "已完成4/4");
}

TEST_F(TaskRings, PromiseTheSameForAllOfThemOnceTheyAreDone)
{
    joinGuild();
    const auto promised = [] {
        std::vector<std::pair<int32_t, int64_t>> rewards;
        for (const auto& icon : shownRows<PubItemInitData>(shown("reward20ItemGrid")))
            rewards.emplace_back(icon->itemParam->mTypeID, icon->itemParam->mZipNum);
        return rewards;
    };
    for (const int32_t rings : {1109, 1110}) {
        openPage(rings);
        const auto before = promised();
        // Two empty lists would also be equal below, so the comparison means something only if
        // rewards were shown at first.
        ASSERT_FALSE(before.empty()) << rings;
        tap("一键完成");
        tap("确定");
        frames();
        EXPECT_EQ(read("labelTaskContent"), "今日的任务已全部完成。");
        EXPECT_EQ(promised(), before) << rings;
    }
}

TEST_F(TaskRings, CountAsWhatHeHasDoneForHisGuild)
{
    joinGuild();
    const auto contribution = [this] {
        openPage(1076);
        return read("contribution_lbl");
    };
    part<sandbox::TaskServer>().finishStep(session(), guildTask);
    EXPECT_EQ(contribution(), "10");
    openPage(1110);
    tap("一键完成");
    tap("确定");
    // The first ring brings 10, and the three that are paid for bring the other 130. They count
    // just like rings he has walked.
    EXPECT_EQ(contribution(), "140");
}

TEST_F(TaskRings, RewardsAreSummedByTypeInTheirFirstOrder)
{
    joinGuild();
    const Rewards sum = TaskRing::guildTasks.CountRingReward(3);
    std::vector<std::pair<int32_t, int64_t>> entries;
    for (const auto& [type, count] : sum.entries)
        entries.emplace_back(type, count);
    // 5004 comes last though it is the smallest number: the entries keep the order of first
    // appearance and are not sorted.
    EXPECT_EQ(entries,
              (std::vector<std::pair<int32_t, int64_t>>{{19011, 2000}, {19012, 120}, {5004, 2}}));
    // One of the three types comes from this row alone. Without the row the sum goes on with the
    // remaining two, and a ring past the fourth sums to nothing.
    JsonDB::taskringrewardDBDict.remove(4004);
    EXPECT_EQ(TaskRing::guildTasks.CountRingReward(3).entries.size(), 2);
    EXPECT_TRUE(TaskRing::guildTasks.CountRingReward(5).entries.empty());
}

TEST_F(TaskRings, WithoutAGuildThePageLeadsToTheGuilds)
{
    openPage(1109);
    EXPECT_EQ(read("labelCount"), "悬赏任务　第一环");
    requests();
    tap("bqmenu/帮会任务");
    pass(0.5);
    // Choosing the tab must not send task message 103 for a hero without a guild; the page turns
    // its button into the way to join one.
    EXPECT_TRUE(requests("task", 103).empty());
    EXPECT_EQ(read("label_btnGoTo_lbl"), "加入帮会");
    tap("label_btnGoTo_lbl");
    pass(0.5);
    EXPECT_TRUE(shown("unionlistpanel"));
}

TEST_F(TaskRings, TheOneKeyButtonHasItsWordsBeforeThereIsATask)
{
    // Silence comes first, or the server's own answer could bring the tasks back before the empty
    // one is given.
    silenceServer();
    hero().mTasks.clear();
    openPage(1109);
    replyToWindow(1002, 3, make<TaskInfoSpace::TaskInfo>());
    EXPECT_EQ(read("label_btnOneKey_lbl"), "一键完成");
}

TEST_F(TaskRings, TheActivityPageShowsThePageThatWasAskedFor)
{
    joinGuild();
    openPage(1006);
    EXPECT_TRUE(shown("monsterPanel_go"));
    const auto boss = make<GuildHunt::Guildboss>();
    boss->windowparam = {4, 5, 6};
    replyToWindow(26, 1, boss);
    // The label shows the third number. This list has just two, so the 6 of the list before has to
    // stay.
    boss->windowparam = {7, 8};
    replyToWindow(26, 1, boss);
    EXPECT_EQ(read("killBossNum_lbl"), "6");
    requests();
    tap("unionactivitypanel/帮会首领");
    frames();
    EXPECT_EQ(sent(), Lines{}) << "it is chosen already";
    tap("unionactivitypanel/帮会争霸");
    frames();
    EXPECT_EQ(sent(), Lines{"guild_war 100 "});

    openPage(1079);
    EXPECT_TRUE(shown("taskPanel_go"));
    // This label counts what is left, so it falls from 4/4 to 3/4 where the task page would rise
    // from 0/4 to 1/4.
    EXPECT_EQ(read("restTaskNum_lbl"), "剩余任务：4/4");
    part<sandbox::TaskServer>().finishStep(session(), guildTask);
    frames(10);
    EXPECT_EQ(read("restTaskNum_lbl"), "剩余任务：3/4");
}

TEST_F(TaskRings, ARingWithoutRewardsPromisesNoneOfTheRingBefore)
{
    const auto promised = [](const char* grid) {
        return shownRows(shown<UnionActivityData>()->node()->findBelow(grid)).size();
    };
    joinGuild();
    // Takes away the second ring's rewards only. The first ring still fills the grid, so a count
    // of 0 afterwards proves that its cells were cleared.
    JsonDB::taskringrewardDBDict.remove(4002);
    openPage(1079);
    EXPECT_GT(promised("rewardItem_grid"), 0);
    part<sandbox::TaskServer>().finishStep(session(), guildTask);
    frames(10);
    EXPECT_EQ(promised("rewardItem_grid"), 0);
    EXPECT_EQ(promised("reward20Item_grid"), 0);
    // The missing row must be reported, and no other error may hide among the reports.
    EXPECT_THAT(errors(), testing::AllOf(testing::Not(testing::IsEmpty()),
                                         testing::Each(testing::HasSubstr("4002"))));
}

TEST_F(TaskRings, BountiesBearTheNameOfTheirTab)
{
    // The tab's own name replaces the usual "悬赏任务" in the title; the last argument is the function
    // that the tab opens.
    UIManager::Open("bqmenu", make<FullShieldWindowMsg>("menu_task_rings", "赏金榜", "1109"));
    pass(0.5);
    EXPECT_EQ(read("labelCount"), "赏金榜　第一环");
}

}
