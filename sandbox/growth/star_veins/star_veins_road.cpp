/*
 * Plays a veteran's way through the star veins: he lights a star, breaks through with a whole
 * page, and lets the stars be lit by themselves until that fails. It relies on the pages and
 * materials from StarVeinServer::makeVeteran.
 */
#include "sandbox/growth/star_veins/star_veins_road.h"

Routine StarVeinsRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("炼丹");
    co_await tap("bqmenu/星脉");
    co_await see("starveinpanel/up_btn");
    co_await picture("page");
    co_await tap("upLvlItemsParent_grid/7652/choice");
    co_await tap("starveinpanel/up_btn");
    // The veteran's second page starts with level 4.
    co_await see("starMobj/5/lighton");
    co_await picture("lit");
    co_await tap("icon_grid/1/starspr");
    co_await tap("starveinpanel/topo_btn");
    co_await see("baifenbi_lbl", "5.00%");
    co_await picture("broken-through");
    co_await tap("加成属性");
    co_await picture("bonus");
    co_await tap("tmdk/close_btn");
    co_await tap("icon_grid/2/starspr");
    co_await tap("starveinpanel/auto_btn");
    co_await see("材料或等级不足");
    // The caption shows that the automatic lighting has stopped.
    co_await see("starveinpanel/auto_btn/caption", "自动提升");
    co_await picture("run-out");
    co_await tap("总属性");
    co_await picture("total");
}
