/*
 * Shows one activity box and handles taps on it. SetInfo ties the box to its table row and icon,
 * and SetState sets the glow and the tick. ClickReward goes by the stored state: it claims a box
 * that is ready and otherwise shows the item's tips.
 */
#include "activities/daily/daily_active_item.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "tables/Activity_rewardDB.h"
#include "ui/kit/award_button.h"

void DailyActiveItemData::SetInfo(const Ref<Activity_rewardDB>& box)
{
    box_ = box;
    label_ActiveNum_lbl->setText(box->_reward_name);
    const List<DBVector2> reward = TableText::pairs(box->_reward_id, '|', '#');
    // Only the first pair is shown. If the text holds no pairs, it is read as a bare item id with
    // a count of 1.
    typeId_ = reward.empty() ? BQUtil::ParseInt(box->_reward_id) : reward[0]._key;
    showItem(icon_tf, typeId_, reward.empty() ? 1 : reward[0]._value, [this](ItemParam& icon) {
        icon.BgClick = {Ref(this), [this](const auto&) { ClickReward(); }};
    });
    // A newly set box starts from state 0, so a reused one doesn't keep the glow or tick of its
    // predecessor.
    SetState(0);
}

void DailyActiveItemData::SetState(int32_t state)
{
    state_ = state;
    glow_.show("richanghuoyue_effect", Go_Effect, awardOf(state) == Award::ToClaim);
    go_Tips->setActive(awardOf(state) == Award::Claimed);
}

void DailyActiveItemData::ClickReward()
{
    Global::OpenCloseSound();
    if (awardOf(state_) != Award::ToClaim)
        Global::ShowItemTips(typeId_);
    else if (claiming_.ask())
        Global::mInterClient->LuaMsg("activitywindow", 300, std::to_string(box_->_id));
}
