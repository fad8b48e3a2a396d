/*
 * Plays through the guild's pages as a player would, by tapping, waiting for what should appear
 * and taking pictures. The roads also reach straight into the server's parts to prepare what would
 * take too long by hand, such as founding a guild. Each wait on the screen or the map holds back
 * the next tap until the client has caught up, so the order of the steps matters. In the shared
 * roads two players run lead and accompany side by side, and their calls of meet must match in
 * number.
 */
#include "sandbox/guild/guild_page_roads.h"

#include "sandbox/boot/login_server.h"
#include "sandbox/guild/depot_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/war_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "world/map/current_map.h"

using namespace sandbox;

// The name is founded with its prefix, while the checks on the war's panels look for 白鹿书院 alone.
static constexpr const char* ownGuild = "【1服】白鹿书院";

Routine GuildDepotRoad::travel()
{
    co_await enterAsVeteran();
    Guild& own = part<GuildServer>().found(player().role->id, ownGuild);
    // The sword is stored by the server, not by the player, so he earns no points for it and his
    // first try to take it is refused.
    part<GuildDepotServer>().store(own, 105002, 1);

    co_await openFunction("帮会");
    co_await tap("unionhallpanel/cangku_btn");
    co_await tap("depot_grid/105002/mQua");
    co_await picture("sword");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await see("仓库积分不足");

    co_await tap("bag_grid/5004/mQua");
    co_await tap("uniondepotoperatepanel/max_btn");
    co_await picture("giving");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await see("depot_grid/5004");
    // Giving the whole stack of 5004 earns 1000 points. The sword then costs 60 of them, which
    // leaves the 940 checked below.
    co_await see("points_lbl", "1000");
    co_await tap("depot_grid/105002/mQua");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await seeGone("depot_grid/105002");
    co_await see("points_lbl", "940");
    co_await picture("depot");

    co_await tap("销毁物品");
    // Nothing is chosen yet, so this tap must bring up the hint and destroy nothing.
    co_await tap("destroy_btn");
    co_await see("请先点选要销毁的物品");
    co_await tap("depot_grid/5004/mQua");
    co_await picture("chosen");
    co_await tap("destroy_btn");
    co_await seeGone("depot_grid/5004");
    // Leaves the choosing of things to destroy before the next page is opened.
    co_await tap("uniondepotpanel/cancel_btn");

    co_await tap("自动销毁");
    co_await tap("rolePhase/box");
    co_await picture("phases");
    co_await tap("2阶及以下");
    co_await tap("uniondepotsettingpanel/confirm_btn");
    // The log comes last, when there is something of each kind to read in it: giving, taking and
    // destroying.
    co_await tap("仓库日志");
    co_await picture("log");
}

// Founds the guild for the leader and admits his companion, who is found by name among the players
// online. She must have logged in before, or the guild has only one member.
static void foundForBoth(GuildServer& guilds, const PeopleServer& people, const Session& leader)
{
    Guild& own = guilds.found(leader.role->id, ownGuild);
    for (const Role* person : people.online())
        if (person->name == LoginServer::companionName)
            guilds.admit(own, person->id);
}

// The 0 shows that the page has its data, and that the player starts without points.
Routine SharedDepotRoad::openDepot()
{
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/cangku_btn");
    co_await see("uniondepotpanel/points_lbl", "0");
}

Routine SharedDepotRoad::lead()
{
    // Works directly on the server, so no application has to be sent and accepted on screen.
    foundForBoth(part<GuildServer>(), part<PeopleServer>(), player());
    co_await openDepot();
    // Both depots are open from here on. What one player does must then show up on the other's
    // open page.
    co_await meet();
    co_await tap("bag_grid/5004/mQua");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await see("depot_grid/5004");
    // Waits until the companion has given 5001 and taken 5004.
    co_await meet();
    co_await seeGone("depot_grid/5004");
    co_await see("depot_grid/5001");
    co_await picture("exchanged");
}

Routine SharedDepotRoad::accompany()
{
    co_await openDepot();
    co_await meet();
    co_await see("depot_grid/5004");
    // She has no points yet, so she gives something of her own before she can take what he gave.
    co_await tap("bag_grid/5001/mQua");
    co_await tap("uniondepotoperatepanel/max_btn");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await see("depot_grid/5001");
    co_await tap("depot_grid/5004/mQua");
    co_await tap("uniondepotoperatepanel/operate_btn");
    co_await seeGone("depot_grid/5004");
    co_await picture("taken");
    // Lets the leader go on. Before this the exchange might be only half done on his page.
    co_await meet();
}

