/*
 * Plays through the arena and the border tasks by tapping the client's windows and waiting for
 * what they show. ArenaRoad also reaches into the server between taps, to settle how a fight ends
 * or how many challenges are left. In TwoInArenaRoad, lead() and accompany() belong to two players
 * who take turns by meet(), which both must call equally often. Many steps rely on the window that
 * the step before has left open, so their order matters.
 */
#include "sandbox/pvp/arena/arena_roads.h"

#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace sandbox {

static bool isInArena()
{
    return world::mapId() == "jjc";
}

Routine ArenaRoad::challenge(Text place)
{
    co_await tap("targets_grid/" + place + "/挑战");
    co_await tap("挑战一次");
    co_await expect("the arena", isInArena);
    co_await see("arenafight(Clone)/fubenTime");
}

// Returns the opponent's live entry on the server's map, the first thing with a job above 0, so
// changes to it affect the fight. Call it only after challenge(), because the search must find
// someone.
Thing& ArenaRoad::foe()
{
    auto& things = part<MapServer>().landOf(player()).things;
    return std::ranges::find_if(things, [](const auto& thing) { return thing.second.job > 0; })
        ->second;
}

// Expects the player to be led back to the village with the arena window open. It closes the
// window to test the hero and opens it again, ready for the next challenge(). The name is that of
// the picture.
Routine ArenaRoad::comeBack(Text name)
{
    co_await expect("the way back", [] { return world::mapId() == "village"; });
    co_await see("arenapanel/MyRankLable");
    co_await seconds(1);
    co_await picture(name);
    co_await tap("closeBtn");
    co_await lookAround();
    co_await tap("竞技");
    co_await see("arenapanel/MyRankLable");
    co_await seconds(1);
}

// Makes sure that the hero is free again: he takes a step, and a tap on the ground would move him.
Routine ArenaRoad::lookAround()
{
    constexpr int32_t x = 30, y = 30;  // a place on the open square
    // From a known place, any other coordinate proves the step.
    part<MapServer>().place(player(), x, y);
    co_await seconds(1);
    co_await press(Key::D, 1);
    co_await expect("a step", [] { return world::self()->mX != x || world::self()->mY != y; });
    co_await expect("a free hero", [] { return !XmlDataParse::mInstance->LockMouseClickMove; });
}

Routine ArenaRoad::travel()
{
    constexpr const char *best = "1", *middle = "0", *near = "2";
    co_await enterAsVeteran();
    co_await tap("竞技");
    co_await see("MyRankLable", "24");
    co_await seconds(1);
    co_await picture("page");
    co_await tap("换一批");
    co_await see("ChangeButtonDesc", "秒");
    co_await tap("Boss3Button");
    co_await see("BackMainButton");
    co_await seconds(1);
    co_await picture("best");
    co_await tap("返回");

    co_await challenge(near);
    co_await seconds(2);
    co_await picture("count-down");
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await picture("won");
    co_await tap("leaveButton_btn");
    co_await comeBack("after-victory");

    co_await challenge(best);
    foe().kind = ArenaServer::master;
    // The full health is multiplied first and then copied, so 5000 of 5000 would become 5000000 of
    // 5000000. This keeps the player from winning before he is beaten.
    foe().health = foe().fullHealth *= 1000;
    co_await see("fubenfail(Clone)/buttonGrid_grid");
    co_await picture("beaten");
    co_await tap("leaveButton_btn");
    co_await comeBack("after-defeat");

    co_await challenge(middle);
    // This foe gets more health but keeps his kind, so that neither side wins before the time runs
    // out.
    foe().health = foe().fullHealth *= 1000;
    co_await seconds(20);
    co_await picture("holds-out");
    co_await expect(
        "the end of the time", [] { return UIManager::IsPanelDisplay("fubenfail"); }, 60);
    // The player doesn't leave the arena himself, so he is led out.
    co_await comeBack("after-the-time");

    co_await challenge(near);
    co_await seconds(5);
    co_await tap("arenafight(Clone)/mLeaveButton");
    co_await tap("确定");
    co_await comeBack("after-leaving");

    co_await readReports();
    // Comes last, because it ends inside the arena, while readReports() needs the arena window in
    // the village.
    co_await buyChallenge();
}

