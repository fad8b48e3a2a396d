/*
 * Turns materials or pieces of equipment into other goods by the formulas of one table. The
 * formula's type decides the way: below firstEquipType merge makes any number of goods without a
 * draw, and from there on fuse uses up chosen pieces for a chance at one better piece. Both check
 * everything before they take anything. The stars of a piece are written by withStars and read by
 * starsOf, so a fused piece can be matched against a further formula.
 */
#include "sandbox/equipment/fusion/fusion_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "equipment/fusion/material_system_logic.h"
#include "messages/Fusionsystem.h"
#include "protocol/records/item_def.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/growth/pets/pet_equipment_server.h"
#include "sandbox/items/room.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"

using LogicLibrary::MaterialSystemLogic;

namespace sandbox {

namespace {

// withStars and starsOf must agree on these two keys, or the stars are not found again.
constexpr int32_t excellentGroup = 7, starsKey = 201;

// Returns whether nothing was spent on the piece yet. Only such pieces may be fused.
bool isUntouched(const Belongings::Item& piece)
{
    if (InterMsg::InterItemDef::IsPetEquip(piece->typeId))
        return !PetPiece(*piece).isLocked && PetPiece(*piece).upgrades < 1;
    return piece->strongData && piece->strongData->upgradeCount < 1 &&
           piece->wpData->washPrayAdd1 < 1;
}

// The condition holds phase, quality and stars, and all must match exactly: (4, 5, 1) takes only
// pieces of phase 4 and quality 5 with one star. Pieces for pets fit only formulas for pets, and
// the other way round.
bool fits(const Belongings::Item& piece, const FusionSystemDB& formula)
{
    const bool isForPets = formula._type == MaterialSystemLogic::petEquipType;
    if (!piece || InterMsg::InterItemDef::IsPetEquip(piece->typeId) != isForPets)
        return false;
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(piece->typeId);
    return row && row->_phase == int32_t(formula._condition.x) &&
           row->_quality == int32_t(formula._condition.y) && isUntouched(piece) &&
           FusionServer::starsOf(piece) == int32_t(formula._condition.z);
}

// The table lists a chance for exact numbers of pieces. A number that is not listed gives 0, and
// no draw is below that.
int32_t chanceWith(const FusionSystemDB& formula, int32_t pieces)
{
    for (const DBVector2& chance : formula._successRate)
        if (chance._key == pieces)
            return chance._value;
    return 0;
}

}

void FusionServer::onOpen()
{
    answer(Id::cReqGemStoneFusion, &FusionServer::merge);
    answer("EquipFusion", 100, &FusionServer::fuse);
}

// Gives a piece its stars. Each adds a tenth of the piece's own fight power.
Belongings::Item FusionServer::withStars(const Belongings::Item& piece, int32_t stars)
{
    const auto number = make<item::ParamKeyValue>();
    number->subKey = starsKey;
    number->value = std::to_string(stars);
    const auto group = make<item::ParamInfo>();
    group->key = excellentGroup;
    group->kvList.add(number);
    // This adds a group without looking for an old one, and starsOf returns the first it finds, so
    // the stars should be given only once.
    piece->extData->paramInfoList.add(group);
    // The tenth is rounded down before it is multiplied: a power of 1009 with 2 stars becomes 1009
    // + 100 * 2 = 1209.
    piece->baseData->ce += piece->baseData->ce / 10 * stars;
    piece->baseData->equipCE = piece->baseData->ce;
    return piece;
}

int32_t FusionServer::starsOf(const Belongings::Item& piece)
{
    if (piece->extData)
        for (const auto& group : piece->extData->paramInfoList)
            for (const auto& number : group->kvList)
                if (group->key == excellentGroup && number->subKey == starsKey)
                    return BQUtil::ParseInt(number->value);
    return 0;
}

void FusionServer::merge(Session& session, int32_t type, int32_t id, int32_t count)
{
    constexpr int32_t window = 19;
    const Ref<FusionSystemDB> formula = JsonDB::FusionSystemDBDict.get(id);
    // Formulas for equipment are turned away here, because they need chosen pieces and go through
    // fuse.
    if (!formula || formula->_type != type || type >= MaterialSystemLogic::firstEquipType ||
        count < 1)
        return;
    const Belongings& belongings = session.role->state<Belongings>();
    if (!belongings.firstFree(0, belongings.bagSize()))
        return session.refuse("背包空间不足");
    // All materials are checked before the first is taken, so a refusal costs nothing. The product
    // is computed in 64 bits, since the client chooses the count and could overflow 32.
    for (const DBVector2& need : formula->_consume)
        if (belongings.count(need._key) < int64_t(need._value) * count)
            return session.refuse("材料不足");

    for (const DBVector2& need : formula->_consume)
        take(session, need._key, int64_t(need._value) * count);
    give(session, formula->_mergeID, count);
    const auto result = make<Fusionsystem::Fusionsystem>();
    result->windowparam = 1;
    session.replyToWindow(window, 1, result);
}

// Fuses pieces of equipment. They and the materials are used up even if the fusion fails.
void FusionServer::fuse(Session& session, const EquipFusion::C_S_ReqEquipFusion& request)
{
    constexpr int32_t window = 120;
    const Ref<FusionSystemDB> formula = JsonDB::FusionSystemDBDict.get(request.iFormulaId);
    const Belongings& belongings = session.role->state<Belongings>();
    const auto pieces = request.iPos.view();
    // The set drops repeated positions, so a piece that is sent twice counts once towards the
    // chance.
    const std::set<int32_t> positions(pieces.begin(), pieces.end());
    if (!formula || formula->_type < MaterialSystemLogic::firstEquipType || positions.empty())
        return;
    // One piece that does not fit, or lies outside the bag for its type, ends the request before
    // anything is used up.
    for (const int32_t position : positions)
        if (const Belongings::Item piece = belongings.at(position);
            !fits(piece, *formula) || !belongings.isInBagOf(piece->typeId, position))
            return;
    for (const DBVector2& need : formula->_consume)
        if (belongings.count(need._key) < need._value)
            return ForgeServer::refuseFor(session, need._key);

    const auto result = make<EquipFusion::S_C_EquipFusionResult>();
    // The result is 1 for success and 0 for failure. A chance of 3000 succeeds with draws below
    // 3000 out of 10000.
    result->iResult = Random::index(10000) < chanceWith(*formula, int32_t(positions.size()));
    for (const DBVector2& need : formula->_consume)
        take(session, need._key, need._value);
    // The pieces are removed before a place is sought, so their cells count as free for the new
    // piece.
    for (const int32_t position : positions)
        part<BelongingsServer>().put(session, position, nullptr);
    if (result->iResult == 1) {
        const Room room = Room::of(belongings, formula->_mergeID);
        const int32_t place = *belongings.firstFree(room.from, room.size);
        // The stars are added before the client is told of the item, so it gets the final power.
        session.role->state<Belongings>().put(
            place, withStars(Belongings::makeItem(formula->_mergeID), formula->_star));
        part<BelongingsServer>().tellItem(session, place, 1);
    }
    session.replyToWindow(window, 1, result);
}

}
