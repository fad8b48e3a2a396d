/*
 * Plays through the pages of the forge as a player would: presses controls by caption or node
 * path, waits for the expected text, count or power, and takes pictures on the way. Each travel
 * starts with enterWithSword, gives the materials for its story and opens a page. The steps build
 * on each other, so a changed gift or cost shifts the counts expected after it. Fight power is
 * read before a press and handed to seeMorePower after it.
 */
#include "sandbox/equipment/gems/gem_roads.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "sandbox/equipment/refine/refine_server.h"

#include <fmt/format.h>

using namespace sandbox;

namespace smithy {
// Worn places have negative positions, such as -4 for the weapon, while bag cells count from 0.
constexpr int32_t sword = 20405, weapon = -4;
constexpr int32_t firstRed = 7150, thirdRed = 7170, firstGreen = 7350, sand = 7101;
constexpr int32_t fourthRed = 7180, dust = 7103, charm = 7105, spiritStone = 7106;
constexpr int32_t weaponStone = 7412, prayerStone = 5003, washCharm = 1220;
}

// The bag starts empty, so the numbers in expectHeld follow from the road's own gifts and presses.
Routine SwordRoad::enterWithSword()
{
    co_await enterWithEmptyBag();
    wear(smithy::sword);
}

Routine SwordRoad::openTab(Text caption)
{
    co_await realSeconds(1);
    co_await tap("downcontroller/Switch");
    co_await tap("锻造");
    co_await tap(caption);
}

Routine GemsRoad::travel()
{
    using namespace smithy;
    co_await enterWithSword();
    give(firstRed, 7);
    give(firstGreen, 10);
    give(sand, 3);
    co_await openTab("宝石");
    co_await see("mPosName", "武器");
    co_await picture("offered");
    const int64_t power = fightPower();
    co_await tap("hole1/socket");
    co_await expectHeld(firstRed, 6);
    co_await seeMorePower(power);
    savePicture("inlaid");
    co_await tap("hole1/socket");
    // The second press on the same socket raises the gem. It is itself one of the three needed, so
    // two more leave the bag: 6 - 2 = 4.
    co_await expectHeld(firstRed, 4);
    give(thirdRed, 2);
    co_await realSeconds(0.2);
    co_await tap("一键镶嵌");
    // The two better gems and one of the first level go into the holes still open, so 4 becomes 3.
    co_await expectHeld(firstRed, 3);
    co_await picture("filled");

    co_await tap("一键合成");
    // At three to one, ten green gems make three of the second level, and these make one of the
    // third. One of the ten is left over, as the count below confirms.
    co_await see("contents", "三级碧灵石");
    co_await picture("preview");
    co_await tap("确定");
    co_await expectHeld(firstGreen, 1);
    co_await tap("hole2/socket");
    co_await picture("gem-tip");
    co_await tap("脱下");
    co_await expectHeld(thirdRed, 1);
    co_await polish();

    co_await tap("closeBtnSprite");
    co_await tap("背包");
    co_await realSeconds(1);
    co_await picture("worn");
    co_await seeTip("equip_grid/Pos-4/mQuaBG", "焚天神剑", "piece-tip");
}

// Needs a gem in the weapon and the sand given in travel. Three pieces pay for two levels but not
// for the third, so the third press brings up the tip.
Routine GemsRoad::polish()
{
    co_await tap("打磨");
    co_await see("curLevel_lbl", "0");
    const int64_t power = fightPower();
    co_await tap("operate_btn");
    co_await see("curLevel_lbl", "1");
    co_await seeMorePower(power);
    co_await tap("operate_btn");
    co_await see("curLevel_lbl", "2");
    co_await picture("polished");
    co_await tap("operate_btn");
    co_await picture("no-sand");
    co_await closeTip();
    co_await seconds(1);  // until the page stops waiting for an answer to the press without sand
    // With this switched on, the next press reaches level 3, although the sand did not suffice
    // before.
    co_await tap("auto_btn");
    co_await tap("operate_btn");
    co_await see("curLevel_lbl", "3");
    co_await tap("-6/bg_btn");
    co_await picture("no-gem");
    co_await tap("hole1/hole_btn");
    co_await see("curLevel_lbl", "0");
}

Routine EnchantRoad::travel()
{
    using namespace smithy;
    co_await enterWithSword();
    give(fourthRed, 1);
    co_await openTab("宝石");
    co_await tap("附魔");
    co_await see("镶嵌四级以上的宝石后可以附魔");
    co_await picture("no-gem");
    co_await tap("hole1/hole_btn");
    co_await see("curLevel_lbl", "0");
    co_await tap("operate_btn");
    co_await see("matitemtip/附魔粉");
    co_await picture("no-dust");
    co_await closeTip();
    co_await failOnce();

    give(charm, 1);
    co_await tap("material_grid/3/rate_lbl");
    co_await see("successRate_lbl", "100%");
    // failOnce can raise the level several times before its first failure, so the level is read
    // here and not taken as 0.
    const int32_t level = player().role->state<Gems>().holes[weapon][0].enchantment;
    const int64_t power = fightPower();
    co_await tap("operate_btn");
    savePicture("raising");
    co_await seeMorePower(power);
    co_await see("hole1/level_lbl", fmt::format("附魔{}级", level + 1));
    co_await picture("raised");
    co_await expectPowerOfTheSword();
}

