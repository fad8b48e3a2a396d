#include "protocol/records/mount.h"

void DoubleMountFollowInfo::ResetInfo()
{
    *this = {};
}

namespace InterMsg {

int32_t InterMountDef::GetPhase(int32_t Type_id)
{
    return Type_id / 10000000;
}

}
