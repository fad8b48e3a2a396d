/*
 * Plays through the boss pages as a player would: each road is a coroutine that taps buttons,
 * waits for texts or conditions, and takes pictures on the way. openPage, arriveOn and slay hold
 * the steps that the roads for a single player share. Most waits look at the client, but slay and
 * the team road also ask the server's parts, which know the outcome directly. The order of the
 * steps matters, since each one starts from the screen that the previous one left.
 */
#include "sandbox/bosses/boss_roads.h"

#include "combat/auto_combat/hook_controller.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world.h"
#include "world/map/current_map.h"

namespace sandbox {

// Looks among the ghosts that the client knows. A dead boss counts as absent, so the result can be
// null while his body still lies there, and becomes valid again on his return.
static Ref<InterMsg::InterGhost> seen(int32_t monster)
{
    for (const auto& entry : world::map()->mGhosts)
        if (entry.value->mMonsterTypeID == monster && !entry.value->mDead)
            return entry.value;
    return nullptr;
}

Routine BossRoad::openPage(Text caption)
{
    co_await tap("首领");
    co_await tap("thisserverbosspanel/" + caption);
}

Routine BossRoad::arriveOn(Text map, Text boss)
{
    // The map is checked before the label, so a text left over from the page can't pass for an
    // arrival.
    const auto hasCome = [map] { return world::mapId() == map; };
    co_await expect("the boss's map", hasCome);
    co_await see("fbtipctrl/" + boss);
}

Routine BossRoad::slay(int32_t boss)
{
    constexpr int32_t reach = 4;
    // The boss's position comes from the client and the hero's from the server's role. Until the
    // client knows the boss, the answer is no.
    const auto isNear = [this, boss] {
        const auto ghost = seen(boss);
        const Role& hero = *player().role;
        return ghost && cellsBetween(ghost->mX, ghost->mY, hero.x, hero.y) <= reach;
    };
    co_await expect("the way to the boss", isNear, 60);
    // Auto-combat may already be on when the hero arrives, and then the button must be left alone.
    if (!HookController::instance->mIsHooking)
        co_await tap("objHookButton");
    co_await see("bossheadcontroller/m_bossNameLab");
    co_await picture("fight");
    // The server's countdown to his return proves the kill. A missing ghost wouldn't, as the
    // client may just have lost sight of him. The hero must still be on the boss's map, whose id
    // is used here.
    const auto isSlain = [this, boss] {
        return part<MonsterServer>().secondsToReturn(world::mapId(), boss) > 0;
    };
    co_await expect("his end", isSlain, 120);
}

Routine WorldBossRoad::travel()
{
    constexpr int32_t golem = 2504;
    co_await enterAsVeteran();
    co_await openPage("世界首领");
    co_await see("worldbosspanel/熔岩巨像");
    co_await picture("page");

    co_await tap("worldbosspanel/三层");
    co_await see("worldbosspanel/赤瞳年兽");
    co_await tap("worldbosspanel/btn_Operate_go");
    co_await see("需要达到3转200才能前往");
    co_await picture("too-high");
    // The message has to be gone before the next taps, so that it doesn't get into later pictures.
    co_await seeGone("需要达到3转200才能前往");

    co_await tap("worldbosspanel/二层");
    // Following the boss here is what brings the notice of his return near the end of the road.
    co_await tap("worldbosspanel/attentionBg_btn");
    co_await see("commtip/content_lbl", "关注成功");
    co_await picture("followed");
    co_await tap("知道了");
    co_await tap("worldbosspanel/btn_Operate_go");
    co_await arriveOn("shijie2", "熔岩巨像");
    co_await picture("led");
    co_await see("secretbossleftpanel/fatigue_lbl", "5/5");
    co_await slay(golem);
    // The last digit is left open because the countdown is running.
    co_await see("secretbossleftpanel/fresh_lbl", "00:00:5");
    // One kill takes one point, from 5/5 to 4/5.
    co_await see("secretbossleftpanel/fatigue_lbl", "4/5");
    co_await picture("slain");
    // Ends the auto-combat that slay relied on, before the boss comes back.
    co_await tap("objHookButton");
    co_await expect("his return", [] { return bool(seen(golem)); }, 90);
    co_await see("secretbossleftpanel/fresh_lbl", "已刷新");
    co_await see("bossattertionnoticetip/熔岩巨像");
    co_await picture("notice");
    co_await tap("bossattertionnoticetip/close_btn");
    co_await tap("离开");
    co_await tap("确定");
    co_await expect("the way home", [] { return world::mapId() == "village"; });
}

Routine SecretBossRoad::travel()
{
    co_await enterAsVeteran();
    co_await openPage("秘境首领");
    co_await tap("secretbosspanel/古墓石卫");
    co_await picture("page");
    co_await tap("secretbosspanel/btn_Operate_go");
    co_await see("commtip/content_lbl", "才能进入这里");
    co_await picture("vip-only");
    // Closes the dialog, so that the page is free for the choice of the next boss.
    co_await tap("取消");

    co_await tap("secretbosspanel/碧眼蕈母");
    co_await tap("secretbosspanel/btn_Operate_go");
    co_await see("commtip/content_lbl", "需要支付50");
    co_await picture("fee");
    // The hero sets out only after he has agreed to the fee.
    co_await tap("确定");
    co_await arriveOn("mijing1", "碧眼蕈母");
    co_await picture("led");
}

Routine PowerBossRoad::travel()
{
    co_await enterAsVeteran();
    co_await openPage("战力首领");
    co_await tap("powerbosspanel/三层");
    co_await tap("powerbosspanel/btn_Operate_go");
    co_await see("战力不足，无法前往挑战");
    co_await picture("too-weak");
    co_await tap("powerbosspanel/二层");
    co_await tap("powerbosspanel/btn_Operate_go");
    co_await arriveOn("leitai2", "擂主翡翠");
    co_await picture("led");
}

// The energy can be followed through the road: 20 points are bought, which makes 80, and the kill
// takes 20, which leaves 60.
Routine MountBossRoad::travel()
{
    constexpr int32_t wolf = 2545;
    co_await enterAsVeteran();
    co_await tap("跨服首领");
    co_await tap("crossserverpagebosspanel/一重幻境");
    co_await see("mountbosspanel/幻境雪狼");
    co_await picture("page");
    co_await tap("crossserverpagebosspanel/神力幻境");
    co_await tap("mountbosspanel/addEnergy_btn");
    co_await see("commtip/content_lbl", "购买20点能量");
    co_await picture("energy");
    co_await tap("确定");
    co_await see("mountbosspanel/energyNum_lbl", "80/100");

    co_await tap("mountbosspanel/二层");
    co_await tap("mountbosspanel/btn_Operate_go");
    co_await see("神力达到900才能前往");
    co_await picture("too-weak");
    co_await tap("mountbosspanel/一层");
    co_await tap("mountbosspanel/btn_Operate_go");
    co_await arriveOn("shenliboss1", "神力雪狼");
    co_await slay(wolf);
    co_await see("mountbossleftpanel/fatigue_lbl", "60/100");
    co_await picture("slain");
}

Routine BossInTeamRoad::lead()
{
    TeamServer& teams = part<TeamServer>();
    co_await tap("SpriteTeam");
    co_await tap("miniteam/bgObj");
    co_await tap("创建队伍");
    // The team is made by the server after the tap, so the road waits for it before it takes a
    // reference.
    co_await expect("a team", [&] { return teams.teamOf(player().role->id) != nullptr; });
    Team& team = *teams.teamOf(player().role->id);
    // Must be set before the others apply, so that they join without an answer from the leader.
    team.admitsUnasked = true;
    for (const Session* const other : world().game->players())
        if (other != &player())
            teams.apply(other->role->id, team.id);
    co_await see("mteampanel/退出队伍");
    co_await tap("closeBtn");
    co_await meet();
    co_await hunt();
}

// The calls of meet must pair up with those of lead: one before hunt and two within it. An extra
// one on either side would leave a player waiting.
Routine BossInTeamRoad::accompany()
{
    co_await meet();
    co_await seconds(2);  // lets him set out first, so that she rides behind him
    co_await hunt();
}

Routine BossInTeamRoad::hunt()
{
    co_await tap("首领");
    co_await see("worldbosspanel/熔岩巨像");
    co_await tap("worldbosspanel/btn_Operate_go");
    co_await see("secretbossleftpanel/熔岩巨像");
    co_await tap("buttonSpr2");
    co_await seconds(2);
    co_await picture("team");
    // Goes back to the boss's pane, where fresh_lbl is read after the fight.
    co_await tap("buttonSpr1");
    co_await meet();
    co_await seconds(8);  // until both have come to the boss
    co_await tap("objHookButton");
    co_await see("secretbossleftpanel/fresh_lbl", "00:0");
    co_await picture("slain");
    // Neither player leaves before the other has also seen the countdown and taken the picture.
    co_await meet();
}

}
