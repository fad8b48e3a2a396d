/*
 * Scripted walks through the client that sign up for battles and play them, taking pictures on the
 * way. Each road is a coroutine whose steps wait for a button, a text or a state before the next
 * one runs, so their order has to match what the panels and the servers do. BattleRoad offers the
 * steps that the roads of a single player share. In TwoInBattleRoad two players run lead and
 * accompany side by side; their meet calls come in pairs, so both sides need the same number of
 * them.
 */
#include "sandbox/pvp/battlegrounds/battleground_roads.h"

#include "actors/actor/player3d.h"
#include "protocol/records/character.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace sandbox {

Routine BattleRoad::openEvent(int32_t event)
{
    // The event's number names its row in the list, so 60 leads to the button 60/goIn_btn.
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap(std::to_string(event) + "/goIn_btn");
}

Routine BattleRoad::fight(Text map)
{
    const std::function isThere = [map] { return world::mapId() == map; };
    co_await expect("the battle", isThere);
    co_await see("own");
    co_await seconds(2);
    if (DisplayMap::mAutoFightState != DisplayMap::hooking)
        co_await tap("objHookButton");
    co_await seconds(8);
    co_await picture("battle");
    co_await tap("奖励预览");
    // tellRanking in the battleground server writes this line for its highest tier, so the step
    // depends on that tier staying at 300 points.
    co_await see("积分达到300");
    co_await picture("rewards");
    co_await tap("matchpreviewawardpanel(Clone)/close_btn");
    // The server ends a battle after 120 seconds at the latest, so 130 also covers one that is
    // decided only by time.
    co_await expect("the end", [] { return UIManager::IsPanelDisplay("matchaccountpanel"); }, 130);
    co_await seconds(1);
    co_await picture("end");
    co_await tap("matchaccountpanel(Clone)/离开");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
}

Routine PeakFightRoad::travel()
{
    co_await enterAsVeteran();
    // Being in a team is what makes the sign-up ask whether to leave it, and that question is
    // awaited below.
    part<TeamServer>().invite(player().role->id, PeopleServer::Mage);
    co_await openEvent(60);
    co_await see("time_lbl", "全天开放");
    co_await seconds(1);
    co_await picture("page");
    co_await tap("报名");
    co_await see("报名需要单人参加，是否退出队伍？队长退出时队伍将解散。");
    co_await picture("in-a-team");
    co_await tap("确定");
    co_await seconds(1);
    // The first tap only raised the question; once the team is left, signing up takes a second
    // one.
    co_await tap("报名");
    co_await see("mMacth", "正在匹配");
    co_await picture("search");
    co_await tap("停止匹配");
    co_await tap("确定");
    co_await seeGone("mMacth");

    co_await tap("报名");
    co_await see("mMacth", "正在匹配");
    // He goes back to the list of events, and is taken to the battle all the same.
    co_await tap("closeBtn");
    co_await see("mEnterText", "秒后进入");
    co_await seconds(1);
    co_await picture("found");
    co_await fight("peakfight");
}

Routine FlagWarRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/竞技");
    co_await tap("三界对决");
    co_await tap("排名奖励");
    co_await seconds(1);
    co_await picture("ranks");
    co_await tap("rankawardpanel(Clone)/close_btn");
    co_await tap("报名");
    co_await see("mEnterText", "秒后进入");
    co_await seconds(1);
    co_await picture("found");
    co_await tap("竞技场");  // He looks at another page, and is taken to the battle all the same.
    co_await fight("flagwar");
}

Routine TwoInBattleRoad::signUp()
{
    co_await tap("iconsmanager/竞技");
    co_await tap("三界对决");
    // The server waits up to 25 seconds for others who could still come, so the two must sign up
    // close together to land in one match.
    co_await meet();
    co_await tap("报名");
    co_await see("matchplayeritem/" + Text(LoginServer::veteranName));
    co_await see("matchplayeritem/" + Text(LoginServer::companionName));
    co_await picture("found");
    co_await expect("the battle", [] { return world::mapId() == "flagwar"; });
    // With only these two in the match, campOf sees them at positions 0 and 1, and so gives them
    // different camps. otherPlayer is tested first because it can be empty until the other
    // appears.
    co_await expect("a foe", [this] {
        return otherPlayer() && otherPlayer()->mTeamID != world::self()->mTeamID;
    });
    co_await meet();
}

Routine TwoInBattleRoad::lead()
{
    constexpr int32_t x = 12, y = 24;  // away from the monsters
    co_await signUp();
    for (Session* const rival : world().game->players())
        if (rival != &player()) {
            part<MapServer>().place(*rival, x + 1, y);
            // This leaves a rival in full health with a single point, so the next hit that lands
            // decides the fight.
            part<HealthServer>().hurt(*rival, Strength::fullHealth(*rival->role) - 1, {});
        }
    part<MapServer>().place(player(), x, y);
    co_await tap("objHookButton");
    co_await expect("his victory over her", [this] { return otherFigure()->isDie; });
    co_await picture("victor");
    co_await meet();
    co_await endBattle();
}

Routine TwoInBattleRoad::accompany()
{
    co_await signUp();
    co_await see("回城复活");
    co_await picture("fallen");
    co_await tap("回城复活");
    co_await meet();
    co_await endBattle();
}

Routine TwoInBattleRoad::endBattle()
{
    co_await expect("the end", [] { return UIManager::IsPanelDisplay("matchaccountpanel"); }, 130);
    co_await picture("end");
    co_await tap("matchaccountpanel(Clone)/离开");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
    co_await expect("no side any more", [] { return world::self()->mTeamID == 0; });
    co_await meet();
}

Routine ImmortalWarRoad::travel()
{
    co_await enterAsVeteran();
    co_await openEvent(62);
    co_await seconds(1);
    co_await picture("page");
    co_await tap("前往战场");
    co_await expect("the war", [] { return world::mapId() == "crossfightwar"; });
    co_await see("immortalwarleftitem(Clone)/东方据点");
    co_await tap("阵营排名");
    co_await see("campName_lbl");
    co_await seconds(1);
    co_await picture("sites");
    co_await tap("score_go/close_btn");
    co_await tap("immortalwarleftpanel(Clone)/奖励预览");
    co_await see("immortalwarawarditem(Clone)/honor_spr");
    co_await picture("ranks");
    co_await tap("immortalwarawardpreviewpanel(Clone)/close_btn");
    co_await tap("downDrag_tf");
    co_await see("积分达到100");
    co_await tap("objHookButton");
    // The node may not exist yet, so it is tested before its state is read. Unlike the other
    // roads, this one stops on the battlefield and doesn't wait for an end or the way home.
    co_await expect("a picture of what happened", [] {
        const Ref<Node> pictures = findNode("tip_go");
        return pictures && pictures->activeInTree();
    });
    co_await picture("victory");
}

}
