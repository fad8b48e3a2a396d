/*
 * Plays through the realm panel as a player would: a refused rise, a purchase of missed essence,
 * and two rises, the second of them into a new realm.
 */
#include "sandbox/growth/realm/cultivation_roads.h"

#include "protocol/records/character.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

Routine CultivationRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("角色");
    co_await tap("bqmenu/境界");
    co_await see("label_upLevel_lbl", "炼气  九阶");
    co_await picture("realm");
    co_await tap("提升境界");
    co_await see("真元不足，无法提升境界");
    savePicture("too-little-essence");
    const int64_t power = fightPower();
    co_await tap("找回真元");
    co_await tap("realmitem/找回");
    co_await see("是否花费60元宝（不足时以钻石补足），找回30点真元？");
    co_await picture("price");
    co_await tap("确定");
    // The 90 points from makeVeteran and the 30 bought back make 120, while the rise needs 110.
    co_await see("mPoint", "120/110");
    co_await tap("提升境界");
    co_await see("label_upLevel_lbl", "炼气  十阶");
    co_await seeMorePower(power);
    // This writes to the server's state and sends nothing, so the road leaves the tab and returns
    // before the next rise.
    player().role->state<Cultivation>().found += 200;
    co_await tap("bqmenu/角色");
    co_await tap("bqmenu/境界");
    co_await tap("提升境界");
    co_await see("label_upLevel_lbl", "筑基  一阶");
    co_await picture("next-realm");
    co_await tap("closeBtnSprite");
    co_await expect("his new realm above his head", [] { return world::self()->mRealm == 2; });
    co_await picture("in-the-world");
}
