/*
 * Answers what an item type is, whether the hero may wear it, and which gems a worn piece holds.
 * GetDesp finds a definition by type or name and passes it to the callback through SafeCallBack,
 * all before it returns. The gem queries find the wearer first, then turn the position and the
 * wearer's job into the key of a record. Definitions come from ClientState, and the hero and other
 * players from Global::mInterClient.
 */
#include "items/equip_util.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "tables/itemdefDB.h"

using InterMsg::EquipGemInfo;

void EquipUtil::GetDesp(int32_t typeID, const GetDespCallBack& callback, const Value& param)
{
    // Type 0 stands for no item, so the callback is not called.
    if (typeID != 0)
        HelpGetDesp(typeID, callback, param);
}

void EquipUtil::GetDesp(const Text& name, const GetDespCallBack& callback, const Value& param)
{
    HelpGetDesp(name, callback, param);
}

void EquipUtil::HelpGetDesp(int32_t typeID, const GetDespCallBack& callback, const Value& param)
{
    if (const auto definition = ClientState::TryGetItemDesp(typeID))
        SafeCallBack(callback, definition, param);
}

void EquipUtil::HelpGetDesp(const Text& name, const GetDespCallBack& callback, const Value& param)
{
    if (const auto definition = TryGetItemDef(name))
        SafeCallBack(callback, definition, param);
}

Ref<InterMsg::InterItemDef> EquipUtil::TryGetItemDef(const Text& name)
{
    // Goes through the definitions one by one, so a lookup by name costs more the more of them
    // there are. If two share a name, the first in the map's order wins.
    for (const auto& entry : ClientState::mItemDesp2)
        if (entry.value->DB->_name == name)
            return entry.value;
    return nullptr;
}

void EquipUtil::SafeCallBack(const GetDespCallBack& callback, const Ref<InterItemDef>& itemDef,
                             const Value& param)
{
    if (ShouldCallbackBeCalled(callback) && ShouldParamNotBeDestroyed(param))
        callback(itemDef, param);
}

bool EquipUtil::ShouldCallbackBeCalled(const GetDespCallBack& callback)
{
    return callback.live();
}

bool EquipUtil::ShouldParamNotBeDestroyed(const Value& param)
{
    // A param of another kind, such as a number, refers to no object and passes. A reference
    // passes while its object can still be reached, which keeps a callback from working on a
    // destroyed widget.
    return param.kind() != Kind::Reference || param.to<Ref<Object>>();
}

bool EquipUtil::IsHeroEquip(int32_t typeID)
{
    return InterItemDef::IsEquip(typeID) && !InterItemDef::IsMagicEquipment(typeID) &&
           !InterItemDef::IsGemStone(typeID) && !InterItemDef::IsYuanShenEquip(typeID);
}

bool EquipUtil::IsCanGemEquip(int32_t typeID)
{
    return IsHeroEquip(typeID) && !InterItemDef::IsMedalItems(typeID) &&
           !InterItemDef::isWindAmulet(typeID);
}

bool EquipUtil::IsEnoughLevelToEquip(const Ref<InterItemDef>& itemDef)
{
    const auto hero = Global::mInterClient ? Global::mInterClient->mMainCharacter : nullptr;
    // Without a hero both levels count as 0, so an item that needs level 1 is refused.
    const int32_t level = hero ? hero->mLevel : 0, reborn = hero ? hero->mRebornLevel : 0;
    const itemdefDB& row = *itemDef->DB;
    // The rebirth level is compared for equipment alone. For other types _need_param has no say
    // here.
    return level >= row._need_level &&
           (!InterItemDef::IsEquip(row._item_id) || reborn >= row._need_param);
}

Text EquipUtil::GetEquipType(const Ref<InterItemDef>& def)
{
    return def->DB->_left_tips;
}

static constexpr int32_t theHero = -1, nobody = -2;

// Returns the hero, or a player whose details the server has told.
static Ref<InterMsg::InterGhost> gemWearer(int32_t targetID)
{
    const Ref<InterClient>& client = Global::mInterClient;
    // Ruled out before the id is cast to unsigned, where -2 would become 4294967294 and be looked
    // up like a player's id.
    if (!client || !client->mMainCharacter || targetID == nobody)
        return nullptr;
    if (targetID == theHero || uint32_t(targetID) == client->mMainCharacter->mID)
        return client->mMainCharacter;
    // Another player is found only while the current map's mMiniGhosts has an entry for the id.
    return client->mMap ? client->mMap->mMiniGhosts.get(uint32_t(targetID)) : nullptr;
}

Ref<EquipGemInfo> EquipUtil::GetEquipGemInfo(int32_t position)
{
    return GetEquipGemInfo(position, theHero);
}

Ref<EquipGemInfo> EquipUtil::GetEquipGemInfo(int32_t position, int32_t targetID)
{
    const auto wearer = gemWearer(targetID);
    // A positive position is not a worn one and gets an empty record. Once a wearer is found, the
    // client and the hero exist too, so the lines below use them unchecked.
    if (position > 0 || !wearer)
        return make<EquipGemInfo>();
    const auto& hero = Global::mInterClient->mMainCharacter;
    // The hero's job is read from mJob, another player's from mGhostJob. Job 2 and position -5
    // make the key 2 * 100 + 5 = 205.
    const int64_t job = wearer == hero ? hero->mJob : wearer->mGhostJob;
    return job == -1 ? make<EquipGemInfo>()
                     : GetEquipGemInfo(int32_t(job * 100 - position), targetID, true);
}

// The unnamed bool has no effect except to select this overload, which takes a finished key
// instead of a position.
Ref<EquipGemInfo> EquipUtil::GetEquipGemInfo(int32_t pos, int32_t targetID, bool)
{
    const auto wearer = gemWearer(targetID);
    const Ref<EquipGemInfo> gems = wearer ? wearer->mEquipGemInfoDic.get(pos) : nullptr;
    // Returns an empty record instead of none, so callers can read the result without a check.
    return gems ? gems : make<EquipGemInfo>();
}

bool EquipUtil::CheckHasStone(const Ref<InterItem>&)
{
    return false;
}

List<int32_t> EquipUtil::GetEquipHardenLvAndProgress(int32_t)
{
    return {0, 0};
}

List<int32_t> EquipUtil::GetOtherPlayerEquipHardenLvAndProgress(int32_t)
{
    return {0, 0};
}
