/*
 * Plays through the boss target windows as a player would, by tapping, waiting for texts and
 * taking pictures. The order of the steps matters, since each tap needs the window or state that
 * the steps before it have brought about.
 */
#include "sandbox/bosses/boss_target_roads.h"

#include "sandbox/bosses/boss_target_server.h"

namespace sandbox {

Routine BossPrivilegeRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("首领");
    co_await tap("worldbosspanel/target_btn");
    co_await see("bossprivilegepanel/20级");
    co_await picture("levels");
    co_await tap("bossprivilegepanel/free_btn");
    co_await picture("claimed");
    co_await tap("bossprivilegepanel/lock_btn");
    co_await tap("commtip/确定");
    co_await see("bossprivilegepanel/price_lbl", "已解锁");
    co_await tap("一键领取");
    co_await picture("all-claimed");

    co_await tap("讨伐目标");
    co_await see("击败青原猎场的首领");
    co_await picture("targets");
    co_await tap("bosstargettask/领取");
    // The claimed target has to leave the list before the next tap, which concerns another one.
    co_await seeGone("击败青原猎场的首领");
    co_await tap("bosstargettask/前往");
    co_await see("personalbosspanel");
    co_await picture("there");

    co_await tap("personalbosspanel/privilege_btn");
    co_await see("bossprivilegenewpanel/已激活");
    co_await picture("privileges");
    co_await tap("提升特权");
    co_await tap("commtip/确定");
    // Reads the role's state instead of the window, so the new privilege must really have been
    // recorded beside the first.
    co_await expect("the second privilege", [this] {
        return player().role->state<BossTargetServer::Privilege>().active.size() == 2;
    });
    co_await picture("risen");
}

Routine BossTreasureRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("首领");
    co_await tap("worldbosspanel/target_btn");
    co_await tap("首领宝库");
    co_await see("bosstargettreasurepanel/仙品宝库");
    co_await picture("pool");
    co_await tap("抽1次");
    // The draw has begun by then but its animation still runs, so the next tap must bring the
    // notice to wait.
    co_await seconds(2);
    co_await tap("抽10次");
    co_await see("正在抽取，请稍候");
    co_await picture("running");
    co_await see("恭喜获得");
    co_await picture("drawn");
    co_await tap("getitemeffect/btnGo");

    co_await tap("jump_btn");
    co_await tap("抽10次");
    co_await see("恭喜获得");
    co_await picture("ten");
    co_await tap("getitemeffect/btnGo");
    co_await tap("bosstargettreasurepanel/记录");
    co_await see("宝库记录");
    co_await picture("record");
}

}
