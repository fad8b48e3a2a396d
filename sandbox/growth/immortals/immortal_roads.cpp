/*
 * Tries to raise a hole without jade and is refused, then gets five pieces and raises it from 0%
 * to 5%.
 */
#include "sandbox/growth/immortals/immortal_roads.h"

Routine ImmortalsRoad::travel()
{
    constexpr int32_t jade = 8481;
    co_await enterWithEmptyBag();
    co_await openFunction("角色");
    co_await tap("bqmenu/仙府");
    co_await see("xianyuanitem/state_lbl", "0%");
    co_await picture("holes");
    co_await tap("xianyuanitem/operate_btn");
    co_await see("仙灵玉不足");
    savePicture("no-jade");
    give(jade, 5);
    // The power is noted before the tap, as seeMorePower compares with it.
    const int64_t power = fightPower();
    co_await tap("xianyuanitem/operate_btn");
    co_await see("xianyuanitem/state_lbl", "5%");
    co_await seeMorePower(power);
    co_await picture("risen");
    co_await tap("xianyuanitem/升级");
    co_await see("look/mName");
    co_await picture("its-system");
}
