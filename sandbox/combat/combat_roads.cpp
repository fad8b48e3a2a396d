/*
 * Plays through the combat pages as a player would, by tapping widgets and waiting for the texts
 * and figures that should follow. Where real play would take too long, a road calls a server part
 * directly to bring about the situation, and then goes on in the client. TwoFoesRoad runs as two
 * routines, one for each player, whose steps must keep to the same order.
 */
#include "sandbox/combat/combat_roads.h"

#include "actors/actor/player3d.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/combat/feud_server.h"
#include "sandbox/combat/rescue_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/settings/offline_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "world/map/current_map.h"

namespace sandbox {

Routine SkillsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("downcontroller/Switch");
    co_await tap("downcontroller/技能");
    co_await tap("Arts/sprite_icon");
    co_await see("label_SkillExplain", "200%");
    co_await picture("page");
    co_await tap("btn_Practice");
    co_await see("label_SkillExplain", "220%");
    // The picture is taken at a fixed moment after the text has changed, not through picture() as
    // on the rest of this road.
    co_await seconds(0.15);
    co_await endOfFrame();
    savePicture("raised");
    co_await tap("btn_Practice");
    co_await see("mYimanjiObj");
    co_await tap("btn_OneKeyPractice");
    co_await see("Blows/label_skillLevel", "2");
    co_await picture("all-raised");
}

Routine OfflineGainsRoad::travel()
{
    constexpr int32_t hour = 3600;
    co_await enterAsVeteran();
    // The account must be filled before the absence is paid from it: 5 hours less 2 leave the 3
    // hours that both the gains and the settings show.
    player().role->state<OfflineServer::Account>().seconds = 5 * hour;
    part<OfflineServer>().payAbsence(player(), 2 * hour);
    co_await see("offlineTime_lbl", "剩余：3小时");
    co_await seconds(3);
    co_await picture("gains");
    co_await tap("openSetting_btn");
    co_await see("labelRemainTime", "03:00:00");
}

Routine TwoFoesRoad::lead()
{
    // This routine moves both players, so accompany only waits for the map. They land two cells
    // apart, at x 10 and 12.
    for (Session* const one : world().game->players())
        part<MapServer>().travel(*one, "field", one == &player() ? 10 : 12, 30);
    co_await findOther();
    co_await tap("spriteAttackMode");
    co_await tap("全体");
    co_await tap("Players");
    co_await tap("Skill3");
    co_await picture("attack");
    co_await tap("objHookButton");
    co_await seeOtherFall();
    // The first tap on this button starts auto-combat and this one ends it. It comes before
    // meet(), while the other routine revives her only after its own meet().
    co_await tap("objHookButton");
    co_await meet();
    co_await see("killName", LoginServer::companionName);
}

Routine TwoFoesRoad::accompany()
{
    co_await findOther();
    co_await see("killName", LoginServer::veteranName);
    co_await picture("fallen");
    co_await meet();
    co_await tap("原地复活");
    co_await tap("mKillRecord");
    co_await see("label_name_lbl", LoginServer::veteranName);
    co_await tap("determine_btn");
    // This choice makes FeudServer let her strike back. FeudServer forgets an attacker 60 seconds
    // after his last blow, so the steps since her fall must take less time than that.
    co_await tap("counterattackitem/item_btn");
    co_await seeOtherFall();
    co_await picture("revenge");
}

Routine TwoFoesRoad::findOther()
{
    // The other figure is looked for last, since it can only be found once this player is on the
    // same map.
    co_await expect("the field", [] { return world::mapId() == "field"; });
    co_await arrive();
    co_await expect("the other one", [this] { return bool(otherFigure()); });
}

Routine TwoFoesRoad::seeOtherFall()
{
    // The figure is fetched anew at each check and may be null, so it is tested before its isDie
    // is read.
    co_await expect("the other one's fall",
                    [this] { return otherFigure() && otherFigure()->isDie; });
}

Routine FeudRoad::travel()
{
    co_await enterAsVeteran();
    const Role& rival = *part<PeopleServer>().find(PeopleServer::Dancer);
    // A noted blow that kills fills both the list of attackers and the record of deaths, without a
    // fight.
    part<FeudServer>().noteBlow(player(), rival, true);
    co_await see("counterattackitem/name_lbl", rival.name);
    co_await picture("attacker");
    co_await tap("counterattackitem/item_btn");
    co_await seeGone("counterattackitem");
    co_await tap("mKillRecord");
    co_await see("label_name_lbl", rival.name);
    co_await seconds(3);
    co_await picture("enemies");
    co_await tap("determine_btn");

    const Role caller{
        .id = 777002, .name = "小师妹", .job = 101, .gender = 201, .level = 26, .x = 12, .y = 12};
    // The map is set before the call is passed on, because the helper is later expected to arrive
    // in this cave.
    caller.state<Whereabouts>().map = "cave";
    part<RescueServer>().passOn(caller);
    co_await tap("mHelpOther");
    co_await see("labelWord", caller.name);
    co_await picture("call");
    co_await tap("deadhelpitem/go_btn");
    co_await expect("the caller's map", [] { return world::mapId() == "cave"; });
    co_await arrive();
    co_await tap("mNeedHelp");
    co_await see("labelNeedHelpTime", "14");
}

}
