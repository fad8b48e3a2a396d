/*
 * Holds the basic rules for the places and for purifying, and passes the server's answers on to
 * the pages as events. Init gathers the purify materials and starts listening for changes that
 * affect the choice of the best pieces, and Dipsose empties those collections. The checks for
 * purifying share purifyCost, which finds the table row for a piece's quality and purify level.
 */
#include "equipment/spirit/spirit_equip_panel_logic.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "items/cells/item_face.h"
#include "messages/SpiritEquip.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/function_id.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"

#include <fmt/format.h>

namespace LogicLibrary {

// The order matters: the index of a position here is its place number, which also selects the rows
// of the pages and the range of types. 6004 is place 0 and 6018 is place 7.
List<int32_t> SpiritEquipPanelLogic::spiritEquipPos{6004, 6006, 6008, 6010, 6012, 6014, 6016, 6018};

void SpiritEquipPanelLogic::Init()
{
    ModelBase::Init();
    // Many rows may name the same material, so it is added only once. A row whose key isn't above
    // 0 names no material and is skipped.
    for (const auto& cost : JsonDB::spirit_equip_purify_consumeDBDict)
        if (const int32_t material = cost.value->_consume._key;
            material > 0 && !refineMaterialList.contains(material))
            refineMaterialList.add(material);
    using Id = InterMsg::InterProtocol;
    listen(Id::cNotifyItemChange, &SpiritEquipPanelLogic::RefreshEquipItem);
    for (const int32_t gain : {Id::cNotifyLevelChange, Id::cNotifyRebornAttributeChange})
        listen(gain, &SpiritEquipPanelLogic::InitBestSpiritEquip);
}

void SpiritEquipPanelLogic::Dipsose()
{
    ModelBase::Dipsose();
    bagBestDic.clear();
    equipUpDic.clear();
    refineMaterialList.clear();
}

void SpiritEquipPanelLogic::UpdateAllAttrMsg(
    const Ref<SpiritEquip::S_C_SpiritEquipAllAttr>& summary)
{
    MsgDispatch::SendMsg(SpiritEquipPanelData_UpdateAllAttr, summary, true);
}

void SpiritEquipPanelLogic::RefineResultMsg(const Ref<SpiritEquip::S_C_PurifySuccessInfo>& result)
{
    MsgDispatch::SendMsg(SpiritEquipRefinePanelData_RefineResult, result, true);
}

void SpiritEquipPanelLogic::UpdateActivePos(const Ref<SpiritEquip::S_C_SpiritEquipHoleInfo>& holes)
{
    // Only the places named in the message are set. The others keep the state they had.
    for (const auto& hole : holes->holeList)
        activePosDic.set(hole->position, hole->state > 0);
    // The best pieces are chosen before the event goes out, so that pages which redraw on it find
    // the new choice.
    InitBestSpiritEquip();
    MsgDispatch::SendMsg(placesTold);
}

int32_t SpiritEquipPanelLogic::CheckSpiritEquipPos(int32_t pos)
{
    return spiritEquipPos.indexOf(pos);
}

int32_t SpiritEquipPanelLogic::ChangeSpiritEquipPos(int32_t pos)
{
    // The minus applies before the remainder, and a remainder in C++ takes the sign of the left
    // side: -6018 % 100 is -18.
    return -pos % 100;
}

int32_t SpiritEquipPanelLogic::GetSpiritEquipFirstTypeId(int32_t pos)
{
    constexpr int32_t firstType = 130000, typesOfAPlace = 1000;
    const int32_t number = CheckSpiritEquipPos(pos);
    // For 6008 the number is 2, which gives 130000 + 2 * 1000 = 132000.
    return number < 0 ? -1 : firstType + number * typesOfAPlace;
}

Ref<InterMsg::InterItem> SpiritEquipPanelLogic::GetInterItem(int32_t pos)
{
    return itemFace::heldAt(pos);
}

bool SpiritEquipPanelLogic::CheckPosIsActived(int32_t pos)
{
    return activePosDic.get(pos);
}

bool SpiritEquipPanelLogic::CheckCanEquip(int32_t typeId)
{
    const auto definition = ClientState::TryGetItemDesp(typeId);
    return definition &&
           Global::mInterClient->mMainCharacter->mRebornLevel >= definition->DB->_need_param;
}

void SpiritEquipPanelLogic::openBosses()
{
    constexpr int32_t roomForModel = 1000;
    openFeaturePanel("thisserverbosspanel", FunctionId::worldBosses, roomForModel,
                     UILayerType::Default);
}

void SpiritEquipPanelLogic::ClickRefineSpiritEquip()
{
    SystemOpenUtil::OpenPanel(FunctionId::spiritRefining);
}

Ref<spirit_equip_purify_consumeDB> SpiritEquipPanelLogic::purifyCost(const Ref<InterItem>& piece)
{
    // Returns null if there is no piece or it has no definition, so callers test the result
    // instead of the piece.
    return piece && piece->DB
               ? JsonDB::Get_spirit_equip_purify_consumeDB(
                     TableKeys::spiritPurifyConsume(piece->DB->_quality, piece->mPurifyLevel))
               : nullptr;
}

bool SpiritEquipPanelLogic::IsHighest(const Ref<InterItem>& piece)
{
    const auto cost = purifyCost(piece);
    if (!cost)
        LoggerHelper::Error(fmt::format("精炼消耗表缺少等级:{}", piece->mPurifyLevel));
    // A piece at level 5 is at its highest if its row has 5 as _next, but not if it has 6. A
    // missing row is logged and counts as not highest.
    return cost && piece->mPurifyLevel >= cost->_next;
}

bool SpiritEquipPanelLogic::CheckRefineLevelByLevel_Add(int32_t need_level)
{
    return need_level >= 1 && Global::mInterClient->mMainCharacter->mLevel >= need_level;
}

bool SpiritEquipPanelLogic::canRefine(const Ref<InterItem>& piece)
{
    const auto cost = purifyCost(piece);
    // A key, an amount or a needed level of 0 in the row gives false. The bag is checked last,
    // once the row and the hero's level allow purifying.
    return cost && cost->_consume._key > 0 && cost->_consume._value > 0 &&
           CheckRefineLevelByLevel_Add(cost->_need_level) &&
           CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost->_consume._key,
                                                          cost->_consume._value, false, false);
}

}
