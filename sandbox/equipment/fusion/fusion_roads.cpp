/*
 * Plays through the fusion pages and the mount's equipment page as a player would, tapping
 * controls and waiting for what should appear. Each road starts with an empty bag and gives itself
 * exact amounts, so that what is left over shows what a step cost. Later steps rely on the goods,
 * the open windows and the fight power that earlier ones left behind.
 */
#include "sandbox/equipment/fusion/fusion_roads.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

namespace fusionGoods {
constexpr int32_t stone = 1170, shard = 7611, xianStone = 7601, shenStone = 7602, godShard = 5004;
constexpr int32_t brokenBlade = 7613, godWeapon = 110002, godSword = 20505;
}

Routine FusionRoad::travel()
{
    co_await enterWithEmptyBag();
    // A stone costs 5 shards, so 17 give at most 3 stones and leave 2.
    give(fusionGoods::shard, 17);
    co_await tap("背包");
    co_await tapCell(fusionGoods::shard);
    co_await tap("matitemtip/合成");
    co_await see("targetItemName_lbl", "强化石");
    co_await tap("max_btn");
    co_await see("mergeNum/num_lbl", "3");
    co_await picture("chosen");
    co_await tap("merge_btn");
    co_await expectHeld(fusionGoods::stone, 3);
    co_await expectHeld(fusionGoods::shard, 2);
    co_await picture("merged");
    // The 2 shards left are too few for another stone, so this tap brings up the tip of the shard
    // instead.
    co_await tap("merge_btn");
    co_await see("matitemtip/强化石碎片");
    co_await picture("lacking");
    co_await closeTip();
    co_await makeWeapon();
}

Routine FusionRoad::makeWeapon()
{
    // The weapon costs 10, so 2 of the 12 are left.
    give(fusionGoods::brokenBlade, 12);
    co_await tap("materialsystempanel/神兵");
    co_await see("targetItemName_lbl", "破军神兵");
    // The power is noted before the weapon exists, and compared once it is worn.
    const int64_t power = fightPower();
    co_await tap("merge_btn");
    co_await expectHeld(fusionGoods::brokenBlade, 2);
    co_await seeTip("targetItem_tf/mQua", "破军神兵", "weapon-tip");
    for (int window = 0; window < 2; ++window)  // the forge, and the bag from which it was opened
        co_await tap("closeBtnSprite");
    co_await see("dressequiptip/mName", "破军神兵");
    co_await tap("dressequiptip/accept");
    // None is left in the bag, so accepting the prompt has moved the weapon out of it.
    co_await expectHeld(fusionGoods::godWeapon, 0);
    co_await seeMorePower(power);
    savePicture("worn");
}

Routine GrowthEquipmentRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("骑乘");
    co_await picture("mount");
    co_await lookAtSuit("品质套装", "qualitysuitpanel");
    co_await lookAtSuit("强化套装", "hardensuitpanel");
    co_await tap("closeBtnSprite");
    co_await openFunction("养成");
    co_await tap("bqmenu/坐骑");
    co_await tap("slots/equip_btn");
    co_await wear();
    co_await feed();
    // The last three routines share the page that equip_btn opened, and each goes on from the
    // state in which the one before left it.
    co_await forge();
}

// The panel's name serves as its path and as the name of the picture. The texts are taken by
// value, since a coroutine keeps its own copy while it is suspended.
Routine GrowthEquipmentRoad::lookAtSuit(Text button, Text panel)
{
    co_await tap(button);
    co_await see(panel + "/suitName_lbl");
    co_await picture(panel);
    co_await tap(panel + "/close_btn");
    // The next tap is meant for the page below, so the panel has to be gone first.
    co_await seeGone(panel);
}

Routine GrowthEquipmentRoad::wear()
{
    co_await picture("nothing-worn");
    for (const Text slot : {"0", "1", "2", "3"}) {
        // Each slot shows this mark while it is empty, so its disappearance tells that a piece was
        // put on.
        const Text mark = "foursystemequippanel/worn_grid/" + slot + "/add_go";
        co_await tap(mark);
        co_await seeGone(mark);
    }
    co_await picture("worn");
}

