#pragma once

#include "bosses/targets/boss_target_rows.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

#include <map>

namespace BossTarget {
struct S_C_BossTargetPanel;
struct S_C_GetBossTargetAwardResult;
struct S_C_UpdateBossTargetTask;
}

// The page 讨伐目标: the bosses whom the player is to slay, in layers. A target is no longer listed
// once its award was claimed.
class BossTargetPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the layer to begin with, or none

    Ref<ScrollView> layer_sv, task_sv;
    Ref<Grid> layer_grid, task_grid;
    Ref<BossTargetLayerItemData> layer_pref;
    Ref<BossTargetTaskItemData> task_pref;
    Ref<Sprite> lock_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Tasks = List<Ref<BossTarget::BossTargetNode>>;

    void ShowAll(const Ref<BossTarget::S_C_BossTargetPanel>& all);
    void ShowClaimed(const Ref<BossTarget::S_C_GetBossTargetAwardResult>& result);
    void ShowProgress(const Ref<BossTarget::S_C_UpdateBossTargetTask>& progress);
    void ShowTaskTypeTagItem();
    void UpdateTaskItem(const Tasks& changed);
    void SelectLayerItem(int32_t layer);
    void ShowTaskItem();
    bool CheckLayerRedPoint(int32_t layer) const;
    void claim(int32_t task);

    Map<int32_t, Tasks> taskNodeDic;  // by layer
    int32_t privilege = 0;            // 0: nothing is known yet
    int32_t initShowType = -1, curShowType = -1;
    std::map<int32_t, DeedSlot> claiming;  // by task
    EffectSlot lockEffect{this};
};
