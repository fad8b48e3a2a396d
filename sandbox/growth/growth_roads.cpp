/*
 * Plays the growth windows as a player would: each road prepares the role on the server, opens a
 * system's page, taps through it and waits for the texts that should appear. Several roads give
 * goods in exact numbers, so that what is left shows what was spent. Prepared state is written
 * straight into the role; when a road changes a system's stage or the palace climb with the page
 * already open, it goes to another tab and back before it looks again.
 */
#include "sandbox/growth/growth_roads.h"

#include "dungeons/experience/experience_panel_logic.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"

using namespace sandbox;

namespace growthGoods {
constexpr int32_t mountFood = 8101, starPill = 8121, breakStone = 8131, dew = 8132, scroll = 8151;
constexpr int32_t potential = 8141;
}

Routine GrowthRoad::openSystem(Text tab)
{
    // The road may have lowered the player's systems, and his fight power with them.
    part<CharacterServer>().tellAttributes(player());
    co_await seconds(4);
    co_await tap("downcontroller/Switch");
    co_await seconds(1);
    co_await tap("downcontroller/养成");
    co_await tap("bqmenu/" + tab);
    // Waits until the page shows a name, so that callers can tap or look at it right away.
    co_await see("look/mName");
}

Routine MountAdvanceRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().reach(200, 1);
    give(growthGoods::mountFood, 3);
    co_await openSystem("坐骑");
    co_await picture("mount");
    // Taken before the first advance, so the rise checked at the end covers food and money
    // together.
    const int64_t power = fightPower();
    co_await tap("advance_btn");
    co_await see("mPoint", "10/30");
    co_await tap("automatic");
    co_await see("进阶材料不足");
    co_await see("AutoJJFont", "自动进阶");
    co_await picture("a-star");
    co_await tap("UseMoney");
    co_await tap("automatic");
    // The label 取消 shows that the automatic run is going on, and the return of 自动进阶 that it has
    // ended by itself.
    co_await see("AutoJJFont", "取消");
    savePicture("with-money");
    co_await see("AutoJJFont", "自动进阶");
    co_await seeMorePower(power);
    co_await picture("second-star");
}

Routine MountStarItemRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().reach(200, 1);
    co_await openSystem("坐骑");
    co_await tap("直升一星");
    co_await see("没有可以直接升星的道具");
    savePicture("no-item");
    co_await seconds(3);
    // All nine pills are used in one go, which takes the mount into its next grade and leaves
    // none.
    give(growthGoods::starPill, 9);
    co_await tap("直升一星");
    co_await see("batchuseitempanel/num_lbl", "9");
    co_await picture("how-many");
    co_await tap("batchuseitempanel/使用");
    co_await see("look/mName", "赤焰驹");
    co_await expectHeld(growthGoods::starPill, 0);
    co_await picture("next-grade");
}

Routine ArraySkillRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openSystem("法阵");
    co_await picture("array");
    co_await tap("passiveSkillItem_grid/growthskillcell");
    co_await see("growthskilltip/锋锐");
    co_await picture("not-learned");
    co_await tap("growthskilltip/raise_btn");
    co_await see("技能材料不足");
    // Two raises use up the three scrolls between them.
    give(growthGoods::scroll, 3);
    co_await tap("growthskilltip/raise_btn");
    co_await see("growthskilltip/skillLevel_label", "Lv.1");
    co_await tap("growthskilltip/raise_btn");
    co_await see("growthskilltip/skillLevel_label", "Lv.2");
    co_await expectHeld(growthGoods::scroll, 0);
    co_await picture("raised");
}