Routine GuildDialRoad::travel()
{
    constexpr int32_t contribution = 19012;
    co_await enterAsVeteran();
    part<GuildServer>().found(player().role->id, ownGuild);
    auto& belongings = part<BelongingsServer>();
    // Takes away all but 110: of 5000, 4890 go. The player must own at least that much beforehand.
    belongings.subtract(player(), contribution,
                        player().role->state<Belongings>().count(contribution) - 110);

    co_await openFunction("帮会");
    co_await tap("福利");
    co_await tap("Skill/go_btn");
    // The server allows ten draws a day, and each turn that is paid for lowers the number by one.
    co_await see("left_lbl", "10");
    co_await picture("wheel");
    co_await tap("转动");
    co_await see("left_lbl", "9");
    co_await seconds(2);
    co_await picture("won");
    co_await tap("unionturntablepanel/box");
    co_await tap("转动");
    co_await see("left_lbl", "8");
    // No lower number is awaited after this turn, since the contribution is spent by now.
    co_await tap("转动");
    co_await picture("spent");
}

Routine GuildTasksRoad::travel()
{
    constexpr int32_t guildTask = 3001;
    co_await enterAsVeteran();
    // Looks at the tasks before there is a guild. The guild is founded only after the picture of
    // the empty page.
    SystemOpenUtil::OpenPanel(1109);
    co_await see("labelCount", "第一环");
    co_await picture("reward-tasks");
    co_await tap("bqmenu/帮会任务");
    co_await see("labelTaskContent", "加入帮会后");
    co_await picture("no-guild");
    co_await tap("bqmenu/closeBtn");

    part<GuildServer>().found(player().role->id, ownGuild);
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/huodong_btn");
    co_await see("restTaskNum_lbl", "20/20");
    co_await tap("前往任务");
    // Looks into the server's state and not at the screen. The task must already be held, because
    // at throws for a missing key.
    co_await expect("a herb",
                    [&] { return player().role->state<Tasks>().held.at(guildTask).count == 1; });
    // The server finishes the step, so the player needn't gather the rest. That brings the
    // remaining tasks from 20 to 19.
    part<TaskServer>().finishStep(player(), guildTask);
    co_await openFunction("帮会");
    co_await tap("unionhallpanel/huodong_btn");
    co_await see("restTaskNum_lbl", "19/20");
    co_await picture("tasks");
    // Pays for the 19 tasks that are left, after which the page reports that all are done.
    co_await tap("一键完成");
    co_await picture("price");
    co_await tap("uniontaskrewardpanel/confirm_btn");
    co_await see("今日的任务已全部完成");
    co_await picture("over");
}

Routine GuildWarRoad::travel()
{
    co_await enterAsVeteran();
    // Calls the server directly to get the refusal for somebody without a guild. This has to come
    // before the founding.
    part<GuildWarServer>().enter(player());
    co_await see("加入帮会后才能参加帮会争霸");
    part<GuildServer>().found(player().role->id, ownGuild);

    co_await openFunction("帮会");
    co_await tap("unionhallpanel/huodong_btn");
    co_await tap("unionactivitypanel/帮会争霸");
    co_await see("owner/unionName_lbl", "青云门");
    co_await picture("owner");
    co_await tap("参战资格");
    co_await see("capable_lbl", "可以参战");
    co_await picture("rules");
    co_await tap("unionwarcapablepanel/close_btn");
    co_await tap("openFightAward_btn");
    co_await picture("rewards");
    co_await tap("unionwarrewardpanel/close_btn");
    co_await tap("前往战场");

    // The map must have changed before the war's panels can be looked for.
    co_await expect("the ground of the war", [] { return world::mapId() == "ghz"; });
    co_await see("guildwardesp/line1");
    co_await picture("explained");
    co_await tap("guildwardesp/close_btn");
    co_await see("guildwarleftpanel/first/campName_lbl", "青云门");
    co_await picture("columns");
    // The first column already belongs to 青云门, so the player goes for the second one.
    co_await tap("guildwarleftpanel/second/jump_btn");
    co_await see("guildwarleftpanel/second/campName_lbl", "白鹿书院");
    co_await see("guildwartoppanel/tip_go");
    co_await picture("taken");
    co_await tap("积分排名");
    co_await see("rank1", "白鹿书院");
    co_await picture("ranking");
    co_await tap("integralPanel_go/close_btn");
    // The war runs on without further taps until the panel of rewards appears. This wait gets a
    // limit of its own, because it spans the rest of the war.
    co_await expect("the end", [] { return bool(Finger::reachable("activityrewardpanel")); }, 240);
    co_await picture("result");
}

