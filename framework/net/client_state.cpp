/*
 * Gives a new session empty records to fill, looks up item definitions in a table that all
 * sessions share, and empties the private chat list.
 */
#include "net/client_state.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

// The character, map and shop NPC exist before the first reply arrives.
ClientState::ClientState()
    : mMainCharacter(make<InterMsg::InterCharacter>()),
      mMap(make<InterMsg::InterMap>()),
      mVcoinShopNpc(make<InterMsg::InterGhost>()),
      mWashNameDic{{1, "I_R_attack"}, {2, "I_R_defense"}, {3, "I_R_life"},     {4, "I_R_hit"},
                   {5, "I_R_dodge"},  {6, "I_R_crit"},    {7, "I_R_toughness"}}
{
}

Ref<InterMsg::InterItemDef> ClientState::TryGetItemDesp(int32_t typeId)
{
    return mItemDesp2.get(typeId);
}

// mInterClient and its mMainCharacter must exist when this is called.
void Global::DeleteSocialMessage()
{
    mInterClient->mMainCharacter->mListPrivate.clear();
}
