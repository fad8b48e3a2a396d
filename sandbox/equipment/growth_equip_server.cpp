/*
 * Runs the equipment of the mount, whose level is kept as state of the role and decides which
 * pieces can be worn. Requests come in through the handlers that onOpen registers; feed and
 * raiseGrade do the work behind strengthen and forge, and both end in tellImproved. Worn pieces
 * have negative positions, while the mount's bag begins at bagBegin. On entering, the client is
 * told the mount's level.
 */
#include "sandbox/equipment/mount_equip_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "equipment/equip_util.h"
#include "messages/PlayerSystemIDSpace.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_expDB.h"
#include "tables/player_sys_eqp_strengthenDB.h"
#include "tables/player_sys_eqp_suitDB.h"

namespace sandbox {

namespace {

// What one level and one suit grade add to a piece's power. takeOff relies on powerOfGrade to undo
// what raiseGrade gave.
constexpr int32_t growthWindow = 2015, powerOfLevel = 120, powerOfGrade = 1500;

const itemdefDB& rowOfPiece(const Belongings::Item& piece)
{
    return *JsonDB::Get_itemdefDB(piece->typeId);
}

// Looks up the row by sub type and current level, so a reference taken before a level-up describes
// the old level.
const player_sys_eqp_strengthenDB& levelOfPiece(const Belongings::Item& piece)
{
    return *JsonDB::Get_player_sys_eqp_strengthenDB(
        TableKeys::systemStrengthen(rowOfPiece(piece)._sub_type, piece->strongData->upgradeCount));
}

// What was fed to a piece earlier counts again, reduced by _coef in ten-thousandths. A sum of 301
// with a _coef of 5000 is worth 150, as the fraction is dropped.
int32_t worthAsFood(const Belongings::Item& piece)
{
    const player_sys_eqp_strengthenDB& level = levelOfPiece(piece);
    const int32_t raw = piece->strongData->subUpgradeCount + level._total_exp +
                        JsonDB::Get_player_sys_eqp_expDB(rowOfPiece(piece)._phase)->_base_exp;
    return int32_t(float(level._coef) / 10000 * float(raw));
}

// Null also stands for a position that isn't the mount's, so callers need just one check.
Belongings::Item wornByMount(const Session& session, int32_t position)
{
    return EquipUtil::IsDressedInHorse(position) ? session.role->state<Belongings>().at(position)
                                                 : nullptr;
}

}

void MountEquipServer::onOpen()
{
    answer(Id::cReqBagUseItem, &MountEquipServer::wear);
    answer(Id::cReqUndressItem, &MountEquipServer::takeOff);
    answer("PlayerSystemEqpMgr", 100, &MountEquipServer::strengthen);
    answer("PlayerSystemEqpMgr", 101, &MountEquipServer::forge);
}

// His pieces go from his own bag to the mount's, each with a second one to feed.
void MountEquipServer::makeVeteran(Role& role)
{
    // Without a level, wear would refuse pieces whose _need_param is above 0.
    role.state<Mount>().level = 5;
    Belongings& belongings = role.state<Belongings>();
    int32_t next = bagBegin;
    // The loop runs over a copy, as put changes the items on the way. The first piece goes to
    // 10000 and its double to 10001, the next piece to 10002.
    for (const auto& [position, item] : std::map(belongings.items)) {
        if (!belongings.isInBag(position) || !InterMsg::InterItemDef::IsHorseEquip(item->typeId))
            continue;
        belongings.put(position, nullptr);
        belongings.put(next++, item);
        belongings.put(next++, Belongings::makeItem(item->typeId));
    }
}

void MountEquipServer::onEnter(Session& session)
{
    const auto stage = make<PlayerSystemIDSpace::PlayerSystemInfo>();
    stage->nSystemLevel = session.role->state<Mount>().level;
    // At level 0 there is no mount to tell about.
    if (stage->nSystemLevel == 0)
        return;
    // Both systems get the mount's level, and only the id differs between the two messages.
    for (const int32_t id : {system, soulRings}) {
        stage->nSystemID = id;
        session.replyToWindow(79, 2, stage);
    }
}

void MountEquipServer::wear(Session& session, int32_t position, int32_t type)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(position);
    // Requests for positions outside the mount's bag are ignored without a message, and so are
    // those whose type doesn't match the item there.
    if (!EquipUtil::IsInHorseEquipBag(position) || !piece || piece->typeId != type)
        return;
    if (session.role->state<Mount>().level < rowOfPiece(piece)._need_param)
        return session.alert("坐骑的等阶不足");
    // The target is the negative sub type. A piece already worn there comes back to the place of
    // the new one.
    part<BelongingsServer>().swap(session, position, -rowOfPiece(piece)._sub_type);
}

