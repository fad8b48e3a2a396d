/*
 * Lists the rewards of each sweep and reveals them one at a time. The rows are built and filled in
 * full first, then hidden and brought back by a routine that grows each item in turn and keeps the
 * newest row in view.
 */
#include "tasks/storyline/chapters/storyline_sweep_panel.h"

#include "core/global.h"
#include "engine/animation/tween.h"
#include "items/recycle/row_rewards.h"
#include "messages/copy_checkpoint.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void StorylineSweepRow::SetInfo(const Ref<copy_checkpoint::SweepNode>& run, int32_t index)
{
    // Runs are counted from 0 here but shown from 1.
    number_lbl->setText(Global::GetTip("StorylineSweepPanel_SweepLabel", index + 1));
    showRewardsInRow(sweepAward_grid, run->items);
}

void StorylineSweepPanel::Init(const Value& param)
{
    if (param)
        commonAwardInfos = param.to<List<Ref<copy_checkpoint::SweepNode>>>();
}

void StorylineSweepPanel::onStart()
{
    title->setText(Global::GetTip("StorylineSweepPanel_Title"));
    rewardScrollView->setVerticalBar(awardScrollBar);
    showRows(rewardsGrid, sweepItem, commonAwardInfos, &StorylineSweepRow::SetInfo);
    rewardScrollView->resetPosition();
    startRoutine(DoAnim());
}

void StorylineSweepPanel::OnClickClose()
{
    UIManager::Close("sotrylinesweeppanel");
}

Routine StorylineSweepPanel::DoAnim()
{
    constexpr int32_t rowsInView = 4;
    constexpr float popSeconds = 0.1f, rowPause = 0.05f;
    const List<Ref<StorylineSweepRow>> rows = shownRows<StorylineSweepRow>(rewardsGrid);
    // All rows are hidden before the first wait, so the finished list is not seen ahead of its
    // reveal.
    for (const Ref<StorylineSweepRow>& row : rows)
        row->node()->setActive(false);
    co_await nextFrame();
    for (int32_t i = 0; i < rows.size(); ++i) {
        const List<Ref<Node>> cells = rows[i]->sweepAward_grid->node()->children();
        // The items shrink to nothing while their row is still hidden; after activation they would
        // show at full size for a moment.
        for (const Ref<Node>& cell : cells)
            cell->setLocalScale({});
        rows[i]->node()->setActive(true);
        // The rows at index 0 to 3 fit the view, so scrolling starts with index 4.
        if (i >= rowsInView)
            scrollToEnd();
        for (const Ref<Node>& cell : cells) {
            Tweens::scale(cell, {1, 1, 1}, popSeconds);
            // Waits for each item to finish growing, so a row with three items takes 0.35 seconds
            // including its pause.
            co_await seconds(popSeconds);
        }
        co_await seconds(rowPause);
    }
}

void StorylineSweepPanel::scrollToEnd()
{
    // The bar has to take in the row just activated before its value is read.
    rewardScrollView->updateBars();
    const Ref<ScrollBar> bar = awardScrollBar;
    if (bar->value() < 1)
        Tweens::number([=] { return bar->value(); }, [=](float to) { bar->setValue(to); }, 1, 0.3f,
                       bar);
}
