/*
 * Plays the games of chance as a player would, one road for each panel. They share a pattern: open
 * the panel from the icons, check the number it starts with, draw, and wait for the prize. Most go
 * on until something runs out, so that the refusal is seen as well.
 */
#include "sandbox/activities/draw_roads.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

// The player has two hammers' worth of tries, so the third egg asked for is refused, and the way
// to recharging closes the panel.
Routine GoldenEggsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/砸金蛋");
    co_await see("breakNum_lbl", "2");
    co_await picture("whole");
    co_await tap("egg_grid/3/egg_spr");
    co_await see("是否打开第3个蛋？");
    co_await picture("question");
    co_await tap("确定");
    co_await see("egg_grid/3/award_tf");
    co_await see("breakNum_lbl", "1");
    co_await picture("broken");
    co_await tap("egg_grid/5/egg_spr");
    co_await tap("确定");
    co_await see("egg_grid/5/award_tf");
    // The hammer disappears with the second egg, which shows that no try is left.
    co_await seeGone("hammer_go");
    co_await tap("egg_grid/6/egg_spr");
    co_await tap("确定");
    co_await see("次数不足，充值可以多砸一次");
    co_await picture("no-more");
    co_await tap("recharge_btn");
    co_await seeGone("eggbreakpanel");
}

Routine DiamondTurntableRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/幸运转盘");
    co_await see("lotteryTimes_lbl", "200/200");
    co_await picture("wheel");
    co_await tap("转1次");
    // The second tap comes while the wheel still turns, to bring up the refusal that is awaited
    // next.
    co_await tap("转1次");
    co_await see("正在抽奖，请稍候");
    co_await picture("rolling");
    co_await see("awardItem_tf/select");
    co_await picture("won");
    co_await tap("xyzppanel/skip");
    co_await tap("转10次");
    // One draw and then ten leave 200 - 11 = 189. The tap that was refused has cost nothing.
    co_await see("lotteryTimes_lbl", "189/200");
    co_await picture("ten");
    co_await tap("timesAward_grid/1/box");
    co_await see("timesAward_grid/1/hasGet_go");
    co_await picture("box");
}

Routine CornucopiaRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/聚宝盆");
    // This is the number of draws per day that CornucopiaServer allows.
    co_await see("num_lbl", "5");
    co_await picture("full");
    co_await tap("cq_Btn_btn");
    co_await see("kuang_go");
    co_await picture("turning");
    // The panel keeps the old number until the needle has stopped, so this wait also covers the
    // turning.
    co_await see("num_lbl", "4");
    co_await picture("settled");
    // A veteran starts with 60 recharged, which is enough for the first draw, while the second
    // needs 120.
    co_await tap("cq_Btn_btn");
    co_await see("充值金额不足，无法聚宝");
    co_await picture("refused");
}

Routine LuckyWheelRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/转盘");
    co_await see("mTimesLab", "100");
    co_await picture("wheel");
    co_await tap("xingyunzhuanpanpanel/one/draw_btn");
    co_await see("是否花费50钻石抽奖？");
    co_await tap("确定");
    co_await see("records_sv/mLogBlueprint");
    co_await picture("won");
    // All diamonds are taken away on the server, whatever their number, so that the ten draws
    // cannot be paid and the question about recharging comes.
    const int64_t diamonds = player().role->state<Belongings>().count(ItemType::diamonds);
    part<BelongingsServer>().subtract(player(), ItemType::diamonds, diamonds);
    co_await tap("xingyunzhuanpanpanel/ten/draw_btn");
    co_await see("钻石不足，是否前往充值？");
    co_await picture("too-poor");
    co_await tap("确定");
    co_await seeGone("xingyunzhuanpanpanel");
}

Routine RingDrawsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/超级转盘");
    co_await picture("wheel");
    co_await tap("cjzppanel/one/draw_btn");
    co_await tap("确定");
    co_await see("ring/frame");
    co_await picture("won");
    // The animation is skipped, so the road can go on to the records without waiting for the ten
    // prizes.
    co_await tap("cjzppanel/skip");
    co_await tap("cjzppanel/ten/draw_btn");
    co_await tap("确定");
    co_await tap("记录");
    co_await tap("我的记录");
    co_await picture("records");
    co_await tap("recordPanel/close_btn");
    co_await tap("cjzppanel/close_btn");

    co_await tap("iconsmanager/玩法");
    co_await tap("iconsmanager/万仙盛典");
    // The second panel starts from 0, and a single draw is enough to make a reward for the number
    // of draws ready to claim.
    co_await see("wsjdpanel/chouNum_lbl", "0");
    co_await tap("wsjdpanel/one/draw_btn");
    co_await see("canget_go");
    co_await tap("itemNumGrid_grid/mQua");
    co_await see("get_go");
    co_await see("wsjdpanel/ring/frame");
    co_await picture("hall");
}