// Leaves the page of explanations to the caller, since it is closed on the first entry but not on
// the second.
Routine SharedWarRoad::enterWar()
{
    co_await tap("竞技");
    co_await tap("matchpanel/帮会争霸");
    co_await tap("前往战场");
    co_await expect("the ground of the war", [] { return world::mapId() == "ghz"; });
}

Routine SharedWarRoad::lead()
{
    foundForBoth(part<GuildServer>(), part<PeopleServer>(), player());
    co_await meet();
    co_await enterWar();
    // Ticked before closing, so that the page doesn't come up when he enters the war again.
    co_await tap("guildwardesp/noAlert_btn");
    co_await tap("guildwardesp/close_btn");
    co_await see("guildwarleftpanel/first/campName_lbl", "青云门");
    // From here both see the war. He takes the second column while she waits to see it change
    // hands.
    co_await meet();
    co_await tap("guildwarleftpanel/second/jump_btn");
    co_await see("guildwarleftpanel/second/campName_lbl", "白鹿书院");
    // She has seen his column, and now goes for the third.
    co_await meet();
    co_await see("guildwarleftpanel/third/campName_lbl", "白鹿书院");
    co_await see("guildwartoppanel/taken_go");
    co_await picture("she-took-one");
    co_await tap("离开");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
    co_await seconds(3);
    co_await tap("Fold");
    co_await seconds(1);
    co_await enterWar();
    // Seeing the owner again shows that somebody who returns is sent the state of the columns.
    co_await see("guildwarleftpanel/first/campName_lbl", "青云门");
    co_await seconds(3);
    co_await picture("back");
}

Routine SharedWarRoad::accompany()
{
    // The guild exists once the leader arrives here, and she can't enter the war without one.
    co_await meet();
    co_await enterWar();
    co_await tap("guildwardesp/close_btn");
    co_await see("guildwarleftpanel/first/campName_lbl", "青云门");
    co_await meet();
    co_await see("guildwarleftpanel/second/campName_lbl", "白鹿书院");
    co_await picture("he-took-one");
    // Only now may she take the third column, so that each change of owner is seen by itself.
    co_await meet();
    co_await tap("guildwarleftpanel/third/jump_btn");
    co_await see("guildwarleftpanel/third/campName_lbl", "白鹿书院");
}

Routine GuildHuntRoad::travel()
{
    co_await enterAsVeteran();
    part<GuildServer>().found(player().role->id, ownGuild);
    co_await tap("竞技");
    co_await tap("matchpanel/帮会争霸");
    co_await see("matchpanel/unionName_lbl", "青云门");
    co_await picture("war-page");
    co_await tap("matchpanel/帮会神兽");
    // No leader has been beaten yet, so the count must start at 0 here and on the guild's own
    // page.
    co_await see("matchpanel/killNum_lbl", "已击败首领：0");
    co_await picture("beast-page");
    co_await tap("bqmenu/closeBtn");

    co_await openFunction("帮会");
    co_await tap("unionhallpanel/huodong_btn");
    co_await tap("unionactivitypanel/帮会首领");
    co_await see("killBossNum_lbl", "0");
    co_await picture("beast");
    co_await tap("前往挑战");
    co_await see("guildbossleftpanel/target_lbl", "镇山神龟");
    co_await tap("objHookButton");
    // The colon followed by 0 stands for no damage. A text ending in ：12800 no longer contains it,
    // so the wait ends with the first hit.
    co_await expect("a wound",
                    [] { return Finger::read("hurtNum_lbl").find("：0") == Text::npos; });
    co_await picture("hunt");
    // The fight goes on without more taps, and the panel of rewards marks its end.
    co_await expect("its end", [] { return bool(Finger::reachable("activityrewardpanel")); }, 120);
    co_await picture("slain");
}
