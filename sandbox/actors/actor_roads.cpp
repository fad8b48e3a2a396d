/*
 * Leads the client through two scripted trips and takes pictures on the way. Between inputs the
 * roads wait for named conditions instead of fixed times. Those conditions read the client's hero,
 * reached through DisplayMap, and the server's role, reached through player(), so a step that
 * needs both passes only when the two agree.
 */
#include "sandbox/actors/actor_roads.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/parts/player3d_weapon.h"
#include "sandbox/actors/looks_server.h"
#include "world/map/display_map.h"

namespace sandbox {

namespace {

Player3DMain& theHero()
{
    // There is no null check here, so heroIsDressed, which tests mTarget first, must have held
    // before other code calls this.
    return *DisplayMap::mTarget;
}

bool heroIsDressed()
{
    return DisplayMap::mTarget && theHero().playerAnimator && theHero().playerWeapon &&
           theHero().objWing;
}

bool heroRides()
{
    // A mount animator alone doesn't prove a ride, because it can still exist with an inactive
    // node after the player has dismounted.
    return theHero().mountAnimator && theHero().IsState(Player3DAnimator::STATE_MOUNT_IDLE) &&
           !theHero().isOnMounting;
}

Ref<UI3DModel> figureInPanel()
{
    return findNode("UI")->below<UI3DModel>();
}

}

Routine RideRoad::travel()
{
    co_await enterAsVeteran();
    co_await expect("the dressed hero", heroIsDressed);
    co_await picture("on-foot");

    co_await tap("Joystick");
    co_await expect("the horse", heroRides);
    co_await picture("mounted");
    // Taken after mounting, so that only the drag can account for a different x.
    const int32_t start = player().role->x;
    co_await drag("Joystick", {90, 0}, 0.8);
    co_await expect("a ride", [&] { return player().role->x != start && heroRides(); });
    co_await picture("ridden");
    co_await tap("Joystick");
    co_await expect("the horse's leaving", [&] {
        return !player().role->state<Looks>().isRiding &&
               !theHero().mountAnimator->node()->active();
    });

    // The weapon -1 is a look like any other, since only 0 counts as none. The client shows it as
    // a model whose name starts with 50002, while cloth and wing keep the numbers given here.
    part<LooksServer>().dress(player(), 61003, -1, 37044);
    co_await expect("new looks", [] {
        return theHero().saveClothMode->name().starts_with("61003") &&
               theHero().playerWeapon->node()->name().starts_with("50002") &&
               theHero().objWing->name().starts_with("37044");
    });
    co_await picture("changed");

    co_await openFunction("角色");
    co_await expect("his figure", [] { return figureInPanel() && figureInPanel()->wingModel; });
    co_await picture("panel");
    const Quat before = figureInPanel()->modelBaseObj->localRotation();
    co_await drag("figure", {60, 0});
    co_await expect("a turn",
                    [&] { return figureInPanel()->modelBaseObj->localRotation() != before; });
    co_await picture("turned");
}

Routine LeapRoad::travel()
{
    co_await enterAsVeteran();
    co_await expect("the dressed hero", heroIsDressed);
    theHero().AutoGotoLogic(40, 30, 0);
    // Waits until the hero is past 43 * 48 = 2064, so that the picture doesn't catch him at the
    // take-off.
    co_await expect("the top of the first leap",
                    [] { return theHero().IsLeap && theHero().GetRealX() > 43 * 48; });
    co_await endOfFrame();
    savePicture("in-the-air");
    // The client's position and the server's must both be 52, or the leap hasn't been agreed on.
    co_await expect("the other bank", [&] {
        return !theHero().IsLeap && theHero().mLogicPositionX == 52 && player().role->x == 52;
    });
    co_await picture("landed");
    theHero().AutoGotoLogic(46, 36, 0);
    // The hero may swim before his path ends, so mFinding must be false as well.
    co_await expect("the water", [] { return theHero().isSwim && !theHero().mFinding; });
    co_await picture("swimming");
}

}
