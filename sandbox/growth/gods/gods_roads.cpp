/*
 * Drives the client through the gods' windows and through the change into a god's body, and
 * adjusts the server's state where waiting or earning would take too long. GodFormRoad checks four
 * ways in which the form ends: time, death, another map and a lost line. It turns into the god
 * anew before each of them. TwoGodsRoad has two parts, one for each player, whose steps are kept
 * in line by meet.
 */
#include "sandbox/growth/gods/gods_roads.h"

#include "core/global.h"
#include "protocol/records/character.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/world/map_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

namespace {

constexpr int32_t summoningJade = 8801, starDew = 8802, breakCharm = 8803;

}

Routine GodsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("神祇");
    co_await tap("godcell/澜君");
    co_await tap("active_go");
    co_await see("材料不足");
    co_await picture("no-jade");
    // No more jade is given later, so these 25 must cover both the summoning and the star.
    give(summoningJade, 25);
    co_await tap("active_go");
    co_await see("godssystemmainpanel/升星");
    co_await tap("active_go");
    co_await see("godcell/1星");
    co_await picture("a-star");
    co_await tap("advanced_spr");
    give(starDew, 20);
    co_await seconds(1);
    co_await tap("oneKeyUpPhase_go");
    co_await see("advanceBreak_go");
    co_await picture("before-the-break");
    give(breakCharm, 1);
    co_await tap("advanceBreak_go");
    co_await see("phase_lbl", "1阶");
    co_await picture("next-phase");
}

Routine GodFormRoad::travel()
{
    allowError("the game server");
    allowError("DisconnectInLogin Ping");
    co_await enterWithEmptyBag();
    co_await placeGod();
    co_await goTo("field", 24, 22);
    co_await become();
    co_await picture("god");
    co_await tap("godSkillPanel_go/Transform");
    co_await see("正在化神中");
    co_await tap("Attack");
    co_await seconds(1);
    co_await picture("strikes");
    // Cuts the remaining time short, so that the form runs out without a long wait.
    player().role->state<Gods>().formLeft = 1;
    co_await beHimself("when the time is up");

    co_await become();
    fall();
    co_await beHimself("after his death");
    co_await picture("fallen");
    co_await tap("回城复活");
    co_await seconds(3);

    co_await become();
    co_await goTo("field", 24, 22);  // The player has risen again in the village.
    co_await beHimself("on another map");

    co_await become();
    player().close();
    co_await tap("MButton_btn");
    co_await start();
    co_await arrive();
    co_await beHimself("after a lost line");
    co_await picture("himself");
}

// Kills the player by a blow of the first monster on the map.
void GodFormRoad::fall()
{
    constexpr int64_t deadly = 1'000'000'000;
    Land& land = part<MapServer>().landOf(player());
    // The first monster found strikes, and the return ends the search. On a land without monsters
    // nobody is struck, so the player must stand in the field before this is called.
    for (auto& [id, thing] : land.things)
        if (thing.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
            return part<FightServer>().wound(land, Fighter(player()), Fighter(thing), deadly);
}

Routine GodFormRoad::placeGod()
{
    co_await openFunction("神祇");
    co_await tap("goWar_btn");
    co_await tap("slot2/add1_go");
    co_await see("LButton_btn");
    co_await picture("locked-slot");
    co_await tap("LButton_btn");
    co_await tap("slot1/add1_go");
    co_await picture("choice");
    co_await tap("godchoice/出战");
    co_await see("slot1/炎神");
    co_await picture("placed");
    co_await tap("godssystemgobattlepanel/close_btn");
    co_await tap("godssystemmainpanel/close_btn");
    // The combat pad comes back in place of the function buttons.
    co_await tap("downcontroller/Switch");
}

Routine GodFormRoad::become()
{
    // An earlier form may have left the slots waiting, so they are made ready at once. onEnter has
    // to follow the change, as it is called here to bring the client up to date.
    for (auto& [place, slot] : player().role->state<Gods>().slots)
        slot.readyAt = 0;
    part<GodsServer>().onEnter(player());
    co_await seconds(1);
    co_await tap("godSkillPanel_go/Transform");
    co_await expect("the god's body", [] { return world::self() && world::self()->mBodyId == 1; });
    co_await seconds(1);
}

Routine GodFormRoad::beHimself(Text cause)
{
    co_await expect("his own body " + cause,
                    [] { return world::self() && world::self()->mBodyId == 0; });
}

Routine TwoGodsRoad::lead()
{
    player().role->state<Gods>().slots[1].god = 1;
    part<GodsServer>().onEnter(player());
    co_await press(Key::S, 0.6);  // so that no icon covers him on the other player's screen
    co_await meet();
    // The calls of meet pair up with those in accompany. The second one keeps the form from ending
    // before the other player has seen the god, and the third holds this player until the other
    // has seen him as himself.
    co_await tap("godSkillPanel_go/Transform");
    co_await meet();
    player().role->state<Gods>().formLeft = 1;
    co_await meet();
}

Routine TwoGodsRoad::accompany()
{
    const auto sees = [this](int32_t body) {
        // The other player may not be in sight yet, hence the test before his body is read. The
        // body is copied, since the returned check outlives this call.
        return [=, this] { return otherPlayer() && otherPlayer()->mBodyId == body; };
    };
    co_await meet();
    co_await expect("the god", sees(1));
    co_await picture("he-is-a-god");
    co_await meet();
    co_await expect("himself", sees(0));
    co_await meet();
}
