#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "tasks/storyline/storyline_info.h"
#include "ui/kit/effect_slot.h"

#include <map>

// A chest on the bar of a chapter's stars. It shakes while it can be claimed.
class ChapterRewardItem : public Component {
public:
    void SetInfo(const Ref<StorylineChapterRewardsInfo>& rewardsInfo, float localPosX);
    void PlayAnim(bool play);
    void OnClickItem();

    Text boxSpritePrefixName;
    float playTweenTime = 1.5f;  // seconds between two shakes
    Ref<Sprite> img_cglb, effect_spr;
    Ref<Label> conditionStarLabel;
    Ref<Node> redpoint, finishTip_go;

protected:
    void onDisable() override;

private:
    Routine PlayTweenLoop(float time);

    Ref<StorylineChapterRewardsInfo> chapterRewardsInfo;
    RoutineSlot tasklet{this};
    EffectSlot glitter{this};
};

// The dialog that shows what a chest holds, with the button to claim it.
class ChapterRewardDialog : public Component {
public:
    void Open(const Ref<StorylineChapterRewardsInfo>& chest);
    void SetButtonState();
    void OnClickGetRewardBtn();
    void OnClickCloseRewardPanel();

    Ref<Grid> chapterReward_grid;
    Ref<Sprite> btnGet;

private:
    Ref<StorylineChapterRewardsInfo> rewardsInfo;
    std::map<std::pair<int32_t, int32_t>, DeedSlot> claiming;  // by chapter and chest
};
