/*
 * Fills one row of the daily window and keeps it current as answers arrive. SetInfo comes first,
 * because the later calls read the stored activity to tell an event from a daily activity. A daily
 * row then gets its counts from SetLimitLabel, while an event gets its red point, state label and
 * button from SetState. Clicks go up to the panel above, which receives the row itself.
 */
#include "activities/daily/daily_item.h"

#include "activities/daily/daily_panel.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "messages/Activitywindow.h"
#include "ui/kit/common_picture.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

// Returns whether progress like "3/3" is complete.
static bool isAllDone(const Text& progress)
{
    // "3/3" is complete and "2/3" isn't. A text that doesn't split into exactly two parts counts
    // as not complete.
    const List<Text> parts = TableText::entries(progress, '/');
    return parts.size() == 2 && BQUtil::ParseInt(parts[0]) == BQUtil::ParseInt(parts[1]);
}

void DailyItemData::SetInfo(const DailyActivity& activity)
{
    constexpr int32_t frame = 68;
    activity_ = activity;
    isFinished_ = false;
    node()->setName(std::to_string(activity.id));
    EquipUtil::SetItemQua(sprite_IconBg_spr, activity.quality, frame);
    showItemPicture(icon_tex, activity.icon);
    label_ActivityName_lbl->setText(activity.name);
    label_State_lbl->setText(activity.isForGuilds ? Global::GetTip("C_union") : "");
    label_Num_lbl->setText(activity.hours);
    label_Active_lbl->setText(activity.remark);
    setCaption(goIn_btn->node(), Global::GetTip("F_join_in"));
    showFinished(false, "R_I_3");
    // This changes nothing for an event, whose red point waits for SetState.
    FreshRedPoint();
}

void DailyItemData::SetLimitLabel(const Ref<Activitywindow::DisplayInfo>& info)
{
    // An event shows its hours and remark in the same two labels, so counts must not overwrite
    // them.
    if (activity_.isEvent)
        return;
    isFinished_ = isAllDone(info->strRightText);
    showFinished(isFinished_, "R_I_3");
    label_Num_lbl->setText(
        fmt::format("{}[831C1C]{}[-]", Global::GetTip("D_I_D_11305"), Text(info->strLeftText)));
    label_Active_lbl->setText(
        fmt::format("{}[2a7138]{}[-]", Global::GetTip("D_I_D_11306"), Text(info->strRightText)));
}

void DailyItemData::SetState(EventState state)
{
    state_ = state;
    redPoint_go->setActive(state == EventState::Open);
    // This replaces the guild mark that SetInfo may have put here. NotYet, NotToday and Over leave
    // the label empty.
    label_State_lbl->setText(state == EventState::Open        ? Global::GetTip("B_F_I_1")
                             : state == EventState::Preparing ? Global::GetTip("IS_Prepare")
                                                              : "");
    const bool isOver = state == EventState::Over;
    showFinished(isOver, "IS_OVER");
    setCaption(goIn_btn->node(), Global::GetTip(isOver ? "IS_OVER" : "F_join_in"));
    // The grey is set both ways, so a row that stops being over gets its colours back.
    Global::SetGreyRecursively(goIn_btn->node(), isOver);
}

void DailyItemData::showFinished(bool isFinished, const char* words)
{
    finishFlag_go->setActive(isFinished);
    finishFlag_lbl->setText(Global::GetTip(words));
    Global::SetGreyRecursively(sprite_IconBg_spr->node(), isFinished);
}

// Shows the red point of a daily activity. An event's red point follows its state.
void DailyItemData::FreshRedPoint()
{
    if (!activity_.isEvent)
        redPoint_go->setActive(RedPointTipsData::HasRedPoint(activity_.redPoint));
}

void DailyItemData::ClickItem()
{
    node()->above<DailyPanelData>()->Describe(Ref(this));
}

void DailyItemData::ClickGoIn()
{
    node()->above<DailyPanelData>()->GoIn(Ref(this));
}
