/*
 * Turns what the server says about activities into values that a window can show. Gifts of a young
 * server come in messages of their own, so activitiesOf and pageOf copy them into the structures
 * of ordinary activities and add texts, pictures and rewards from tables. After that one path
 * serves both kinds: sortGoals puts the goals in order, while numberOf, stateOf and activityItems
 * read them. Nothing is kept between calls.
 */
#include "activities/window/activity_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "messages/GameActivity.h"
#include "messages/SServerGiftSpace.h"
#include "tables/sservergiftDB.h"
#include "tables/sservergift_titleDB.h"

namespace {

using namespace GameActivity;

int32_t rankOf(const Ref<NotifyRewardInfo>& goal, bool claimedLast)
{
    enum { ToClaim = 1, Claimed };
    const int32_t state = stateOf(goal);
    if (state == ToClaim)
        return 0;
    // With claimedLast a claimed goal gives 2 and an open one 1. Without it the claimed goal gives
    // 1 and the open one 2.
    return (state == Claimed) == claimedLast ? 2 : 1;
}

// Colours the number that a goal asks for. In the table it stands in brackets.
Text withNumberInColour(const Text& words)
{
    // For example, 【5】 becomes [b4500f]5[-].
    return replaceAll(replaceAll(words, "【", "[b4500f]"), "】", "[-]");
}

Ref<NotifyRewardInfo> goalOf(const Ref<SServerGiftSpace::goalStates>& told)
{
    const auto goal = make<NotifyRewardInfo>();
    goal->changeInfo = make<NotifyActivityChange>();
    goal->changeInfo->nSubID = told->subID;
    goal->changeInfo->nState = told->goalState;
    const Ref<sservergiftDB> row = JsonDB::sservergiftDBDict.get(told->subID);
    // A goal without a row keeps its number and state, so it can still be listed and sorted, but
    // it has no text and no rewards.
    if (!row)
        return goal;
    goal->despText = withNumberInColour(row->_content);
    for (const Rewards::Entry& reward : Rewards(row->_reward).entries) {
        goal->rewardList.add(make<NotifyItemInfo>());
        goal->rewardList.back()->nTypeid = reward.typeId;
        goal->rewardList.back()->zipNum = int32_t(reward.count);
    }
    return goal;
}

}

Rewards activityItems(const List<Ref<NotifyItemInfo>>& items)
{
    Rewards rewards;
    for (const Ref<NotifyItemInfo>& item : items)
        rewards.entries.push_back({item->nTypeid, item->zipNum});
    return rewards;
}

Text activityTimeLeft(int32_t seconds)
{
    // Zero and negative times count as 1 second.
    const Span span(std::max(seconds, 1));
    return Global::GetTip("H_D_C_D_11387",
                          timePart(span.days, "p_10161") + timePart(span.hours, "T_F_H_10534") +
                              timePart(span.minutes, "P_S_10284") + std::to_string(span.seconds));
}

int32_t numberOf(const Ref<NotifyRewardInfo>& goal)
{
    return goal->changeInfo ? int32_t(goal->changeInfo->nSubID) : 0;
}

int32_t stateOf(const Ref<NotifyRewardInfo>& goal)
{
    return goal->changeInfo ? int32_t(goal->changeInfo->nState) : 0;
}

void sortGoals(const List<Ref<NotifyRewardInfo>>& goals, bool claimedLast)
{
    // Keys are compared by rank first, then by number. Take goal 1 claimed, goal 2 not ready and
    // goal 3 to claim. With claimedLast the keys are (2,1), (1,2) and (0,3), so the order is 3, 2,
    // 1. Without it the numbers count as 0, and the order is 3, 1, 2.
    goals.sort([&](const Ref<NotifyRewardInfo>& one, const Ref<NotifyRewardInfo>& other) {
        const auto key = [&](const Ref<NotifyRewardInfo>& goal) {
            return std::pair(rankOf(goal, claimedLast), claimedLast ? numberOf(goal) : 0);
        };
        return key(one) < key(other);
    });
}

bool IsNeedSort(int32_t activity)
{
    // The ids stand in one text, divided by bars, as in 12|34.
    const Text list = Global::GetGlobalConfig("NEEDSORT_ACTIVITY_IDLIST");
    return std::ranges::any_of(StringHelper::SplitString(list, '|').view(),
                               [=](const Text& id) { return BQUtil::ParseInt(id) == activity; });
}

Ref<NotifyActivitybt> activitiesOf(const Ref<SServerGiftSpace::ActivitybtList>& gifts)
{
    const auto activities = make<NotifyActivitybt>();
    for (const Ref<SServerGiftSpace::btState>& gift : gifts->btList) {
        const auto activity = make<NotifybtInfo>();
        activity->strLua = gift->strLua;
        activity->btID = gift->btID;
        activity->btLock = gift->btLock;
        activity->btPic = "";
        // A gift without a title row still gets its button, with its id and lock.
        if (const Ref<sservergift_titleDB> title =
                JsonDB::sservergift_titleDBDict.get(gift->btID)) {
            activity->btText = title->_name;
            activity->btBG = activity->btPic = std::to_string(title->_jpg);
        }
        activities->btList.add(activity);
    }
    return activities;
}

Ref<NotifyPanelInfo> pageOf(const Ref<SServerGiftSpace::ActivityTotalInfo>& gift)
{
    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    page->nInfo->nID = gift->nID;
    // The window chooses the layout of the page by this number.
    page->nInfo->nType = gift->nChart;
    page->nInfo->nLeftTime = gift->nLeftTime;
    page->nInfo->coinString = gift->infoDesp;
    if (const Ref<sservergift_titleDB> title = JsonDB::sservergift_titleDBDict.get(gift->nID))
        page->nInfo->nDesp = title->_rule;
    for (const Ref<SServerGiftSpace::goalStates>& goal : gift->gsList)
        page->rewardInfo.add(goalOf(goal));
    return page;
}
