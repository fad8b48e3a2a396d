/*
 * Clears and logs the record of two players on one mount, and derives a mount's phase from its
 * type id.
 */
#include "protocol/records/mount.h"

#include "core/diagnostics/log.h"

#include <fmt/format.h>

void DoubleMountFollowInfo::ResetInfo()
{
    *this = {};
}

void DoubleMountFollowInfo::Log() const
{
    LoggerHelper::Warning(fmt::format(
        "DoubleMountFollowInfo----->>nSrcID:{}     nState:{}     nTargetID:{}     nType:{}"
        "     nSrcMountID:{}     szTName:{}     nTJob:{}     nTGender:{}     nTCloth:{}"
        "     nTWeapon:{}     nTWing:{}",
        nSrcID, nState, nTargetID, nType, nSrcMountID, szTName, nTJob, nTGender, nTCloth, nTWeapon,
        nTWing));
}

namespace InterMsg {

int32_t InterMountDef::GetPhase(int32_t Type_id)
{
    // Integer division drops the last seven digits: 20000005 gives phase 2, and ids below 10000000
    // give 0.
    return Type_id / 10000000;
}

}
