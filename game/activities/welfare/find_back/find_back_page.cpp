/*
 * Receives the list of missed activities, shows a row for each and passes the player's choice of
 * way to one of two dialogs. ShowList joins each entry of the server to its table row, sums what
 * each way brings back into tallies and keeps the two total prices; findAll reads both later. A
 * row sends nothing itself: it climbs to the page and has the dialog for one activity opened
 * there. A new list also renews a dialog that is open, so the list must be fully stored before the
 * dialogs are touched.
 */
#include "activities/welfare/find_back/find_back_page.h"

#include "activities/welfare/find_back/find_back_dialogs.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/Activitywindow.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/ActivitywindowDB.h"
#include "ui/kit/show_rows.h"

using namespace Activitywindow;

// Adds to what is already in amounts. With "19001#1000" and 3 times, type 19001 grows by 3000.
// Entries of other types than the four are skipped, and the product is taken in 64 bits.
void FindBackTally::add(const Text& resources, int32_t times)
{
    constexpr int32_t honour = 19000, experience = 19001, glory = 19007;
    constexpr int32_t silver = InterMsg::InterItemDef::ITEM_GOLD_ID;
    for (const DBVector2& one : TableText::pairs(resources, '|', '#'))
        for (const int32_t resource : {honour, experience, glory, silver})
            if (one._key == resource)
                amounts[resource] += int64_t(one._value) * times;
}

static Rewards firstRewards(Rewards rewards)
{
    // Entries past the fourth are dropped; the first four keep their order.
    constexpr size_t room = 4;
    if (rewards.entries.size() > room)
        rewards.entries.resize(room);
    return rewards;
}

// Keeps both objects, because the dialog needs them when the player taps later. The prices are for
// all missed times together: 3 times at 500 gold show as 1500.
void TaskZhaoHuiItemData::GetData(const Ref<ActivitywindowDB>& activity,
                                  const Ref<FindBackData>& missed)
{
    activity_ = activity;
    missed_ = missed;
    const int64_t times = missed->nUnDoneNum;
    ConName->setText(activity->_name);
    times_lbl->setText(std::to_string(times));
    ylLab->setText(StringHelper::GetMoneyShortNum(times * activity->_need_gold));
    xyLab->setText(std::to_string(times * activity->_need_diamond));
    showRewards(mGetBack_Parant,
                firstRewards(findBackRewards(*activity, *missed, FindBackWay::Diamonds)));
}

// Shows the amounts for a single time and leaves activity_ and missed_ as they were.
void TaskZhaoHuiItemData::SetShowItem(int32_t id, const Ref<ActivitywindowDB>& activity)
{
    Rewards rewards;
    for (const DBVector2& one : TableText::pairs(activity->_perc_100_resource, '|', '#'))
        rewards.entries.push_back({one._key, one._value});
    showRewards(mGetBack_Parant, firstRewards(rewards));
}

void TaskZhaoHuiItemData::ZhaoHui()
{
    offer(FindBackWay::None);
}

void TaskZhaoHuiItemData::Gold_Click()
{
    ReBack_click("1");
}

void TaskZhaoHuiItemData::Diamonds_Click()
{
    ReBack_click("2");
}

void TaskZhaoHuiItemData::ReBack_click(const Text& kind)
{
    offer(kind == "1"   ? FindBackWay::Gold
          : kind == "2" ? FindBackWay::Diamonds
                        : FindBackWay::None);
}

void TaskZhaoHuiItemData::offer(FindBackWay way)
{
    // The row must hang below the page in the node tree, since the dialog is found through it.
    node()->above<ZhaoHuiPanelData>()->backItem->SetData(activity_, missed_, way);
}

void ZhaoHuiPanelData::onCreate()
{
    listen(5, 2, &ZhaoHuiPanelData::ShowList);
}

void ZhaoHuiPanelData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("activitywindow", 100, "400"); });
}

// Lists the missed activities. An id that the table doesn't have among them is left out.
void ZhaoHuiPanelData::ShowList(const Ref<FindBack_panel>& list)
{
    // Both ends belong to the range, so 400 and 499 are still listed.
    constexpr int32_t firstMissed = 400, lastMissed = 499;
    const List<Missed> missed;
    // add() only ever adds, so without this a second list would double the sums.
    tallies.clear();
    for (const Ref<FindBackData>& told : list->listFindBack) {
        const Ref<ActivitywindowDB> row = JsonDB::ActivitywindowDBDict.get(told->nId);
        if (!row || row->_id < firstMissed || row->_id > lastMissed)
            continue;
        missed.add({row, told});
        tallies[FindBackWay::Free].add(row->_perc_40_resource, told->nUnDoneNum);
        tallies[FindBackWay::Gold].add(row->_perc_70_resource, told->nUnDoneNum);
        tallies[FindBackWay::Diamonds].add(row->_perc_100_resource, told->nUnDoneNum);
    }
    wuZhaoHui->setActive(missed.empty());
    zhaoHui->setActive(!missed.empty());
    // The totals are the server's own and aren't summed from the rows. They must be set before
    // renewQuestions, which may read them through findAll.
    mAll_gold = list->nNeedMoney;
    mAll_diamond = list->nDiamond;
    yl_lbl->setText(StringHelper::GetMoneyShortNum(mAll_gold));
    xy_lbl->setText(std::to_string(mAll_diamond));
    showRows(m_ItemGrid, row_pref, missed, [](TaskZhaoHuiItemData& row, const Missed& one) {
        row.GetData(one.first, one.second);
    });
    renewQuestions(missed);
}

// Renews the open dialogs, because the prices may have changed. If there is nothing left to bring
// back, they close.
void ZhaoHuiPanelData::renewQuestions(const List<Missed>& missed)
{
    // Searches by id, because each list comes with its own FindBackData objects.
    const auto asked = std::ranges::find_if(
        missed.view(), [this](const Missed& one) { return backItem->asksAbout(one.first->_id); });
    // With an empty list this is reached even if no dialog is open. Otherwise the dialog gets the
    // new objects and keeps its way.
    if (asked == missed.view().end())
        backItem->Colse();
    else
        backItem->SetData(asked->first, asked->second, backItem->way());
    if (missed.empty())
        ReBackPanel->Colse();
    else if (ReBackPanel->way() != FindBackWay::None)
        findAll(ReBackPanel->way());
}

void ZhaoHuiPanelData::findAll(FindBackWay way)
{
    // The free way falls to the last case and costs 0.
    const int64_t price = way == FindBackWay::Gold       ? mAll_gold
                          : way == FindBackWay::Diamonds ? mAll_diamond
                                                         : 0;
    ReBackPanel->choose(way, price, tallies[way]);
}

// clang-format off
void ZhaoHuiPanelData::Free_Click() { findAll(FindBackWay::Free); }
void ZhaoHuiPanelData::Gold_Click() { findAll(FindBackWay::Gold); }
void ZhaoHuiPanelData::Diamonds_Click() { findAll(FindBackWay::Diamonds); }
// clang-format on
