/*
 * Scripts five walks through the boss pages of the client, as coroutines that tap controls, check
 * what appears and take pictures on the way. The steps are awaited one after the other, so each
 * relies on the screen that the previous one left behind. Every walk starts with enterAsVeteran.
 * Most of them work through the interface alone, but BossNoticeRoad also writes to the server's
 * state to bring about a notice without waiting for a boss.
 */
#include "sandbox/bosses/rare_boss_roads.h"

#include "sandbox/bosses/follow_server.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/items/belongings_server.h"
#include "world/map/current_map.h"

namespace sandbox {

// Passed to expect as the condition that shows the player has left the boss's map.
static bool isHome()
{
    return world::mapId() == "village";
}

Routine SupremeBossRoad::travel()
{
    constexpr int32_t general = 2551;
    co_await enterAsVeteran();
    co_await openPage("至尊首领");
    co_await tap("supremebosspanel/天门雪狼");
    co_await picture("page");
    co_await tap("supremebosspanel/btn_Operate_go");
    // The refusal is a dialog that mentions VIP. It is cancelled, and the page is opened again for
    // the second boss.
    co_await see("commtip/content_lbl", "VIP");
    co_await picture("vip-only");
    co_await tap("取消");

    co_await openPage("至尊首领");
    co_await tap("supremebosspanel/天门石将");
    co_await tap("supremebosspanel/btn_Operate_go");
    co_await arriveOn("supremeboss1", "天门石将");
    co_await slay(general);
    co_await tap("objHookButton");
    co_await tap("secretbossleftpanel/resurgence_go");
    // The dialog must name the boss just slain before the walk confirms his revival.
    co_await see("resurgencebosspanel/text_lbl", "天门石将");
    co_await picture("revival");
    co_await tap("立即唤醒");
    co_await see("secretbossleftpanel/fresh_lbl", "已刷新");
    co_await picture("revived");
}

Routine VipBossRoad::travel()
{
    co_await enterAsVeteran();
    co_await openPage("贵宾首领");
    co_await tap("vipbosspanel/翠甲石卫");
    co_await tap("vipbosspanel/btn_Operate_go");
    // The message says which level is needed to call this boss. The page is still used afterwards:
    // callOne picks the next boss on it without opening it again.
    co_await see("达到3转60才能召唤");
    co_await picture("too-high");
    co_await callOne("银鬃野猪");

    co_await openPage("贵宾首领");
    co_await tap("vipbosspanel/碧瞳狼王");
    co_await picture("price");
    co_await tap("vipbosspanel/btn_Operate_go");
    // Unlike the free boss, this one asks to confirm a price first. The closing of the panel shows
    // that the call went through.
    co_await see("commtip/content_lbl", "花费");
    co_await tap("确定");
    co_await seeGone("vipbosspanel");
}

// Needs the VIP page to be open already. The name selects the entry and also forms the line of the
// goal, such as "击败银鬃野猪 0/1", which proves that the right fight has begun.
Routine VipBossRoad::callOne(Text boss)
{
    co_await tap("vipbosspanel/" + boss);
    co_await tap("vipbosspanel/btn_Operate_go");
    co_await see("fbtipctrl/击败" + boss + " 0/1");
    co_await tap("objHookButton");
    co_await see("fubenwin");
    co_await picture("won");
    co_await expect("the way home", isHome, 60);
}

Routine PersonalBossRoad::travel()
{
    co_await enterAsVeteran();
    co_await openPage("个人首领");
    co_await see("personalbosspanel/守山野猪");
    co_await picture("page");
    co_await tap("personalbosspanel/btn_Operate_go");
    co_await see("fbtipctrl/击败守山野猪 0/1");
    co_await tap("objHookButton");
    co_await see("fubenwin");
    co_await picture("won");
    co_await expect("the way home", isHome, 60);

    co_await openPage("个人首领");
    co_await see("personalbosspanel/守山野猪");
    co_await tap("一键扫荡");
    // One fight has been used above, and the sweep panel offers the 7 that remain. Sweeping takes
    // them all, so the next attempt must report that none is left today.
    co_await see("pubsweeppanel/desp_lbl", "剩余7次");
    co_await picture("sweep");
    co_await tap("pubsweeppanel/sweepFree_btn/ground_btn");
    co_await picture("swept");
    // The rewards have to disappear before the button is tapped again.
    co_await seeGone("activityrewardpanel");
    co_await tap("一键扫荡");
    co_await see("今日的挑战次数已用完");
    co_await picture("nothing-left");
}

Routine BossNoticeRoad::hear(int32_t monster)
{
    // The id goes straight into the set, without the client's request. This must come before
    // tellReturn, which skips players who don't follow the monster.
    player().role->state<FollowServer::Followed>().monsters.insert(monster);
    for (const Lair& lair : lairs())
        if (lair.monster == monster)
            part<FollowServer>().tellReturn(lair);
    // Only works for kinds that get a notice on the screen. Power bosses and supreme bosses are
    // announced in the chat, so this tip wouldn't appear for them.
    co_await see("bossattertionnoticetip/前往");
}

Routine BossNoticeRoad::travel()
{
    constexpr int32_t guard = 2513, wolf = 2541, golem = 2504;
    co_await enterAsVeteran();
    co_await hear(guard);
    co_await picture("notice");
    co_await tap("bossattertionnoticetip/前往");
    // The first notice leads to a map that refuses the player, the next two to maps that he
    // reaches.
    co_await see("commtip/content_lbl", "才能进入这里");
    co_await tap("取消");
    co_await hear(wolf);
    co_await tap("bossattertionnoticetip/前往");
    co_await arriveOn("huanjing1", "幻境雪狼");
    co_await picture("led");
    co_await tap("离开");
    co_await tap("确定");
    // He must be back in the village before the next notice, so that the arrival at the golem is a
    // journey of its own.
    co_await expect("the way home", isHome);
    co_await hear(golem);
    co_await tap("bossattertionnoticetip/前往");
    co_await arriveOn("shijie2", "熔岩巨像");
    co_await picture("world-boss");
}

Routine CrossServerBossRoad::travel()
{
    constexpr int32_t boar = 2581;
    co_await enterAsVeteran();
    co_await tap("iconsmanager/日常");
    co_await tap("126/ground");
    co_await tap("立即前往");
    co_await see("fairylandbosspanel/desp_lbl", "凶兽");
    co_await picture("introduction");
    co_await tap("fairylandbosspanel/enter_btn");
    co_await tap("crossserverpagebosspanel/pagetab/跨服首领");
    co_await see("crossserverbosspanel/破军山猪");
    // Following the boss brings up a message, which has to be dismissed before the picture and the
    // next tap.
    co_await tap("crossserverbosspanel/attentionBg_btn");
    co_await tap("知道了");
    co_await picture("page");
    co_await tap("crossserverbosspanel/btn_Operate_go");
    co_await arriveOn("kfzc", "破军山猪");
    co_await tap("secretbossleftpanel/破军山猪");
    co_await slay(boar);
    co_await picture("slain");
}

}
