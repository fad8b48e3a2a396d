/*
 * Lists targets under a tab for each layer and sends the claims for their awards. The full reply
 * is sorted into taskNodeDic by the layer that the table gives for each target, and the tabs, rows
 * and red points are drawn from that map. Later messages bring only changed targets: they alter
 * the map and refresh rows and red points, but add no tabs.
 */
#include "bosses/targets/boss_target_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "messages/BossTarget.h"
#include "net/inter_client.h"
#include "tables/BossTargetTaskDB.h"
#include "ui/kit/show_rows.h"

using BossTarget::BossTargetNode;

using Task = BossTargetTaskItemData;

// Puts the targets that can be claimed first.
static bool comesBefore(const Ref<BossTargetNode>& a, const Ref<BossTargetNode>& b)
{
    const auto placeOf = [](const BossTargetNode& task) {
        // False sorts before true, so complete targets lead, and the id decides among equals.
        // Running 5, complete 9 and complete 7 come out as 7, 9, 5.
        return std::pair(task.nState != Task::Complete, task.nTaskId);
    };
    return placeOf(*a) < placeOf(*b);
}

void BossTargetPanelData::onCreate()
{
    constexpr int32_t targetWindow = 1009;
    listen(targetWindow, 3, &BossTargetPanelData::ShowAll);
    listen(targetWindow, 4, &BossTargetPanelData::ShowClaimed);
    listen(targetWindow, 7, &BossTargetPanelData::ShowProgress);
}

void BossTargetPanelData::onStart()
{
    lockEffect.show("tequan_effect", lock_spr);
}

void BossTargetPanelData::Init(const Value& param)
{
    // The layer is only remembered here. It can be selected once the reply has brought the layers,
    // in ShowTaskTypeTagItem.
    initShowType = numberIn(param, initShowType);
    Global::mInterClient->LuaMsg("BossTarget", 102, "");
}

void BossTargetPanelData::ShowAll(const Ref<BossTarget::S_C_BossTargetPanel>& all)
{
    privilege = all->nPrivilegeId;
    taskNodeDic.clear();
    for (const Ref<BossTargetNode>& task : all->list) {
        const Ref<BossTargetTaskDB> row = JsonDB::Get_BossTargetTaskDB(task->nTaskId);
        // Targets without a table row must stay out of the map, because InitTaskData reads the row
        // without a check.
        if (!row || task->nState == Task::Claimed)
            continue;
        if (!taskNodeDic.has(row->_belongType))
            taskNodeDic.set(row->_belongType, {});
        taskNodeDic.at(row->_belongType).add(task);
    }
    ShowTaskTypeTagItem();
}

// Lists the layers. The player stays on his layer as long as it has targets.
void BossTargetPanelData::ShowTaskTypeTagItem()
{
    const List<int32_t> layers;
    for (const auto& layer : taskNodeDic)
        layers.add(layer.key);
    // Sorting also settles the fallback below: layers[0] is the lowest layer that has targets.
    layers.sort();
    showRows(layer_grid, layer_pref, layers, [this](BossTargetLayerItemData& tab, int32_t layer) {
        tab.InitData(layer);
        tab.SetRedPointState(CheckLayerRedPoint(layer));
        tab.clicked = {this, [this, layer] { SelectLayerItem(layer); }};
    });
    layer_sv->resetPosition();
    // The layer asked for counts once. After Init with 3 the first list selects 3, and the
    // exchange leaves -1, so that later lists go by curShowType.
    const int32_t asked = std::exchange(initShowType, -1);
    if (asked >= 0)
        SelectLayerItem(asked);
    else if (layers.contains(curShowType) || layers.empty())
        SelectLayerItem(curShowType);
    else
        SelectLayerItem(layers[0]);
}

void BossTargetPanelData::SelectLayerItem(int32_t layer)
{
    curShowType = layer;
    for (const auto& tab : shownRows<BossTargetLayerItemData>(layer_grid))
        tab->Select(tab->layer() == layer);
    ShowTaskItem();
}

void BossTargetPanelData::ShowTaskItem()
{
    // The clone keeps the sorting away from the list that the map holds.
    const Tasks tasks = taskNodeDic.get(curShowType).clone();
    tasks.sort(comesBefore);
    showRows(task_grid, task_pref, tasks,
             [this](BossTargetTaskItemData& row, const Ref<BossTargetNode>& task) {
                 row.InitTaskData(task);
                 // The id is copied into the callback, which therefore doesn't depend on the node;
                 // UpdateTaskItem may replace that node in the map.
                 row.claimed = {this, [this, id = task->nTaskId] { claim(id); }};
             });
    task_sv->resetPosition();
}

void BossTargetPanelData::claim(int32_t task)
{
    // Each target has a slot of its own, so a claim under way holds back a second tap on the same
    // target but not on another.
    if (!claiming[task].ask())
        return;
    const auto request = make<BossTarget::C_S_GetBossTargetAward>();
    request->nPrivilegeId = privilege;
    request->nTaskId = task;
    Global::SendLuaMsg("BossTarget", 103, request);
}

bool BossTargetPanelData::CheckLayerRedPoint(int32_t layer) const
{
    return std::ranges::any_of(taskNodeDic.get(layer).view(),
                               [](const auto& task) { return task->nState == Task::Complete; });
}

void BossTargetPanelData::ShowClaimed(const Ref<BossTarget::S_C_GetBossTargetAwardResult>& result)
{
    // A result for another privilege is ignored, since its targets aren't those of the list shown.
    if (result->nPrivilegeId == privilege)
        UpdateTaskItem(result->list);
}

void BossTargetPanelData::ShowProgress(const Ref<BossTarget::S_C_UpdateBossTargetTask>& progress)
{
    UpdateTaskItem(progress->list);
}

// Shows targets that have changed. If the layer of a target has no tab yet, the target waits for
// the next full list.
void BossTargetPanelData::UpdateTaskItem(const Tasks& changed)
{
    for (const Ref<BossTargetNode>& task : changed) {
        const Ref<BossTargetTaskDB> row = JsonDB::Get_BossTargetTaskDB(task->nTaskId);
        if (!row || !taskNodeDic.has(row->_belongType))
            continue;
        const Tasks& tasks = taskNodeDic.at(row->_belongType);
        // The old node goes first, so a target isn't listed twice. One that turns from Running to
        // Complete is replaced, and one that turns to Claimed is removed and not added again.
        tasks.removeIf([&](const auto& known) { return known->nTaskId == task->nTaskId; });
        if (task->nState != Task::Claimed)
            tasks.add(task);
    }
    ShowTaskItem();
    // The changed targets may belong to any layer, so every tab is checked, while rows are redrawn
    // for the selected layer alone.
    for (const auto& tab : shownRows<BossTargetLayerItemData>(layer_grid))
        tab->SetRedPointState(CheckLayerRedPoint(tab->layer()));
}
