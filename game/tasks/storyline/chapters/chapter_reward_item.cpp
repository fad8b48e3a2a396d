/*
 * Draws the chests of a chapter and runs the dialog in which they are claimed. A ChapterRewardItem
 * takes its look from the record given to SetInfo, and sends that record out when it is clicked.
 * ChapterRewardDialog holds a record from Open until it is closed, and the record's state decides
 * the button's text and what a click does.
 */
#include "tasks/storyline/chapters/chapter_reward_item.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "items/cells/item_cells.h"
#include "tasks/storyline/storyline_proxy.h"
#include "ui/kit/award_button.h"
#include "ui/panels/ui_manager.h"

using Chest = StorylineChapterRewardsInfo;

void ChapterRewardItem::SetInfo(const Ref<Chest>& rewardsInfo, float localPosX)
{
    chapterRewardsInfo = rewardsInfo;
    const bool isClaimable = rewardsInfo->state == Chest::Claimable;
    TransformUtil::SetX(node(), localPosX);
    conditionStarLabel->setText(std::to_string(rewardsInfo->needStars));
    img_cglb->setSpriteName(boxSpritePrefixName + std::to_string(rewardsInfo->index));
    redpoint->setActive(isClaimable);
    glitter.show("lingqubaodai_effect", effect_spr, isClaimable);
    finishTip_go->setActive(rewardsInfo->state == Chest::Claimed);
    PlayAnim(isClaimable);
}

void ChapterRewardItem::PlayAnim(bool play)
{
    tasklet.stop();
    Tweens::kill(img_cglb->node());
    // A shake may have been cut off halfway, so the picture is turned upright before it rests or
    // shakes again.
    img_cglb->node()->setLocalEuler({});
    if (play)
        tasklet.start(PlayTweenLoop(playTweenTime));
}

void ChapterRewardItem::OnClickItem()
{
    Global::PlayTabSound();
    MsgDispatch::SendMsg(StorylineMsg::STORYLINE_OPEN_CHAPTER_REWARDS_TIPS_PANEL,
                         chapterRewardsInfo);
}

void ChapterRewardItem::onDisable()
{
    // PlayAnim uses the picture without a check, so it is tested here.
    if (img_cglb)
        PlayAnim(false);
}

Routine ChapterRewardItem::PlayTweenLoop(float time)
{
    constexpr double shakeSeconds = 0.4;
    for (;;) {
        Global::DoShake(img_cglb->node());
        // With the default playTweenTime, a new shake starts after 0.4 + 1.5 = 1.9 seconds. The
        // loop has no end of its own; PlayAnim stops it through tasklet.
        co_await seconds(shakeSeconds + time);
    }
}

void ChapterRewardDialog::Open(const Ref<Chest>& chest)
{
    rewardsInfo = chest;
    node()->setActive(true);
    showRewards(chapterReward_grid, chest->itemInfo);
    SetButtonState();
    UIManager::ChangeInternalLayer(node(), 10, 0);
}

void ChapterRewardDialog::SetButtonState()
{
    // A closed dialog holds no record.
    if (!rewardsInfo)
        return;
    const bool isFar = rewardsInfo->state == Chest::NotReached;
    const bool isClaimed = rewardsInfo->state == Chest::Claimed;
    btnGet->node()->below<Label>(true)->setText(
        Global::GetTip(isFar ? "W_S_T_D_11570" : (isClaimed ? "B_X_I_1" : "B_X_I_2")));
    showAward({btnGet}, awardOf(rewardsInfo->state));
}

void ChapterRewardDialog::OnClickGetRewardBtn()
{
    Global::PlayTabSound();
    switch (rewardsInfo->state) {
    case Chest::NotReached: Global::Alert("StorylinePanel_NonEnough_Stars", true); break;
    case Chest::Claimed: Global::Alert("StorylinePanel_Has_Get_Rewards", true); break;
    case Chest::Claimable:
        // Chests have separate slots, so a claim under way for one doesn't hold up another.
        if (claiming[{rewardsInfo->chapter, rewardsInfo->index}].ask())
            StorylineProxy::RequestGetChapterRewards(rewardsInfo->chapter, rewardsInfo->index);
    }
    // This clears rewardsInfo, so it has to follow the switch that reads it. The dialog closes in
    // all three states, also after an alert.
    OnClickCloseRewardPanel();
}

void ChapterRewardDialog::OnClickCloseRewardPanel()
{
    node()->setActive(false);
    rewardsInfo = nullptr;
}
