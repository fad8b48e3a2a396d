#include "sandbox/equipment/jewelry/jewelry_server.h"

#include "config/json_db.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_server.h"
#include "tables/GuardEqpUpGradeDB.h"
#include "tables/itemdefDB.h"
#include "tables/ornament_fusionDB.h"

namespace sandbox {

void JewelryServer::onOpen()
{
    answer("EquipFusion", 200, &JewelryServer::fuse);
    answer("misc", 120, &JewelryServer::raiseGuard);
}

void JewelryServer::fuse(Session& session, const EquipFusion::C_S_ReqOrnamentFusion& request)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(request.nPos);
    if (!piece || request.nType < 1 || request.nType > 2)
        return;
    const auto row = JsonDB::ornament_fusionDBDict.get(piece->typeId * 10 + request.nType);
    const auto result = make<EquipFusion::S_C_ReqOrnamentFusion>();
    result->iResult =
        row && step(session, request.nPos, row->_next_equip_id, row->_need_level, row->_need_item);
    session.replyToWindow(120, 2, result);
}

void JewelryServer::raiseGuard(Session& session, const Misc::C_S_GuardEquipUpGrade& request)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(request.nPos);
    const auto row = JsonDB::GuardEqpUpGradeDBDict.get(piece ? piece->typeId : 0);
    if (row && row->_getEqpId != 0)
        step(session, request.nPos, row->_getEqpId,
             JsonDB::Get_itemdefDB(row->_getEqpId)->_need_level, row->_consume);
}

bool JewelryServer::step(Session& session, int32_t position, int32_t result, int32_t level,
                         const List<DBVector2>& materials)
{
    if (result == 0 || session.role->level < level)
        return false;
    for (const DBVector2& material : materials)
        if (session.role->state<Belongings>().count(material._key) < material._value)
            return false;
    for (const DBVector2& material : materials)
        take(session, material._key, material._value);
    part<BelongingsServer>().put(
        session, position,
        ForgeServer::turnedInto(session.role->state<Belongings>().at(position), result));
    part<CharacterServer>().tellAttributes(session);
    return true;
}

}
