#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace GameActivity2 {
struct S_C_SocialTalentAwardsPanel;
struct S_C_SocialTalentFinishTask;
struct S_C_SocialTalentGetAwardsResult;
struct S_C_SocialTalentPanelRedPoint;
struct S_C_SocialTalentTaskPanel;
struct SocialTalentAwardNode;
struct SocialTalentSingleTask;
}

// A row of 社交任务: something to do with others, which brings points.
class SocialTaskItemData : public Component {
public:
    using Task = Ref<GameActivity2::SocialTalentSingleTask>;

    void SetData(const Task& task);
    void GoClick();  // hands the task in, or leads to where it is done

    Ref<Label> title_lbl, num_lbl, addScroe_lbl, goBtn_lbl;
    Ref<Sprite> bar_spr;
    Ref<Node> go_btn, redPoint_go;
    Callback<int32_t> handIn;  // gets the task's id
    Callback<> left;           // called when the player leaves for the place of the task

private:
    Task data;
};

// A row of 达人奖励: the reward for a number of points.
class SocialRewardItemData : public Component {
public:
    using Tier = Ref<GameActivity2::SocialTalentAwardNode>;

    void SetData(const Tier& tier);
    void GoClick();

    Ref<Label> title_lbl;
    Ref<Grid> reward_grid;
    Ref<Node> go_btn, redPoint_go, finish_go;
    Callback<int32_t> claim;  // gets the tier's id

private:
    Tier data;
};

// The panel 社交达人. Its tasks bring points for a limited time, and the points bring rewards.
class SocialExpertPanelData : public CustomBehavior {
public:
    void TaskClick();
    void RewardBtnClick();
    void CloseClick();
    void HelpClick();

    Ref<Sprite> taskbtn_spr, rewardBtn_spr;  // the tabs
    Ref<Node> taskRpGo, rewardRpGo;
    Ref<Label> score_lbl, time_lbl;
    Ref<ScrollView> task_sv, reward_sv;
    Ref<Grid> task_grid, reward_grid;
    Ref<SocialTaskItemData> taskItem_pref;
    Ref<SocialRewardItemData> rewardItem_pref;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    enum Page { TaskPage, RewardPage };
    void choose(Page page);
    void ask();

    void showRedPoints(const Ref<GameActivity2::S_C_SocialTalentPanelRedPoint>& marks);
    void takeTasks(const Ref<GameActivity2::S_C_SocialTalentTaskPanel>& page);
    void takeRewards(const Ref<GameActivity2::S_C_SocialTalentAwardsPanel>& page);
    void RefreshState1(const Ref<GameActivity2::S_C_SocialTalentFinishTask>& result);
    void RefreshState2(const Ref<GameActivity2::S_C_SocialTalentGetAwardsResult>& result);
    void showStanding(int32_t points, int32_t seconds);
    void showTaskRows();
    void showTierRows();
    void handIn(int32_t task);
    void claim(int32_t tier);

    Page selectType = TaskPage;
    List<SocialTaskItemData::Task> tasks;
    List<SocialRewardItemData::Tier> tiers;
    DeedSlot handingIn, claiming;
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
    EffectSlot light{this};
};
