#include "combat/buffs/buff_manager_data.h"

Ref<BuffManagerData> BuffManagerData::Instance, BuffManagerData::InstanceOther;

void BuffManagerData::Init(uint32_t id)
{
    shownId = id;
}

void BuffManagerData::Clear()
{
    shownId = 0;
}

uint32_t BuffManagerData::GetTargetParam() const
{
    return shownId;
}
