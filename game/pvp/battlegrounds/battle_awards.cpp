/*
 * Draws the previews of battle rewards, tier by tier. Both panels get their tiers through Init and
 * show them with the same row type, MatchPreviewAwardItemData, which switches between the rewards
 * and a text for an empty tier. One panel takes a map with a tip and exactly places three tiers,
 * while the other takes the bare list and arranges five groups by which of them are empty.
 */
#include "pvp/battlegrounds/battle_awards.h"

#include "core/global.h"
#include "items/cells/item_cells.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using FuBenDisplayInfo::otherReward;
using Tiers = List<Ref<otherReward>>;

void MatchPreviewAwardItemData::Init(const Ref<otherReward>& reward, int32_t tipType)
{
    const bool isEmpty = reward->itemList.empty();
    normal_go->setActive(!isEmpty);
    empty_go->setActive(isEmpty);
    desp_lbl->setText(reward->strAwardDes);
    // 0 picks the plain key TIP_MATCH_PREVIEW_TOP, and 1 picks TIP_MATCH_PREVIEW_TOP1.
    const Text kind = tipType < 1 ? "" : std::to_string(tipType);
    empty_lbl->setText(Global::GetTip("TIP_MATCH_PREVIEW_TOP" + kind));
    showRewards(award_grid, reward->itemList);
}

void MatchPreviewAwardPanelData::Init(const Value& param)
{
    constexpr int32_t shown = 3;
    const auto preview = param.to<ValueMap>();
    downLabel_lbl->setText(preview.get("tipText", Text()).to<Text>());
    const auto tiers = preview.get("awardList").to<Tiers>();
    // The tiers are read by fixed index below, so a shorter list shows the tip alone. Tiers after
    // the third are ignored.
    if (tiers.size() < shown)
        return;
    showRows(
        up_grid, awardItem_pref, Tiers{tiers[0], tiers[1]},
        [](MatchPreviewAwardItemData& row, const Ref<otherReward>& tier) { row.Init(tier, 0); });
    showRows(down_tf, awardItem_pref, 1)[0]->Init(tiers[2], 0);
}

void MatchPreviewAwardPanelData::Close()
{
    UIManager::Close("matchpreviewawardpanel");
}

// Shows the groups of rewards in two columns. An empty group is left out, or stands behind the next
// one.
void PanguPreviewAwardPanelData::Init(const Value& param)
{
    constexpr int32_t groups = 5;
    const auto tiers = param.to<Tiers>();
    if (tiers.size() < groups)
        return;
    const auto hasItems = [&](int32_t group) { return !tiers[group]->itemList.empty(); };
    const auto show = [&](const Ref<Grid>& grid, const List<int32_t>& shown) {
        showRows(grid, awardItem_pref, shown, [&](MatchPreviewAwardItemData& row, int32_t group) {
            row.Init(tiers[group], group == 1 ? 1 : 0);
        });
    };
    // Group 1 keeps its row even when empty, but then moves behind group 2, while groups 0 and 3
    // vanish when empty. With 0, 1 and 3 empty, the upper grid shows 2, 1 and the lower one only
    // 4.
    const List<int32_t> upper = hasItems(1) ? List<int32_t>{1, 2} : List<int32_t>{2, 1};
    if (hasItems(0))
        upper.insert(0, 0);
    show(up_grid, upper);
    show(down_grid, hasItems(3) ? List<int32_t>{3, 4} : List<int32_t>{4});
}

void PanguPreviewAwardPanelData::Close()
{
    UIManager::Close("pangupreviewawardpanel");
}