Routine ArenaRoad::readReports()
{
    co_await tap("WarReportButton");
    co_await see("arenawaritem(Clone)/Desc");
    co_await picture("reports");
    co_await tap("reports/close_btn");
    co_await tap("GetRewardButton");
    co_await tap("GetMyRewardCollider");
    co_await see("MyRewardTitle", "已领取");
    co_await picture("rewards");
    co_await tap("rewards/close_btn");
}

Routine ArenaRoad::buyChallenge()
{
    // Uses up the day's challenges on the server instead of fighting them. The window is then
    // opened anew to show 0/5.
    player().role->state<ArenaServer::Record>().used = ArenaServer::challengesADay;
    co_await tap("closeBtn");
    co_await tap("竞技");
    co_await see("ChallengeTimes", "0/5");
    co_await tap("targets_grid/2/挑战");
    co_await see("今日挑战次数已用完，是否花费20钻石再挑战一次？");
    co_await picture("none-left");
    co_await tap("确定");
    co_await expect("the arena", isInArena);
}

Routine TwoInArenaRoad::lead()
{
    co_await tap("竞技");
    co_await see("MyRankLable", "24");
    // Waits until the companion has won, which pushes this player from rank 24 to 25.
    co_await meet();
    co_await see("WarReportRed");
    co_await picture("news");
    co_await tap("WarReportButton");
    co_await see("arenawaritem(Clone)/Desc", "白芷击败了你，你降至第25名");
    co_await picture("beaten");
    co_await tap("reports/close_btn");
    co_await tap("closeBtn");
    co_await tap("竞技");
    co_await see("MyRankLable", "25");
    co_await challenge(LoginServer::companionName);
    co_await see("MyRankLable", "24");
    co_await meet();
}

// Begins at rank 25 and climbs to 24. The second meet() waits until lead() has won the place back,
// so the red mark then tells of that defeat.
Routine TwoInArenaRoad::accompany()
{
    co_await seconds(3);
    co_await tap("竞技");
    co_await see("MyRankLable", "25");
    co_await challenge(LoginServer::veteranName);
    co_await see("MyRankLable", "24");
    co_await meet();
    co_await meet();
    co_await see("WarReportRed");
}

// Fights until victory and the way back. The name is only waited for; the tap goes to entry 2, so
// the foe must stand there.
Routine TwoInArenaRoad::challenge(Text foe)
{
    co_await see("targets_grid/" + foe);
    co_await seconds(1);
    co_await picture("page");
    co_await tap("targets_grid/2/挑战");
    co_await tap("挑战一次");
    co_await expect("the arena", isInArena);
    co_await see("arenafight(Clone)/fubenTime");
    co_await seconds(6);
    co_await picture("duel");
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await tap("leaveButton_btn");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
    co_await see("arenapanel/MyRankLable");
    co_await seconds(1);
}

Routine BorderTasksRoad::travel()
{
    co_await enterAsVeteran();
    SystemOpenUtil::OpenPanel(1111);
    co_await see("labelTip", "0/6");
    co_await seconds(1);
    co_await picture("board");
    // Taken before the refresh, which by its dialog concerns only tasks not yet taken, so this one
    // can be finished afterwards.
    co_await tap("borderfightitem(Clone)/领取");
    co_await tap("刷新五星");
    co_await see("是否花费60钻石，将未领取的任务刷新为五星？");
    co_await picture("price");
    co_await tap("确定");
    co_await see("夜袭狼群");
    co_await seconds(1);
    co_await picture("five-stars");
    co_await tap("完成");
    co_await tap("确定");
    co_await see("labelTip", "1/6");
}

}