Routine GrowthEquipmentRoad::feed()
{
    const int64_t power = fightPower();
    co_await tap("tags_tf/1");
    co_await tap("quality_box");
    co_await picture("qualities");
    co_await tap("qualityOptions_tf/2");
    // The list must be closed before the preview is pictured.
    co_await seeGone("qualityList_go");
    co_await picture("preview");
    co_await tap("strong_btn");
    co_await see("levels/level_lbl", "+5");
    co_await seeMorePower(power);
    co_await picture("fed");
    // The first feeding used up the chosen pieces, and the second tap shows how the page answers
    // without any.
    co_await tap("strong_btn");
    co_await picture("no-food");
}

Routine GrowthEquipmentRoad::forge()
{
    const int64_t power = fightPower();
    // The first grade costs 10 stones, so 2 are left, and the suit then counts one of its six
    // pieces.
    give(fusionGoods::xianStone, 12);
    co_await tap("tags_tf/2");
    co_await picture("suit");
    co_await tap("make_spr");
    co_await expectHeld(fusionGoods::xianStone, 2);
    co_await see("suitName_lbl", "1/6");
    co_await seeMorePower(power);
    // The second grade needs a material that the player does not have yet, so the page shows it as
    // lacking.
    co_await tap("shenpin_spr");
    co_await picture("lacking");
    co_await tap("cost_grid/mQua");
    co_await see("matitemtip");
    co_await picture("sources");
    co_await tap("matitemtip/close_btn");

    // With the 2 left over, he now has 15 of the first stone, besides the 3 of the second, which
    // the forging uses up.
    give(fusionGoods::xianStone, 13);
    give(fusionGoods::shenStone, 3);
    co_await tap("make_spr");
    co_await expectHeld(fusionGoods::shenStone, 0);
    co_await picture("shenpin");
    co_await tap("suit_grid/0/tips");
    co_await picture("tip");
}

Routine GodEquipmentRoad::travel()
{
    co_await enterWithEmptyBag();
    // The weapon is put straight into a worn position, so that its tip can lead to the forge.
    part<BelongingsServer>().put(player(), -4, Belongings::makeItem(20405));
    // The fusion costs 10 shards, so 4 are too few until 6 more are given below.
    give(fusionGoods::godShard, 4);
    co_await tap("背包");
    co_await tap("equip_grid/Pos-4/mQuaBG");
    co_await tap("matitemtip/锻造");
    co_await tap("神装");
    co_await picture("page");
    // Without any pieces in the bag, the button only brings the message that equipment or material
    // is lacking.
    co_await tap("oneKeyAdd_btn");
    co_await see("装备或材料不足，无法合成");
    savePicture("no-pieces");
    co_await tap("third/bg_btn");
    co_await picture("where-to-get-them");
    co_await tap("bagSelector_go/close_btn");

    // The three pieces go into neighbouring bag cells, 10 to 12.
    for (int32_t position = 10; const int32_t piece : {30405, 40405, 50405})
        part<BelongingsServer>().put(player(), position++, Belongings::makeItem(piece));
    co_await see("ownerMatNum_lbl", "3");
    co_await realSeconds(1);
    co_await tap("third/bg_btn");
    co_await picture("choice");
    co_await tap("bagItem_grid/materialbagitem/ground");
    // One piece gives a chance of 30%, and all three give 100%. The fusion below then cannot fail,
    // so the road does not depend on a draw.
    co_await see("successRate_lbl", "30%");
    co_await tap("oneKeyAdd_btn");
    co_await see("successRate_lbl", "100%");
    co_await picture("filled");
    // The server checks the shards before it takes anything, so the pieces are still there for the
    // second try.
    co_await tap("equipMerge_btn");
    co_await see("神器碎片不足，点击材料可以查看获取途径");
    savePicture("too-few-shards");
    co_await tap("first/mQua");
    co_await tap("matitemtip/获取");
    co_await picture("sources");
    co_await tap("matitemtip/close_btn");
    // This makes 4 + 6 = 10 shards, just what the fusion uses up.
    give(fusionGoods::godShard, 6);
    co_await realSeconds(2);

    // The power is noted before the fusion and compared after the new weapon is worn.
    const int64_t power = fightPower();
    co_await tap("equipMerge_btn");
    co_await expectHeld(fusionGoods::godSword, 1);
    co_await expectHeld(fusionGoods::godShard, 0);
    savePicture("fused");
    co_await tap("closeBtnSprite");
    co_await tapCell(fusionGoods::godSword);
    co_await see("matitemtip/太虚神剑");
    co_await picture("its-tip");
    co_await tap("matitemtip/close_btn");
    co_await tapCell(fusionGoods::godSword, 2);
    co_await seeMorePower(power);
    co_await picture("worn");
}
