/*
 * Opens a task row and a reward row of the social expert on their own, filled by hand instead of
 * by a server's answer. Both samples enter first and then pass one message to the item they open.
 */
#include "sandbox/social/experts/social_expert_samples.h"

#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "sandbox/samples/windows.h"
#include "social/experts/social_expert_panel_data.h"

using namespace GameActivity2;

// Progress follows the state to keep the row believable: state 0 shows 1 of 3, and the other
// states show 3 of 3.
static Ref<SocialTalentSingleTask> sampleTask(int32_t state)
{
    const auto task = make<SocialTalentSingleTask>();
    task->nId = state + 1;
    task->nState = state;
    task->nSchedule = state == 0 ? 1 : 3;
    task->nTotalNum = 3;
    task->sDesc = "结交好友（%d/%d）";
    task->nGetPoint = 20;
    return task;
}

void SocialExpertSamples::socialtaskitem()
{
    WindowSamples::enterAs(96);
    open<SocialTaskItemData>("socialtaskitem")->SetData(sampleTask(1));
}

void SocialExpertSamples::socialrewarditem()
{
    WindowSamples::enterAs(96);
    const auto tier = make<SocialTalentAwardNode>();
    tier->nState = 1;
    tier->sDesc = "社交积分达到20";
    tier->awards.add(make<CommonSpace::ItemNode>());
    tier->awards[0]->nItemID = 4001;
    tier->awards[0]->nCount = 2;
    open<SocialRewardItemData>("socialrewarditem")->SetData(tier);
}
