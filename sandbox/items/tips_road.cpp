/*
 * Plays through the bag with prepared items and checks what the tips say. The exhibits are handed
 * out before the bag is opened, then the material and the box are tried, and at last two weapons
 * are compared and exchanged. The counts and names expected here follow from the exhibits, so a
 * change there must be made here too.
 */
#include "sandbox/items/tips_road.h"

#include "sandbox/items/belongings_server.h"
#include "sandbox/items/tip_exhibits.h"
#include "sandbox/tour/finger.h"

using namespace sandbox;

Routine TipsRoad::travel()
{
    co_await enterWithEmptyBag();
    handOutExhibits();
    co_await tap("背包");
    co_await lookAtMaterials();
    co_await compareWeapons();
}

void TipsRoad::handOutExhibits()
{
    using namespace tipExhibits;
    // Each item goes to its own position, so those with negative ones are worn at once.
    for (const Belongings::Item& exhibit : all())
        part<BelongingsServer>().put(player(), exhibit->pos, exhibit);
    const Role& role = *player().role;
    // The gems belong to a slot, not to the item. For job 100 its key is 10000 + 4 = 10004.
    player().reply(Id::cNotifyGemStonePosChange, role.object(), role.job * 100 - WornWeapon,
                   gemPower, gems[0], gems[1], gems[2], gems[3], gems[4], neededVips[0],
                   neededVips[1], neededVips[2], neededVips[3], neededVips[4]);
}

Routine TipsRoad::lookAtMaterials()
{
    constexpr int32_t crystal = 7001, box = 7002;
    co_await tapCell(crystal);
    co_await see("matNum", "12");
    co_await picture("material");
    co_await tap("matitemtip/获取");
    co_await picture("sources");
    co_await tap("matitemtip/副本");
    co_await seeGone("matName");
    co_await see("剧情副本");
    co_await tap("closeBtnSprite");

    co_await tapCell(box);
    co_await see("matName", "铁匠的宝箱");
    co_await seeGone("matGTGrid");
    co_await picture("box");
    co_await tap("matitemtip/使用");
    // The player had 12 crystals, so the opened box must have added two.
    co_await expectHeld(crystal, 14);
    co_await picture("opened");
    co_await tap("getitemeffect/btnGo");
}

Routine TipsRoad::compareWeapons()
{
    constexpr int32_t worn = 20202, better = 20304;
    co_await tapCell(better);
    co_await see("mainEquipName", "赤霄剑");
    co_await see("secEquipName", "青锋剑+13");
    co_await picture("compared");
    co_await drag("secEquipSV", {0, 250});
    co_await picture("gems");
    co_await tap("matitemtip/穿戴");
    // The old weapon returns to the bag, where the next step taps it.
    co_await expectHeld(worn, 1);

    co_await tapCell(worn);
    // Both names are read in one condition, since the +13 must have left the old sword and reached
    // the new one at the same time.
    co_await expect("the better sword has taken over the strength", [] {
        return Finger::read("mainEquipName") == "青锋剑" &&
               Finger::read("secEquipName") == "赤霄剑+13";
    });
    co_await picture("exchanged");
    co_await tap("mainEquipTipObj/close_btn");
    co_await seeGone("mainEquipName");
}
