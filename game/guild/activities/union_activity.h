#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

class GuildBossStand;
class WarOwner;
struct Guild_activityDB;
namespace GuildHunt {
struct Guildboss;
}
namespace GuildWar {
struct Msg_S2C_GuildWar_Answer_Main_Info;
}
namespace InterMsg {
struct InterTask;
}
namespace TaskInfoSpace {
struct TaskInfo;
}

// An activity in the list of activities.
class UnionActivityItemData : public Component {
public:
    void SetData(const Ref<Guild_activityDB>& activity);
    void choose(bool isChosen);
    void BgClick();
    int32_t GetActivityID() const;

    Ref<Sprite> icon_spr, bg_spr;
    Ref<Label> name_lbl, time_lbl;
    int32_t activityID = 0;
};

// What a guild does together: its tasks, its boss, and the war.
class UnionActivityData : public CustomBehavior {
public:
    // `param` is the place of an activity in the list, from 0 on.
    void Init(const Value& param) override;
    void OneKeyFinishClick();
    void GotoTaskClick();
    void ShopClick();
    void GotoBoss();
    void OpenFightAwardClick();
    void OpenFightRuleClick();
    void GotoFight();
    void HelpClick();

    Ref<Grid> activityItemGrid_grid;
    Ref<UnionActivityItemData> row_pref;
    Ref<Node> taskPanel_go, monsterPanel_go, fightPanel_go;

    Ref<Label> restTaskNum_lbl, nullTask_lbl;
    Ref<Node> ring_go;  // the reward of the present ring, hidden after the last one
    Ref<Grid> rewardItem_grid, reward20Item_grid;  // the reward of the ring, and that for all rings
    Ref<Node> oneKeyFinish_btn, gotoTask_btn;
    Ref<Label> killBossNum_lbl;
    Ref<GuildBossStand> boss;
    Ref<WarOwner> owner;

protected:
    void onCreate() override;

private:
    enum Activity : int32_t { Tasks = 1, Boss, War };

    void OnItemSelect(const Ref<UnionActivityItemData>& row);
    void UpdateTaskData(const Ref<TaskInfoSpace::TaskInfo>& state);
    void showRing(int32_t ring);
    void noteTask(const Ref<InterMsg::InterTask>& task);
    void UpdateBossData(const Ref<GuildHunt::Guildboss>& boss);
    void UpdateWarInfoData(const Ref<GuildWar::Msg_S2C_GuildWar_Answer_Main_Info>& war);

    int32_t currentActivityID = 0;
    Ref<InterMsg::InterTask> currentTask;
};
