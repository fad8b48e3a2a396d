/*
 * Walks through the panels of the god powers: the player puts on better pieces, strengthens one
 * and raises its phase. He starts with an empty bag, so that each lack of material shows up before
 * the material is given or bought, and so that the counts at the end are exact. Each step waits
 * for what the one before it shows.
 */
#include "sandbox/growth/god_powers/god_power_road.h"

Routine GodPowersRoad::travel()
{
    constexpr int32_t gem = 8891, marrow = 8892, staffOfThirdPhase = 400201, staffOfFrost = 402001;
    co_await enterWithEmptyBag();
    co_await tap("downcontroller/Switch");
    co_await picture("the-way");
    co_await openFunction("神力");
    co_await see("godpowerequippanel/2阶雷霆套装(8/8)");
    co_await picture("worn");
    co_await tap("godpowertab/星辰");
    co_await see("神力达到2500后开启");
    // The power is read before the staff is given, so that seeMorePower has the old value to
    // compare with.
    const int64_t power = fightPower();
    give(staffOfThirdPhase, 1);
    co_await tap("place1/betterBtn");
    co_await seeMorePower(power);
    co_await picture("a-better-piece");
    co_await tap("godpowertab/寒霜");
    co_await see("godpowerequippanel/穿戴神力装备后获得属性");
    give(staffOfFrost, 1);
    co_await tap("place1/dressBtn");
    co_await seeGone("godpowerequippanel/穿戴神力装备后获得属性");
    co_await picture("the-third-power");
    co_await tap("godpowertab/雷霆");

    co_await tap("upgrade_btn");
    co_await see("godpowerequipupphasepanel/strengthen_go");
    co_await tap("strengthen_btn");
    co_await see("神力晶不足");
    co_await picture("no-gems");
    // The gems come only after the refusal has been seen, so the road shows both outcomes of the
    // same button.
    give(gem, 9);
    co_await seconds(1);
    co_await tap("strengthen_btn");
    co_await see("godpowerequipupphasepanel/level_lbl", "+1");
    co_await picture("strengthened");

    co_await tap("godpowerequipupphasepanel/upPhaseTag_spr");
    co_await see("godpowerequipupphasepanel/已满");
    co_await tap("godpowerpart/雷霆神铠");
    co_await tap("upPhase_btn");
    co_await see("神力髓不足");
    co_await picture("no-marrow");
    co_await tap("upCost_grid/pubitemblueprint");
    co_await tap("matitemtip/神力商店");
    co_await see("godpowershoppanel");
    co_await picture("shop");
    co_await tap("godpowergoods/神力髓");
    co_await see("buysellpanel");
    co_await tap("buysellpanel/最大");
    co_await picture("how-many");
    co_await tap("buysellpanel/购买");
    // The bag had no marrow, so all 10 come from this purchase. Raising the phase below uses 4 and
    // leaves 6.
    co_await expectHeld(marrow, 10);
    co_await tap("godpowershoppanel/close_btn");
    co_await tap("upPhase_btn");
    co_await see("godpowerequipupphasepanel/已满");
    co_await expectHeld(marrow, 6);
    co_await picture("next-phase");
}
