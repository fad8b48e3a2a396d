/*
 * Plays through the pages of spirit equipment by tapping their widgets and waiting for the texts
 * that should appear. The steps build on one another: wear() puts the blue sword on, purify()
 * raises that sword to the highest level, and decompose() clears out spare pieces and puts on the
 * purple sword. Pieces and dust are handed to the player directly, without being earned in play.
 */
#include "sandbox/equipment/spirit/spirit_road.h"

#include "core/events/event_bus.h"
#include "sandbox/equipment/spirit/spirit_server.h"

using namespace sandbox;

namespace spirits {
constexpr int32_t weaponPlace = 6004, ordinarySword = 20405;
constexpr int32_t blueSword = 130000, purpleSword = 130001, blueArmour = 131000,
                  blueHelmet = 132000;
constexpr int32_t dust = 7801;
}

Routine SpiritEquipmentRoad::travel()
{
    using namespace spirits;
    co_await enterWithEmptyBag();
    // The ordinary sword at -4 pairs with spirit place 6004, since SpiritServer looks for the
    // ordinary piece at -place % 100.
    part<BelongingsServer>().put(player(), -4, Belongings::makeItem(ordinarySword));
    part<BelongingsServer>().put(player(), 0, Belongings::makeItem(blueSword));
    co_await wear();
    co_await purify();
    co_await decompose();
}

Routine SpiritEquipmentRoad::wear()
{
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("锻造");
    co_await tap("灵装");
    co_await see("noAttrTips_go");
    co_await picture("better-piece");
    co_await tap("upIcon_btn");
    co_await see("attrGrid_grid");
    // Asks the role's belongings, not the page.
    co_await expect("the sword is worn", [this] {
        return bool(player().role->state<Belongings>().at(spirits::weaponPlace));
    });
    co_await picture("worn");
    co_await tap("SkillBuffGrid_grid/item_btn");
    co_await picture("skill");
    co_await tap("spiritequipskilltippanel/bg_btn");
}

Routine SpiritEquipmentRoad::purify()
{
    using namespace spirits;
    co_await tap("equipGrid_grid/spiritEquipBg_spr");
    co_await tap("matitemtip/精炼");
    // The first step is certain, so the single try with dust below must give +1.
    co_await see("rate_lbl", "100%");
    co_await tap("精炼一次");
    co_await see("精炼材料不足");
    co_await picture("no-dust");

    give(dust, 40);
    co_await tap("精炼一次");
    co_await see("selectItemTrans_tf/spiritEquipLvl_lbl", "+1");
    savePicture("purified");
    co_await tap("refineAuto_btn");
    co_await see("autoLabel_lbl", "取消");
    savePicture("automatic");
    co_await see("selectItemTrans_tf/spiritEquipLvl_lbl", "+3");
    // SpiritServer::purify() sends these words when asked to go beyond the last level.
    co_await see("这件灵装已精炼到最高等级");
    co_await see("已满");
    co_await picture("highest");
    co_await tap("Pos6004/iconBg_spr");
    co_await see("matitemtip/mainEquipName", "青木剑灵+3");
    co_await picture("tip");
    MsgDispatch::SendMsg("MatItemTip_Close_Tip");
}

Routine SpiritEquipmentRoad::decompose()
{
    using namespace spirits;
    co_await tap("Pos6006/bg_spr");
    co_await see("前往首领");
    co_await picture("empty-place");
    for (const int32_t type : {blueSword, purpleSword, blueArmour, blueHelmet})
        give(type, 1);
    // Puts a purified piece in the bag, one of the cases that the question below names.
    part<BelongingsServer>().put(player(), 50, SpiritServer::purified(blueSword, 2));
    co_await realSeconds(3);
    co_await tap("紫色");
    co_await picture("marked");
    co_await tap("一键分解");
    co_await see("其中有珍贵或精炼过的灵装，确定要分解吗？");
    co_await picture("confirm");
    co_await tap("确定");
    co_await expectHeld(blueSword, 0);
    // The purple sword has outlasted the decomposing; once worn, it leaves the bag, so none is
    // held.
    co_await tap("bagItemTrans_tf/upIcon_btn");
    co_await expectHeld(purpleSword, 0);
    co_await picture("decomposed");
}