void MountEquipServer::takeOff(Session& session, int32_t position)
{
    const auto free = session.role->state<Belongings>().firstFree(bagBegin, bagSize);
    // Without a free place in the mount's bag nothing happens, and the piece keeps its grade.
    if (const Belongings::Item piece = wornByMount(session, position); piece && free) {
        // Reads the grade before the next line clears it; in the other order no power would be
        // removed.
        Belongings::addPower(piece, -ItemDetail::suitGrade.of(*piece) * powerOfGrade);
        ItemDetail::suitGrade.set(*piece, 0);
        part<BelongingsServer>().swap(session, position, *free);
    }
}

void MountEquipServer::strengthen(Session& session, const player_sys_eqp::C_S_Strengthen& request)
{
    const auto result = make<player_sys_eqp::S_C_StrengthenResult>();
    result->iResult = feed(session, request.iEqpPos, request.iConsumeEqpPos);
    session.replyToWindow(growthWindow, 1, result);
}

void MountEquipServer::forge(Session& session, const player_sys_eqp::C_S_SuitForge& request)
{
    const auto result = make<player_sys_eqp::S_C_SuitForgeResult>();
    result->iResult = raiseGrade(session, request.iEqpPos, request.iForgeType);
    session.replyToWindow(growthWindow, 2, result);
}

bool MountEquipServer::feed(Session& session, int32_t position, const List<int32_t>& foods)
{
    const Belongings::Item piece = wornByMount(session, position);
    if (!piece || piece->strongData->upgradeCount >= rowOfPiece(piece)._strengthen)
        return false;
    // References, so the piece itself changes and levelOfPiece follows the level.
    int32_t& level = piece->strongData->upgradeCount;
    int32_t& experience = piece->strongData->subUpgradeCount;
    const int32_t levelBefore = level, experienceBefore = experience;
    // Adds up the foods first and turns the sum into levels afterwards. As each place is emptied
    // at once, a repeated position adds nothing.
    for (const int32_t at : foods)
        if (const Belongings::Item food = session.role->state<Belongings>().at(at);
            food && EquipUtil::IsInHorseEquipBag(at)) {
            experience += worthAsFood(food);
            part<BelongingsServer>().put(session, at, nullptr);
        }
    // This must come before the loop below, which lowers the experience again and could hide that
    // something was eaten.
    if (experience == experienceBefore)
        return false;
    // With 500 experience and rows that need 200 and 250, the level rises by two and 50 remain for
    // the next. The piece's _strengthen ends the climb, and what is left over stays on it.
    for (; level < rowOfPiece(piece)._strengthen && experience >= levelOfPiece(piece)._exp; ++level)
        experience -= levelOfPiece(piece)._exp;
    tellImproved(session, position, (level - levelBefore) * powerOfLevel);
    return true;
}

// Forging 1 and 2 lead from no grade to that one, forging 3 from the first to the second.
bool MountEquipServer::raiseGrade(Session& session, int32_t position, int32_t forging)
{
    const Belongings::Item piece = wornByMount(session, position);
    // Forging 1 goes from 0 to 1, forging 2 from 0 to 2, forging 3 from 1 to 2.
    const int32_t from = forging == 3 ? 1 : 0, to = std::min(forging, 2);
    if (!piece || forging < 1 || forging > 3 || ItemDetail::suitGrade.of(*piece) != from)
        return false;
    const itemdefDB& row = rowOfPiece(piece);
    const player_sys_eqp_suitDB& suit =
        *JsonDB::Get_player_sys_eqp_suitDB(TableKeys::systemSuit(row._sub_type, row._phase));
    std::map<int32_t, int32_t> cost;
    // Adds up repeated materials. Forging 3 starts from the high cost as well, and the loop
    // further down lowers it.
    for (const DBVector2& need : TableText::pairs(to == 1 ? suit._low_consume : suit._high_consume))
        cost[need._key] += need._value;
    // Has to be asked before the deduction: a table without a cost means no forging, while a cost
    // lowered to 0 is still valid.
    if (cost.empty())
        return false;
    // What the first grade cost is credited: 50 less 20 leaves 30. A material that only the low
    // suit needs ends up at 0 and so demands nothing.
    for (const DBVector2& paid : TableText::pairs(from == 1 ? suit._low_consume : ""))
        cost[paid._key] = std::max(cost[paid._key] - paid._value, 0);

    // The first loop only checks and the second one takes, so a failure costs nothing.
    for (const auto& [type, count] : cost)
        if (session.role->state<Belongings>().count(type) < count) {
            session.alert(JsonDB::Get_itemdefDB(type)->_name + "不足");
            return false;
        }
    for (const auto& [type, count] : cost)
        take(session, type, count);
    ItemDetail::suitGrade.set(*piece, to);
    // Forging 2 adds 3000, forging 3 adds 1500.
    tellImproved(session, position, (to - from) * powerOfGrade);
    return true;
}

// Call it only for a position where a piece is worn. A change of 0 is fine, as when food brought
// experience but no level.
void MountEquipServer::tellImproved(Session& session, int32_t position, int64_t addedPower)
{
    Belongings::addPower(wornByMount(session, position), addedPower);
    part<BelongingsServer>().tellItem(session, position);
    part<CharacterServer>().tellAttributes(session);
}

}
