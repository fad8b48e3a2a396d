/*
 * Plays three scripted visits to the artifact pages. Most steps come in pairs: an action is tried
 * without the material to see the refusal, then the material is given and the same action is
 * tapped again. The order of steps matters, since later ones build on what is worn, open or left
 * in the bag, and pictures are taken along the way.
 */
#include "sandbox/growth/artifacts/artifact_roads.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

namespace {

constexpr int32_t fragments = 5004, sword = 500000, starIron = 8401, cloudCopper = 8402;
constexpr int32_t edge = 8411, godSword = 20505, bladeOfOld = 110001;

}

// The three parts share one session and are not independent: each starts on the page and with the
// bag that the one before it left.
Routine ArtifactsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("神器");
    co_await build();
    co_await wearAndRaise();
    co_await recast();
}

Routine ArtifactsRoad::build()
{
    co_await see("buildartifactpanel/打造");
    co_await picture("hall");
    co_await tap("buildartifactpanel/build_btn");
    co_await see("神器碎片不足");
    co_await picture("no-fragments");
    // Given only after the refusal was seen, as the same button is to succeed now.
    give(fragments, 10);
    co_await tap("buildartifactpanel/build_btn");
    co_await see("继续打造");
    co_await picture("made");
    co_await tap("unlockpanel/lButton_btn");
    co_await tap("log_btn");
    co_await see("打造了");
    co_await picture("log");
    co_await tap("log_Panel_go/close_btn");
    co_await tap("preview_btn");
    co_await picture("preview");
    co_await tap("preview_Panel_go/close_btn");
}

// The forge has made a random artifact. It is put aside first, together with all else in the bag.
Routine ArtifactsRoad::wearAndRaise()
{
    const Belongings& belongings = player().role->state<Belongings>();
    // Covers the places of the bag from 0 up. Worn items lie at negative positions and are not
    // touched.
    for (int32_t position = 0; position < belongings.bagSize(); ++position)
        if (belongings.at(position))
            part<BelongingsServer>().put(player(), position, nullptr);
    // One sword is worn and the other two are spent on raising it. The label 3/3 below counts the
    // worn one as well.
    for (int i = 0; i < 3; ++i)
        give(sword, 1);
    co_await tap("bqmenu/神兵");
    co_await tap("artifacttype/栖霞剑");
    co_await picture("god-soldiers");
    co_await tap("sprite_btnB_spr");
    co_await see("godsoldierpanel/卸下");
    co_await tap("sprite_btnA_spr");
    co_await see("mUpLevelPanel/label_deleteItem_lbl", "3/3");
    co_await picture("before-raising");
    co_await tap("mUpLevelPanel/up_btn");
    co_await see("unlockpanel");
    co_await picture("raised");
    co_await tap("unlockpanel/mButton_btn");
    co_await see("label_level_lbl", "二阶");
}

Routine ArtifactsRoad::recast()
{
    co_await tap("bqmenu/圣器");
    co_await see("holydevicepanel/去打造");
    co_await picture("holy-devices");
    // The bag was emptied in wearAndRaise, so no fragments are left from the forge and the first
    // try at recasting must fail.
    give(600000, 1);
    co_await tap("bqmenu/重铸");
    co_await tap("btn_HolyDevice_spr");
    co_await tap("recast_btn");
    co_await see("重铸材料不足");
    co_await picture("no-material");
    give(fragments, 10);
    co_await tap("recast_btn");
    co_await see("继续重铸");
    co_await picture("recast");
    co_await tap("unlockpanel/lButton_btn");
    co_await see("dressGS/need_lbl", "1/3");
    // Two more bring the 1/3 on the label to three. The first tap then raises the piece, and the
    // second one gets the notice that the highest level is reached.
    for (int i = 0; i < 2; ++i)
        give(bladeOfOld, 1);
    co_await tap("dressGS/up_btn");
    co_await seconds(1);
    co_await tap("dressGS/up_btn");
    co_await see("已经升到最高等级");
    co_await picture("worn-of-old");
}

Routine GodSoldiersRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("神器");
    co_await tap("bqmenu/锻兵");
    co_await see("godsoldierupgradepanel");
    // The page is visited before anything is worn to show its empty state. It is opened again once
    // the sword is on.
    co_await picture("nothing-worn");
    give(sword, 1);
    co_await tap("bqmenu/神兵");
    co_await tap("artifacttype/栖霞剑");
    co_await tap("sprite_btnB_spr");
    co_await see("godsoldierpanel/卸下");
    co_await tap("bqmenu/锻兵");
    co_await tap("upgrade_btn");
    co_await see("材料不足，无法强化");
    // Enough for one step, from +0 to +1. That opens slot 0, while slot 1 stays locked and answers
    // with its hint.
    give(starIron, 2);
    co_await tap("upgrade_btn");
    co_await see("upgradePage_go/level_lbl", "+1");
    co_await picture("strengthened");
    co_await tap("inscriptionTag_spr");
    co_await tap("slot1/ground_btn");
    co_await see("继续强化神兵，可以开启这个铭文槽");
    co_await picture("slots");
    // One of the four goes into the slot. Three remain, so the list of the bag still has a row to
    // show and the raise has others to fuse.
    give(edge, 4);
    co_await see("slot0/better_btn");
    co_await tap("slot0/ground_btn");
    co_await see("slot0/name_lbl", "初刻·锋");
    co_await tap("slot0/ground_btn");
    co_await see("inscriptionrow/初刻·锋");
    co_await picture("bag");
    co_await tap("tipsUpgrade_btn");
    co_await see("slot0/name_lbl", "中刻·锋");
    co_await picture("raised");
}

Routine TreasureBoxesRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("神器");
    co_await tap("bqmenu/宝匣");
    co_await tap("treasureboxrow/云篆匣");
    co_await tap("hole1/ground_btn");
    co_await see("提升宝匣阶数，可以开启这个位置");
    co_await picture("locked-hole");
    // Pays for the activation of the box, after which the button offers to upgrade it instead.
    give(cloudCopper, 20);
    co_await tap("treasureboxpanel/upgrade_btn");
    co_await see("treasureboxpanel/升级");
    // The sword comes after the activation, because the hole was locked until then. The button for
    // a better item is awaited as a sign that the hole accepts it.
    give(godSword, 1);
    co_await tap("hole1/better_btn");
    // The hint for a box with nothing in it must vanish, which shows that the sword has arrived.
    co_await seeGone("noInlayAttrTips_tf");
    co_await picture("loaded");
    co_await tap("mainSkill/ground");
    co_await see("skillPanel/激活条件");
    co_await picture("skill");
    co_await tap("skillPanel/close_btn");
}
