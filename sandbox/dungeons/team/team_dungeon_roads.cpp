/*
 * Plays a team dungeon through the client with two players. lead marries the companion to the
 * player, invites her, looks through the pages and proposes a dungeon; accompany joins the team,
 * shows that her own proposal is refused, and then agrees to his. Both call meet on the way and
 * end in fight, which waits for the victory and the return to the village.
 */
#include "sandbox/dungeons/team/team_dungeon_roads.h"

#include "sandbox/boot/login_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace sandbox {

Routine TeamDungeonsRoad::openPage(Text kind)
{
    co_await tap("副本");
    co_await tap("组队副本");
    co_await tap("teamexperiencepanel/" + kind);
}

Routine TeamDungeonsRoad::fight()
{
    co_await expect("the dungeon", [] { return world::mapId() == "teamcopy"; });
    co_await seconds(4);
    // Auto-fight may be on already, so the button is tapped only if it's needed.
    if (DisplayMap::mAutoFightState != DisplayMap::hooking)
        co_await tap("objHookButton");
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await picture("won");
    co_await tap("leaveButton_btn");
    co_await expect("the way back", [] { return world::mapId() == "village"; });
    co_await seconds(3);
}

Routine TeamDungeonsRoad::lead()
{
    constexpr int32_t ring = 2081;
    const std::vector<const Role*> people = part<PeopleServer>().online();
    // The search result is used directly, so the companion has to be online by now.
    const auto companion = std::ranges::find(people, Text(LoginServer::companionName), &Role::name);
    // The wedding comes before the tour, so the page for couples is shown to a married player.
    part<MarriageServer>().marry(*player().role, **companion, ring);
    part<TeamServer>().invite(player().role->id, (*companion)->id);
    co_await meet();

    for (const auto& [kind, name] : {std::pair("仙人禁地", "immortal"),
                                     {"情缘秘境", "couple"},
                                     {"昆仑剑池", "sword-pool"},
                                     {"远古血脉", "team"}}) {
        // The first page has to be reached through the menus; from there the others are one tap
        // away.
        if (kind == Text("仙人禁地"))
            co_await openPage(kind);
        else
            co_await tap(Text("teamexperiencepanel/") + kind);
        co_await seconds(1);
        co_await picture(name);
    }
    co_await tap("狼王洞穴");
    co_await tap("zuduipanel/挑战");
    co_await see("teaminfbtip/Title", "狼王洞穴");
    co_await tap("Button2BG");
    co_await fight();
}

Routine TeamDungeonsRoad::accompany()
{
    co_await tap("SpriteTeam");
    co_await tap("mTeamIcon");
    co_await tap("6_Operation");
    co_await see("Row0/NameLabel");
    co_await openPage("远古血脉");
    co_await tap("zuduipanel/挑战");
    // She is a member and not the leader, so propose turns her down before any vote is called.
    co_await see("只有队长才能发起挑战");
    savePicture("not-the-leader");
    co_await meet();

    co_await see("teaminfbtip/Title", "狼王洞穴");
    co_await tap("Button2BG");
    co_await fight();
}

}
