/*
 * Checks the panel for social tasks and their rewards against a silenced server. Each test hands
 * the panel a page under module 61, taps a row and compares the request and the new order of rows.
 * Requests are numbered under "GameActivity": 952 finishes a task, 951 fetches the page, 953 the
 * rewards, and 954 takes one.
 */
#include "messages/GameActivity2.h"
#include "sandbox/tour/finger.h"
#include "tests/kit/pages.h"

using namespace GameActivity2;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct SocialExpert : Playing {
    SocialExpert()
    {
        silenceServer();
        openPanel("socialexpertpanel");
        frames();
        // Drops what the opening itself has sent, so that tests count only what their own taps
        // cause.
        requests();
    }

    // The description keeps its two %d, which the panel fills with the progress and the goal. The
    // words for the chat are set only if there are some.
    static Ref<SocialTalentSingleTask> task(int32_t id, int32_t state, int32_t done, int32_t needed,
                                            const Text& link = "", const Text& words = {})
    {
        const auto task = make<SocialTalentSingleTask>();
        task->nId = id;
        task->nState = state;
        task->nSchedule = done;
        task->nTotalNum = needed;
        task->sDesc = "T" + std::to_string(id) + " %d/%d";
        task->sJump = link;
        if (!words.empty())
            task->sJumpSendDaufInfo = words;
        return task;
    }
    // The default of 90061 seconds is 86400 + 3600 + 60 + 1: one day, one hour, one minute and one
    // second, shown as "01天01...".
    void tellTasks(const List<Ref<SocialTalentSingleTask>>& tasks, int32_t seconds = 90061)
    {
        const auto page = make<S_C_SocialTalentTaskPanel>();
        page->remainTime = seconds;
        page->nTotalPoint = 35;
        page->list = tasks;
        replyToWindow(61, 62, page);
    }
};

TEST_F(SocialExpert, TakesAFinishedTaskOnceAndAsksForThePoints)
{
    // State 1 can be collected and goes first, 0 is unfinished, 2 is done and goes last; within a
    // state the id decides. The progress of task 2 is 9 of 3 and is capped at "3/3".
    tellTasks({task(4, 2, 2, 2), task(3, 0, 1, 5), task(2, 1, 9, 3), task(1, 0, 0, 0)});
    EXPECT_THAT(readAll("task_grid/title_lbl"),
                ElementsAre("T2 3/3", "T1 0/0", "T3 1/5", "T4 2/2"));
    EXPECT_THAT(read("score_lbl"), HasSubstr("35"));
    EXPECT_THAT(read("time_lbl"), HasSubstr("01天01"));

    tap("task_grid/go_btn");
    tap("task_grid/go_btn");
    EXPECT_EQ(sent<C_S_SocialTalentFinishTask>("GameActivity", 952)->nId, 2);

    const auto result = make<S_C_SocialTalentFinishTask>();
    result->nId = 2;
    result->nState = 2;
    replyToWindow(61, 63, result);
    // Task 2 has joined the done ones and stands before 4 by its id.
    EXPECT_THAT(readAll("task_grid/title_lbl"),
                ElementsAre("T1 0/0", "T3 1/5", "T2 3/3", "T4 2/2"));
    EXPECT_THAT(requests("GameActivity", 951), SizeIs(1)) << "the points come with the page";
}

TEST_F(SocialExpert, LeadsToWhereATaskIsDone)
{
    tellTasks({task(1, 0, 0, 1)});
    tap("task_grid/go_btn");
    EXPECT_TRUE(shown("socialexpertpanel")) << "it leads nowhere";
    tellTasks({task(1, 0, 0, 1, "1", "你好")});
    // The link opens the chat, and the words wait in its input without being sent.
    tap("task_grid/go_btn");
    frames();
    EXPECT_FALSE(shown("socialexpertpanel"));
    EXPECT_EQ(read("chatpanel/mInputMsg"), "你好");
}

TEST_F(SocialExpert, GivesOnlyRewardsWithinReach)
{
    tap("达人奖励");
    EXPECT_THAT(requests("GameActivity", 953), SizeIs(1));
    const auto page = make<S_C_SocialTalentAwardsPanel>();
    for (const int32_t state : {0, 1}) {
        page->list.add(make<SocialTalentAwardNode>());
        page->list.back()->nId = 7 + state;
        page->list.back()->nState = state;
    }
    replyToWindow(61, 64, page);

    // Reward 8 has state 1 and is sorted first, so the second button belongs to 7, which is out of
    // reach and must send nothing.
    tap(sandbox::Finger::allShown("reward_grid/go_btn")[1]);
    EXPECT_THAT(requests("GameActivity", 954), IsEmpty());
    tap("reward_grid/go_btn");
    EXPECT_EQ(sent<C_S_SocialTalentGetAwards>("GameActivity", 954)->nId, 8);

    const auto result = make<S_C_SocialTalentGetAwardsResult>();
    result->nId = 8;
    result->nState = 2;
    replyToWindow(61, 65, result);
    EXPECT_THAT(sandbox::Finger::allShown("reward_grid/go_btn"), SizeIs(1));
    EXPECT_TRUE(shown("reward_grid/finish_go"));
}

}
