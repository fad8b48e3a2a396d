/*
 * Decides whether an inlaid gem can be polished or enchanted, from two level tables, the global
 * settings and the counts in the bag, and turns the player's deeds into requests. Init must run
 * first, because the limits stay 0 until it has read the settings. Rows are found by a key made of
 * type and level, and the cost and the checks build on these lookups. Records and results are
 * passed on to the pages as events.
 */
#include "equipment/gems/equip_gem_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "equipment/gems/gem_requests.h"
#include "messages/StoneInlay.h"
#include "net/item_row.h"
#include "protocol/records/item_def.h"
#include "tables/StoneBurnishDB.h"
#include "tables/StoneEnchantDB.h"

namespace LogicLibrary {

using InterMsg::InterItemDef;

void EquipGemLogic::Init()
{
    ModelBase::Init();
    levelMaxCoef = BQUtil::ParseInt(Global::GetGlobalConfig("STONE_BURNISH_MAX_COEF"));
    gemMaxLevel = BQUtil::ParseInt(Global::GetGlobalConfig("STONE_MAX_LEVEL"));
    // With 5 polish levels for each gem level and gems up to level 9, the limit is 45. If either
    // setting isn't positive the limit is 0: then CanPolish refuses every gem, and
    // IsMaxPolishLevel calls no level the top.
    polishMaxLevel = levelMaxCoef > 0 && gemMaxLevel > 0 ? levelMaxCoef * gemMaxLevel : 0;
    enchantLevelLimit = BQUtil::ParseInt(Global::GetGlobalConfig("ENCHANT_STONE_LEVEL_LIMIT"));
}

int32_t EquipGemLogic::GetStoneBurnishDBKey(int32_t type, int32_t level)
{
    // Type 3 at level 12 gives 30012. Levels must stay below 10000, or the keys of neighbouring
    // types would collide. The product is formed in 64 bits so that it can't overflow before the
    // level is added.
    return int32_t(int64_t(type) * 10000 + level);
}

int32_t EquipGemLogic::GetStoneEnchantDBKey(int32_t type, int32_t level)
{
    return GetStoneBurnishDBKey(type, level);
}

Ref<StoneBurnishDB> EquipGemLogic::polishRow(int32_t type, int32_t level)
{
    return JsonDB::Get_StoneBurnishDB(GetStoneBurnishDBKey(type, level));
}

Ref<StoneEnchantDB> EquipGemLogic::enchantRow(int32_t type, int32_t level)
{
    return JsonDB::Get_StoneEnchantDB(GetStoneEnchantDBKey(type, level));
}

std::optional<DBVector2> EquipGemLogic::polishCost(int32_t type, int32_t level)
{
    const Ref<StoneBurnishDB> row = polishRow(type, level);
    // The cost is written as item and count: "501;3" gives key 501 and value 3. Without a row, or
    // with any other number of parts, there is no cost, and CanPolish then refuses.
    const List<Text> parts = StringHelper::SplitString(row ? row->_consume : "", ';');
    if (parts.size() != 2)
        return {};
    return DBVector2{BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1])};
}

bool EquipGemLogic::IsMaxPolishLevel(int32_t curLevel)
{
    return polishMaxLevel > 0 && curLevel >= polishMaxLevel;
}

bool EquipGemLogic::CanPolish(int32_t itemid, int32_t curPolishLevel, int32_t gemType)
{
    // The gem's own phase can set a lower ceiling than the global one: at phase 3 with 5 levels
    // each, polishing stops at 15 even if polishMaxLevel is 45.
    const int32_t ceiling = std::min(polishMaxLevel, gems::phaseOf(itemid) * levelMaxCoef);
    if (ceiling < 1 || curPolishLevel >= ceiling)
        return false;
    const auto cost = polishCost(gemType, curPolishLevel);
    return cost && InterItemDef::GetItemNumInBag(cost->_key) >= cost->_value;
}

bool EquipGemLogic::IsEnchantLimitEnough(int32_t itemid)
{
    // The row is tested first, so an id that the item table lacks is refused even when the limit
    // is 0.
    return itemRow(itemid) && gems::phaseOf(itemid) >= enchantLevelLimit;
}

bool EquipGemLogic::CanEnchant(int32_t itemid, int32_t curEnchantLevel, int32_t gemType)
{
    if (!IsEnchantLimitEnough(itemid))
        return false;
    const auto row = enchantRow(gemType, curEnchantLevel);
    // A next id of 0 marks the last level. The materials are alternatives, so enough of a single
    // one will do, and an empty list means that the gem can't be enchanted.
    return row && row->_next_id != 0 &&
           std::ranges::any_of(row->_consume.view(), [](const DBVector3& material) {
               return InterItemDef::GetItemNumInBag(material._value_x) >= material._value_y;
           });
}

void EquipGemLogic::SendPanelMsg()
{
    // The request has no body. GemCraftPage uses it to get a fresh record, which reaches it
    // through Main_Info.
    Global::SendLuaMsg(gemRequests::system, gemRequests::Open, nullptr);
}

void EquipGemLogic::Send_Msg_C2S_StoneInlay_Notify_Inlay(int32_t nPos, int32_t nStonePos,
                                                         int32_t nBagStonePos)
{
    gemRequests::inlay(nPos, nStonePos, nBagStonePos);
}

void EquipGemLogic::Send_Msg_C2S_StoneBurnish(int32_t nPos, int32_t nStonePos, int32_t nFlag)
{
    const auto request = make<StoneInlay::Msg_C2S_StoneBurnish>();
    request->nPos = nPos;
    request->nStonePos = nStonePos;
    request->nFlag = nFlag;
    Global::SendLuaMsg(gemRequests::system, gemRequests::Polish, request);
}

void EquipGemLogic::Send_Msg_Msg_C2S_StoneEnchant(int32_t nPos, int32_t nStonePos, int32_t nFlag,
                                                  int32_t nConsumeIndex)
{
    const auto request = make<StoneInlay::Msg_C2S_StoneEnchant>();
    request->nPos = nPos;
    request->nStonePos = nStonePos;
    request->nFlag = nFlag;
    request->nConsumeIndex = nConsumeIndex;
    Global::SendLuaMsg(gemRequests::system, gemRequests::Enchant, request);
}

void EquipGemLogic::UpdateMainInfo(const Ref<gems::Record>& record)
{
    MsgDispatch::SendMsg(Main_Info, record);
}

void EquipGemLogic::UpdateStoneBurnishOrEnchantResult(const Ref<Result>& result)
{
    // Results of both crafts go out under this one event, so a listener has to tell them apart by
    // nOperType.
    MsgDispatch::SendMsg(Stone_Burnish_Or_EnchantResult, result);
}

}