// Presses until an attempt fails. A success sets the experience back to 0 and a failure adds to
// it, so the reference into the server's state shows when to stop. The dust has to last until
// then.
Routine EnchantRoad::failOnce()
{
    give(smithy::dust, 60);
    const Gems::Hole& hole = player().role->state<Gems>().holes[smithy::weapon][0];
    while (hole.experience == 0) {
        co_await tap("operate_btn");
        co_await realSeconds(0.2);
    }
    savePicture("failing");
    co_await see("exp_lbl", std::to_string(hole.experience) + "/");
    co_await picture("failed");
}

// Adds the power of the weapon's gems to that of the piece itself, both from the server's state,
// and expects the sum in the tip that the client draws.
Routine EnchantRoad::expectPowerOfTheSword()
{
    const int64_t power = player().role->state<Gems>().power(smithy::weapon) +
                          player().role->state<Belongings>().at(smithy::weapon)->baseData->ce;
    co_await tap("强化");
    co_await tap("anvil/EquipQua");
    co_await see("mainEquipMultCom", std::to_string(power));
    co_await picture("tip");
}

Routine AppendSpiritRoad::travel()
{
    using namespace smithy;
    co_await enterWithSword();
    give(spiritStone, 4);
    co_await openTab("强化");
    co_await tap("附灵");
    co_await see("currentStatus_lbl", "初醒");
    co_await picture("without-spirit");
    const int64_t power = fightPower();
    co_await tap("merge_btn");
    savePicture("waking");
    co_await seeMorePower(power);
    co_await see("currentStatus_lbl", "已生效");
    co_await picture("awake");
    co_await tap("merge_btn");
    co_await see("currentStatus_lbl", "通灵");
    // The two raises before have used up so many of the four stones that this press brings up the
    // tip of the missing material.
    co_await tap("merge_btn");
    co_await see("matitemtip/灵魄石");
    co_await picture("too-few");
    co_await closeTip();
    co_await tap("matItem1_tf/mQua");
    co_await see("mainEquipSpecilaQuaLabel", "通灵");
    co_await picture("tip");
}

Routine RefineRoad::travel()
{
    using namespace smithy;
    co_await enterWithSword();
    // There are two materials for two rounds: the first round fills an empty slot, the second
    // draws into the filled one. None is left for the last picture.
    part<BelongingsServer>().put(player(), 0, RefineServer::makeMaterial(weaponStone, {1, 3, 4}));
    part<BelongingsServer>().put(player(), 1, RefineServer::makeMaterial(weaponStone, {2, 5}));
    co_await openTab("炼化");
    co_await tap("更换材料");
    co_await picture("materials");
    co_await tap("放入");
    const int64_t power = fightPower();
    co_await tap("开始炼化");
    co_await picture("drawing");
    co_await see("leftGrid/0/attrLab", "+");
    co_await seeMorePower(power);
    co_await tap("leftGrid/0/ground");
    co_await picture("filled");
    co_await tap("开始炼化");
    co_await see("mResultNewAttrLab", "+");
    co_await picture("keep-or-restore");
    co_await tap("还原");
    co_await seeTip("mEquipQua", "焚天神剑", "tip");
    co_await tap("获取材料");
    co_await picture("no-material");
}

Routine PrayerRoad::travel()
{
    using namespace smithy;
    co_await enterWithSword();
    give(prayerStone, 9);
    give(washCharm, 1);
    co_await openTab("洗炼");
    co_await see("XhLabel", "500");
    co_await picture("unprayed");
    const int64_t power = fightPower();
    co_await tap("洗炼一次");
    co_await see("PrayGrid/1/lv_lbl", "1");
    co_await seeMorePower(power);
    co_await tap("自动洗炼");
    // Nine stones leave a rest of one, too few for another prayer, and this ends the automatic
    // run.
    co_await expectHeld(prayerStone, 1);
    co_await realSeconds(0.5);
    co_await picture("no-stones");
    co_await closeTip();

    co_await tap("PrayGrid/2/ChooseLock");
    co_await see("ResetXhLable", "10");
    co_await picture("locked");
    co_await tap("重置属性");
    co_await expectHeld(washCharm, 0);
    co_await seeTip("anvil/EquipQua", "焚天神剑", "tip");
}

Routine JewelryRoad::travel()
{
    constexpr int32_t necklace = 200001, bangle = 210001, guard = 220000, jade = 7102;
    co_await enterWithSword();
    // The necklace is worn at -40, the bangle at -42 and the guard at -44; the steps below press
    // and read these positions.
    for (const int32_t piece : {necklace, bangle, guard})
        wear(piece);
    part<BelongingsServer>().put(player(), 0, Belongings::makeItem(necklace));
    give(jade, 16);
    give(smithy::sand, 2);
    co_await tap("背包");
    co_await tap("Pos-40/mQuaBG");
    co_await tap("matitemtip/进阶");
    co_await realSeconds(2);
    co_await picture("page");
    co_await tap("更换");
    co_await picture("bag-pieces");
    co_await tap("bagSelector_go/close_btn");
    const int64_t power = fightPower();
    co_await tap("up_btn");
    co_await see("-40/name_lbl", "凝翠项链");
    co_await seeMorePower(power);
    co_await picture("raised");

    co_await tap("守护");
    co_await tap("up_btn");
    co_await see("-44/name_lbl", "高级经验守护");
    co_await tap("首饰");
    co_await tap("quality_btn");
    co_await tap("-42/bg_btn");
    co_await tap("up_btn");
    // What is left of the sixteen pieces of jade does not pay for this step, so the tip of the
    // missing material appears.
    co_await see("matitemtip/玉髓");
    co_await picture("no-jade");
}
