/*
 * One shared object sends both meditation requests under the same message name, told apart only by
 * their number, 100 or 200.
 */
#include "activities/meditation/sitting_data.h"

#include "core/global.h"
#include "net/inter_client.h"

Ref<SittingData> SittingData::Instance()
{
    static const Ref<SittingData> instance = make<SittingData>();
    return instance;
}

void SittingData::GoSitting(bool)
{
    Global::SendLuaMsg("onLineMeditation", 100);
}

void SittingData::CanelSitting()
{
    Global::SendLuaMsg("onLineMeditation", 200);
}
