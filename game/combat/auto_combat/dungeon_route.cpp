/*
 * Switches the route on or off and picks a random starting point.
 */
#include "combat/auto_combat/dungeon_route.h"

#include "engine/base/clock.h"

void FubenNavigate::NeedNavigate()
{
    isInFuben = true;
    movingToDes = false;
    navigateIndex = Random::index(tourStops);
}

void FubenNavigate::NoNavigate()
{
    isInFuben = false;
}
