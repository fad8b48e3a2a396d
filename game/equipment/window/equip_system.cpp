/*
 * Sets up the forge window's menu and keeps the red point for spirit up to date. A change of an
 * item from the server starts a check of the worn pieces, whose result goes into the client's
 * mRedPointDic. If it differs from the entry there, FRESH_RED_POINT is sent, and open windows then
 * read their points again.
 */
#include "equipment/window/equip_system.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "equipment/common/equip_pos.h"
#include "items/cells/item_face.h"
#include "messages/EquipAppendSpirit.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/function_id.h"
#include "tables/EquipAppendSpiritDB.h"

EquipSystem::EquipSystem()
{
    defaultUID = FunctionId::strengthening;
}

void EquipSystem::onCreate()
{
    readMenu("EquipSystem");
    // Runs after the menu is read, so the entries from the settings are already there.
    LuaCallGetEquipSystemData();
}

void EquipSystem::LuaCallGetEquipSystemData() {}

namespace LogicLibrary {

void EquipSystemLogic::Init()
{
    // Must be filled before the check below, which walks through these positions.
    playerEquipPosList = EquipPos::inTheForge(10);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &EquipSystemLogic::OnItemChange);
    CheckEquipAppendSpiritRedPoint(false);
}

void EquipSystemLogic::Dipsose()
{
    unlistenAll();
}

void EquipSystemLogic::OnItemChange(const ChangedItem& change)
{
    if (change.fromServer)
        CheckEquipAppendSpiritRedPoint(false);
}

void EquipSystemLogic::CheckEquipAppendSpiritRedPoint(bool isCheckAll)
{
    constexpr int32_t spiritPoint = 1289;
    bool found = false;
    for (const int32_t position : playerEquipPosList) {
        const auto item = itemFace::heldAt(position);
        // The table is keyed without the position: at position 3 a mSpiritLevel of 30012 gives the
        // key 12.
        const auto level =
            item ? JsonDB::EquipAppendSpiritDBDict.get(item->mSpiritLevel - position * 10000)
                 : nullptr;
        if (!level)
            continue;
        // A _next_id of 0 marks the last level, which has nothing more to pay for.
        const bool isAffordable =
            level->_next_id != 0 && CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                                        level->_consume._key, level->_consume._value, false, false);
        found |= isAffordable;
        // Stopping here leaves this position and the later ones unwritten in the map, so the map
        // needs a check with isCheckAll before it is read.
        if (isAffordable && !isCheckAll)
            break;
        equipAppendSpiritRedPointList.set(position, isAffordable);
    }
    if (!Global::mInterClient)
        return;
    const auto& points = Global::mInterClient->mRedPointDic;
    // The message goes out only when the point changes or has no entry yet, which spares the
    // windows a refresh at every item change.
    if (points.has(spiritPoint) && (points.at(spiritPoint) >= 1) == found)
        return;
    points.set(spiritPoint, found);
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT);
}

void EquipSystemLogic::OnAppendSpiritResult(
    const Ref<EquipAppendSpirit::S_C_AppendSpiritResult>& result)
{
    MsgDispatch::SendMsg(APPEND_SPIRIT_RESULT, result);
}

Text EquipSystemLogic::SetNoEquipdata(int32_t pos)
{
    return EquipPos::emptyName(pos);
}

}
