/*
 * Plays through the forge as a player would, tapping the client's windows while the server hands
 * out pieces and materials. Each road starts with an empty bag and gives exact amounts, so the
 * costs on the screen and the moment when material runs out are known beforehand. The steps build
 * on each other: a later one relies on the pieces, stones and open window that the earlier ones
 * left.
 */
#include "sandbox/equipment/forge_roads.h"

#include "equipment/common/equip_pos.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_server.h"

using namespace sandbox;

namespace forgeGoods {
constexpr int32_t sword = 20405, stone = 1170, advanceStone = 5001, qualityStone = 5002;
}

// Takes off all pieces of the player, and makes the prompt forget how good they were. Otherwise it
// would offer nothing better.
static void undress(BelongingsServer& belongings, Session& player)
{
    constexpr int32_t lookThroughTheBag = 10102;
    for (const int32_t position : EquipPos::aroundTheFigure(8))
        belongings.put(player, position, nullptr);
    player.reply(Id::cNotifyEveryDayWindowid, lookThroughTheBag);
}

Routine EquipmentRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await dress();
    co_await strengthen();
    co_await reachGoal();
}

Routine EquipmentRoad::dress()
{
    undress(part<BelongingsServer>(), player());
    give(forgeGoods::sword, 1);
    co_await see("dressequiptip/mName", "焚天神剑");
    co_await picture("prompt");
    co_await tap("dressequiptip/accept");
    co_await expectHeld(forgeGoods::sword, 0);

    // These seven pieces have strength 1 already. The sword gets its first level in strengthen(),
    // which makes the eight that reachGoal() expects as "(8/8)".
    for (const int32_t piece : {30303, 40304, 50405, 60101, 70202, 80303, 90101})
        wear(piece, 1);
    part<BelongingsServer>().put(player(), 0, Belongings::makeItem(60303));
    co_await tap("背包");
    co_await picture("slots");
    co_await tap("equip_grid/Pos-4/mQuaBG");
    co_await see("mainEquipName", "焚天神剑");
    co_await picture("tip");
    co_await tap("matitemtip/锻造");
}

Routine EquipmentRoad::strengthen()
{
    give(forgeGoods::stone, 16);
    // The label shows held and needed: 16 stones, of which the first step takes 1.
    co_await see("CostNum", "16/1");
    co_await picture("page");
    // Must be read before the tap, or the rise could already be included and seeMorePower would
    // wait in vain.
    const int64_t power = fightPower();
    co_await tap("QHButtonBG");
    co_await see("NewLvLabel", "+1");
    co_await seeMorePower(power);
    savePicture("raised");
    co_await tap("自动强化");
    co_await see("AutoQHFont", "取消");
    co_await picture("automatic");
    // The button reads "取消" while the automatic run goes on. The return of its first label means
    // that the run has ended.
    co_await see("AutoQHFont", "自动强化");
    co_await expect("too few stones for a step", [this] { return held(forgeGoods::stone) < 4; });
    co_await see("强化石不足，点击材料可以查看获取途径");
    co_await picture("out-of-stones");
    co_await tap("CostQua");
    co_await picture("sources");
    co_await tap("matitemtip/副本");
    // Choosing a source leads out of the forge, so the road waits for the page to vanish before it
    // looks for the other window.
    co_await seeGone("matName");
    co_await see("剧情副本");
    co_await tap("closeBtnSprite");
}

Routine EquipmentRoad::reachGoal()
{
    co_await tap("goal_btn");
    co_await see("leftState", "(8/8)");
    co_await picture("goal-reached");
    co_await tap("attrbutetip/激活");
    co_await see("leftState", "已激活");
    co_await picture("goal-active");
    co_await tap("attrbutetip/close_btn");
    co_await seeGone("TopTitle");
}

Routine AutoDressRoad::travel()
{
    co_await enterWithEmptyBag();
    part<CharacterServer>().setLevel(player(), 20);
    co_await seconds(3);
    undress(part<BelongingsServer>(), player());
    give(20101, 1);
    give(30101, 1);
    // The weapon's slot is -4 and that of the second piece -6. They are awaited in this order,
    // with a picture taken while the first is under way.
    co_await see("changeTrans/Pos-4");
    co_await seconds(0.5);
    savePicture("dropping");
    co_await see("changeTrans/Pos-6");
    co_await seeGone("changeTrans");
    savePicture("worn");
    co_await seeGone("autoUseObj");
    co_await expectHeld(30101, 0);
}

Routine AdvanceRoad::travel()
{
    co_await enterWithEmptyBag();
    // The strength of 7 must survive the advance, which the "+7" in the tips below shows.
    wear(20202, 7);
    wear(30101);
    give(forgeGoods::advanceStone, 12);
    co_await tap("背包");
    co_await tap("equip_grid/Pos-4/mQuaBG");
    co_await tap("matitemtip/锻造");
    co_await tap("进阶");
    co_await see("tItemCostNum", "12/6");
    co_await picture("page");
    const int64_t power = fightPower();
    co_await tap("sjButton");
    co_await see("mEquipName", "紫电剑");
    // The first step took 6 of the 12 stones. The next needs 30, so the tap on the button below
    // must be refused.
    co_await see("tItemCostNum", "6/30");
    co_await seeMorePower(power);
    savePicture("advanced");
    co_await seeTip("mEquipQua", "紫电剑+7", "tip");

    co_await tap("sjButton");
    co_await see("进阶石不足，点击材料可以查看获取途径");
    co_await picture("too-few");
    co_await seeTip("tItemQua", "进阶石", "sources");
    co_await seeTip("pEquipQua", "焚天神剑+7", "preview");
    // With the 6 that are left this makes 30, exactly the price of the last step.
    give(forgeGoods::advanceStone, 24);
    co_await seconds(0.5);  // until the page has counted the new stones
    co_await tap("sjButton");
    co_await see("isMax");
    co_await picture("at-the-end");
}

Routine ImproveRoad::travel()
{
    co_await enterWithEmptyBag();
    wear(20303, 7);
    wear(30101);
    // One stone short of the 3 needed, so that the first attempt fails. The single stone given
    // later completes the price.
    give(forgeGoods::qualityStone, 2);
    co_await tap("背包");
    co_await tap("equip_grid/Pos-4/mQuaBG");
    co_await tap("matitemtip/锻造");
    co_await tap("升品");
    co_await see("equiptcq/CostNum", "2/3");
    co_await picture("page");
    co_await tap("equiptcq/Button");
    co_await see("升品石不足，点击材料可以查看获取途径");
    savePicture("too-few");
    co_await seeTip("tItemQua", "升品石", "sources");
    give(forgeGoods::qualityStone, 1);
    co_await seeTip("pEquipQua", "赤霄剑+7", "preview");
    // Read only after the refused attempt and the tips, right before the tap that raises the
    // piece.
    const int64_t power = fightPower();
    co_await tap("equiptcq/Button");
    co_await see("mEquipType", "赤霄剑");
    // Lets the frame with the new name be finished before the picture is saved.
    co_await endOfFrame();
    savePicture("risen");
    co_await seeMorePower(power);
    co_await see("MaxLable");
    co_await seeTip("mEquipQua", "赤霄剑+7", "at-the-top");
}
