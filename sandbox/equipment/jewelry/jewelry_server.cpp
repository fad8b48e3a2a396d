/*
 * Moves jewelry and guards along their chains of upgrades and reports the bonuses of worn guards.
 * fuse and raiseGuard find the table row for a piece and leave the exchange to step. canFuse and
 * canRaiseGuard apply the same test, canStep, without changing anything.
 */
#include "sandbox/equipment/jewelry/jewelry_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_server.h"
#include "tables/GuardEqpUpGradeDB.h"
#include "tables/itemdefDB.h"
#include "tables/ornament_fusionDB.h"

namespace sandbox {

namespace {

constexpr int32_t experienceGuard = -44, damageGuard = -46;  // the positions where guards are worn

// The experience bonus comes from the guard at -44 and the protection from the one at -46. The
// amount is the number in the item's _use_param, and an empty position gives 0.
int32_t givenByGuards(const Role& role, Bonus kind)
{
    if (kind != Bonus::Experience && kind != Bonus::Protection)
        return 0;
    const Belongings::Item guard =
        role.state<Belongings>().at(kind == Bonus::Experience ? experienceGuard : damageGuard);
    return guard ? BQUtil::ParseInt(JsonDB::Get_itemdefDB(guard->typeId)->_use_param) : 0;
}

// A result of 0 marks the end of a chain. Each material is compared with the bag on its own, so
// the list should name a type once.
bool canStep(const Role& role, int32_t result, int32_t level, const List<DBVector2>& materials)
{
    return result != 0 && role.level >= level &&
           std::ranges::all_of(materials.view(), [&](const DBVector2& material) {
               return role.state<Belongings>().count(material._key) >= material._value;
           });
}

}

bool JewelryServer::canFuse(const Role& role)
{
    for (const int32_t position : {-40, -42})
        for (const int32_t kind : {1, 2}) {
            const Belongings::Item piece = role.state<Belongings>().at(position);
            // The key joins type and kind: type 500 with kind 2 is row 5002. A kind must therefore
            // stay a single digit.
            const auto row =
                piece ? JsonDB::ornament_fusionDBDict.get(piece->typeId * 10 + kind) : nullptr;
            if (row && canStep(role, row->_next_equip_id, row->_need_level, row->_need_item))
                return true;
        }
    return false;
}

bool JewelryServer::canRaiseGuard(const Role& role)
{
    for (const int32_t position : {experienceGuard, damageGuard}) {
        const Belongings::Item piece = role.state<Belongings>().at(position);
        const auto row = piece ? JsonDB::GuardEqpUpGradeDBDict.get(piece->typeId) : nullptr;
        // The result is tested here already, because its level requirement is read from the item
        // table before canStep runs.
        if (row && row->_getEqpId != 0 &&
            canStep(role, row->_getEqpId, JsonDB::Get_itemdefDB(row->_getEqpId)->_need_level,
                    row->_consume))
            return true;
    }
    return false;
}

void JewelryServer::onOpen()
{
    answer("EquipFusion", 200, &JewelryServer::fuse);
    answer("misc", 120, &JewelryServer::raiseGuard);
    // Registers a function that looks at the worn guards when asked, so changing a guard needs no
    // update here.
    part<BonusServer>().add(&givenByGuards);
}

void JewelryServer::fuse(Session& session, const EquipFusion::C_S_ReqOrnamentFusion& request)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(request.nPos);
    if (!piece || request.nType < 1 || request.nType > 2)
        return;
    const auto row = JsonDB::ornament_fusionDBDict.get(piece->typeId * 10 + request.nType);
    const auto result = make<EquipFusion::S_C_ReqOrnamentFusion>();
    // A piece without a row fails here but still gets its reply; a bad request above gets none.
    result->iResult =
        row && step(session, request.nPos, row->_next_equip_id, row->_need_level, row->_need_item);
    session.replyToWindow(120, 2, result);
}

void JewelryServer::raiseGuard(Session& session, const Misc::C_S_GuardEquipUpGrade& request)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(request.nPos);
    // An empty position looks up type 0, so the check of the row covers both cases.
    const auto row = JsonDB::GuardEqpUpGradeDBDict.get(piece ? piece->typeId : 0);
    if (row && row->_getEqpId != 0)
        step(session, request.nPos, row->_getEqpId,
             JsonDB::Get_itemdefDB(row->_getEqpId)->_need_level, row->_consume);
}

bool JewelryServer::step(Session& session, int32_t position, int32_t result, int32_t level,
                         const List<DBVector2>& materials)
{
    // Nothing is taken until the whole step is known to be possible.
    if (!canStep(*session.role, result, level, materials))
        return false;
    for (const DBVector2& material : materials)
        take(session, material._key, material._value);
    // The new piece is made from the old one and takes its position, so a worn piece stays worn.
    // Attributes are sent after the exchange.
    part<BelongingsServer>().put(
        session, position,
        ForgeServer::turnedInto(session.role->state<Belongings>().at(position), result));
    part<CharacterServer>().tellAttributes(session);
    return true;
}

}
