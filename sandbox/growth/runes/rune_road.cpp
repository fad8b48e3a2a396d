/*
 * Plays through the rune panel: a raise refused for lack of stones, a look at their sources, a
 * successful raise, and the glyph page with a locked entry.
 */
#include "sandbox/growth/runes/rune_road.h"

Routine RunesRoad::travel()
{
    constexpr int32_t stone = 8791;
    co_await enterWithEmptyBag();
    co_await openFunction("炼丹");
    co_await tap("bqmenu/符文");
    co_await tap("runeitem/生命符文");
    co_await tap("levelup_btn");
    co_await see("升级材料不足");
    co_await picture("no-stone");
    co_await tap("costItem/mQua");
    co_await see("matitemtip");
    co_await picture("where-stones-come-from");
    co_await tap("matitemtip/close_btn");
    give(stone, 9);
    co_await tap("levelup_btn");
    // Of the 9 stones given, the raise uses 6.
    co_await expectHeld(stone, 3);
    co_await picture("raised");
    co_await tap("bqmenu/雕文");
    co_await see("runeitem/350级解锁");
    co_await picture("glyphs");
}