Routine ArrayBreakRoad::travel()
{
    co_await enterWithEmptyBag();
    Growth::System& array = player().role->state<Growth>().of(300);
    array = {.stage = 30000104, .points = 70};
    FloorServer::Climb& palace =
        player().role->state<FloorServer::Climbs>()[LogicLibrary::ExperiencePanelLogic::palace];
    // One layer of the two needed, so the tap on 突破 leads to the palace instead of a
    // break-through.
    palace = {.ever = 1, .today = 1};
    co_await openSystem("法阵");
    co_await see("breakCondition_label", "1/2");
    co_await picture("too-few-layers");
    co_await tap("突破");
    co_await see("highestScoreValue_lbl", "1层");
    co_await picture("the-palace");
    co_await tap("closeBtn");
    // palace refers to the role's own state, so the assignment is enough and no climb has to be
    // played.
    palace = {.ever = 3, .today = 3};
    give(growthGoods::breakStone, 2);
    co_await tap("bqmenu/坐骑");
    co_await tap("bqmenu/法阵");
    co_await see("breakCondition_label", "3/2");
    co_await tap("突破");
    co_await see("look/mName", "四象阵");
    co_await picture("next-grade");
}

Routine StepBeginRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().of(401) = {.stage = 40100000};
    co_await openSystem("仙踪");
    co_await see("mPoint", "0/30");
    co_await picture("before");
    give(growthGoods::dew, 51);
    co_await tap("突破");
    co_await see("今日不再提示");
    co_await picture("question");
    co_await tap("取消");
    // Cancelling must cost nothing; confirming later takes 3, from 51 to 48.
    co_await expectHeld(growthGoods::dew, 51);
    co_await tap("突破");
    co_await tap("确定");
    co_await see("look/mLevel", "1");
    co_await seeGone("突破");
    co_await expectHeld(growthGoods::dew, 48);
    co_await picture("begun");
}

Routine JadeLookRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().reach(407, 1);
    co_await openSystem("玉佩");
    co_await tap("look/right_btn");
    co_await see("look/mName", "蓝玉璧");
    co_await picture("next-grade");
    co_await tap("look/left_btn");
    co_await see("look/mName", "青玉璧");
    co_await tap("ZZButtonBG");
    co_await see("二阶之后才能服用资质丹");
    savePicture("too-early");
    co_await seconds(3);

    // Grade 2 lifts the refusal seen above; the change of tabs makes the page show it.
    player().role->state<Growth>().reach(407, 2);
    give(growthGoods::potential, 4);
    co_await tap("bqmenu/坐骑");
    co_await tap("bqmenu/玉佩");
    co_await see("look/mName", "蓝玉璧");
    co_await tap("ZZButtonBG");
    co_await see("zzdattribute/mItemNum", "4");
    co_await picture("elixirs");
    co_await tap("UseButtonBG");
    // One tap takes all four elixirs, out of the 20 allowed.
    co_await see("zzdattribute/mAttrTitle", "4/20");
    co_await picture("taken");
}

Routine GrowthDressRoad::travel()
{
    constexpr int32_t arrayBag = 12000, plainRod = 320011, fineRod = 320001;
    co_await enterWithEmptyBag();
    // Fills 12000 to 12002 with pieces 320011 to 320013 and empties the other 17 of the 20 places,
    // so that nothing else can be offered from them.
    for (int32_t i = 0; i < 20; ++i)
        part<BelongingsServer>().put(player(), arrayBag + i,
                                     i < 3 ? Belongings::makeItem(plainRod + i) : nullptr);
    co_await openSystem("法阵");
    co_await picture("offered");
    co_await tap("slots/add_go");
    // Reads the role on the server, not the window; a worn piece lies at a negative place.
    co_await expect("the piece is worn",
                    [this] { return player().role->state<Belongings>().at(-3802) != nullptr; });
    part<BelongingsServer>().put(player(), arrayBag, Belongings::makeItem(fineRod));
    co_await see("slots/better_go");
    co_await picture("a-better-one");
    co_await tap("slots/equip_btn");
    co_await see("foursystemequippanel");
    co_await picture("its-equipment");
    co_await tap("foursystemequippanel/closeSpr");
    co_await tap("阵石");
    co_await see("mallpanel/青云魂珠");
    co_await picture("sources");
}
