#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterTask;
}
namespace TaskInfoSpace {
struct TaskInfo;
}
struct TaskRing;

// A page of tasks that come in rings, one after the other. It shows the tasks of the guild, or the
// reward tasks that everybody has.
class GuildTaskPanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;  // chooses guild or reward tasks
    void OnGoClick();
    void OnLook();  // shows the rewards of all rings that are left
    void OnOneKeyRewardClose();
    void OnOneKeyFinish();
    void OnHelp();

    Ref<Node> objContent;
    Ref<Label> labelCount, labelTaskContent, label_finishNum_lbl;
    Ref<Label> labelLeftTip, label_downTip_lbl;
    Ref<Node> over_go;  // the extra reward, after the last ring
    Ref<Grid> rewardItemGrid, reward20ItemGrid;
    Ref<Sprite> sprite_btnLook_spr, sprite_btnOneKey_spr, sprite_btnGoTo_spr;
    Ref<Label> label_btnOneKey_lbl, label_btnGoTo_lbl;
    Ref<Sprite> effect_spr;
    Ref<Node> objOneKeyRewardPanel;
    Ref<Label> labelOneKeyRewardContent;

protected:
    void onCreate() override;

private:
    using State = Ref<TaskInfoSpace::TaskInfo>;
    using Task = Ref<InterMsg::InterTask>;

    void OnUpdateRewardTaskData(const State& state);
    void OnUpdateGuildTaskData(const State& state);
    void OnTaskChange(const Task& task);
    void show(const State& state);
    void showNoGuild();
    void RefreshPanel();
    void ShowTaskDetail(const Task& task);
    void ShowAllFinish(const State& state);
    void showTitle(int32_t ring);
    void showDoneCount();
    void allowButtons(bool mayGo, bool mayBuy);
    Task CollectTask() const;

    bool isOfGuild = false;
    const TaskRing* rings = nullptr;
    Text panelName;
    Task nowTask;
    bool isNoGuild = false, isFinish = false;
    int32_t mTaskFinNum = 0, mTaskMaxNum = 0;
    EffectSlot glow{this};
};
