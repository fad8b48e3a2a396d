#include "actors/models/player3d_buff_manager.h"

#include "assets/net_load_data.h"
#include "core/global.h"

void Player3DBuffManager::LoadBuff(const Text& name, const Callback<Value, Value>& callBack,
                                   const Value& param)
{
    Global::netload->LoadGameAsset(name, callBack, param, "buff3d", true, true,
                                   InterSource::StaticData::SourceLoderType::EFECT);
}
