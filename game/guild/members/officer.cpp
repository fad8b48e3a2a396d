/*
 * Tests for the deputy's permission and alerts a player who lacks it, provided that the client
 * exists.
 */
#include "guild/members/officer.h"

#include "core/global.h"
#include "guild/hall/union_system_logic.h"

bool isOfficerElseTold()
{
    using LogicLibrary::UnionSystemLogic;
    const bool isOfficer = UnionSystemLogic::HasPermission(UnionSystemLogic::Sec_Leader);
    if (!isOfficer && Global::mInterClient)
        Global::Alert("mT_L_11047", true);
    return isOfficer;
}
