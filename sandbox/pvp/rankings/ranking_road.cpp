/*
 * Plays a scripted visit to the ranking windows: the opening chart, its second page, then the
 * charts of power and couples, and somebody's details and mount. The steps depend on their order,
 * since a tap needs the window that the step before has opened.
 */
#include "sandbox/pvp/rankings/ranking_road.h"

#include "pvp/rankings/new_ranking3d_item_data.h"

// Rows that exist but are hidden don't count, so a row left over from another chart can't pass for
// a visible one.
static bool hasRow(int32_t place)
{
    for (const auto& row : findNode("UI")->allBelow<NewRanking3DItemData>())
        if (row->rank == place && row->node()->activeInTree())
            return true;
    return false;
}

Routine RankingsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/排行");
    co_await see("label_myRank_lbl", "第1名");
    co_await picture("levels");
    co_await tap("btn_look1_spr");
    co_await see("这就是你自己");

    co_await drag("ranking3dpanel/顾惜朝", {0, 400});
    // ChartServer sends ten rows to a page, so place 15 can't come from the first.
    co_await expect("the second page", [] { return hasRow(15); });
    co_await picture("second-page");

    co_await tap("ranking3dpanel/战力榜");
    co_await see("ranking3dpanel/label_pararm3Title_lbl", "战力");
    co_await tap("ranking3dpanel/石中玉");
    co_await see("label_name_lbl", "石中玉");
    co_await picture("power");

    co_await tap("ranking3dpanel/社交");
    co_await tap("ranking3dpanel/仙侣榜");
    co_await see("ranking3dpanel/heart");
    co_await picture("couples");
    co_await tap("btn_look2_spr");
    co_await see("rankdetailpanel/帮会");
    co_await picture("details");
    co_await tap("bqmenu/坐骑");
    co_await see("viewingmountbasepanel/lv_lbl", "8");
    co_await picture("mount");
}
