/*
 * Answers what is worn at one part of a god power, what the bag offers for it, and whether it can
 * be strengthened or raised. A part is just a system and a number; everything else is looked up on
 * each call from the items, the model's state and the tables, so results follow the latest news.
 * Both panels use these answers for their buttons and red dots. wearGodPower() goes the other way
 * and derives system and position from an item's subtype.
 */
#include "growth/god_powers/god_power_part.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "items/cells/costs.h"
#include "items/cells/item_face.h"
#include "messages/GodPowerEquip.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/GodPowerEquipPublicDB.h"
#include "tables/GodPowerEquipStrengthenDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItemDef;
using LogicLibrary::GodPowerEquipPanelLogic;

static Ref<GodPowerEquipPanelLogic> godPowers()
{
    return ModelManager::Get<GodPowerEquipPanelLogic>();
}

static int32_t phaseOf(const GodPowerPart::Piece& piece)
{
    const Ref<itemdefDB> row = itemRow(piece);
    return row ? row->_phase : 0;
}

static int32_t subTypeOf(const GodPowerPart& part)
{
    // System 1, part 3 gives (1 + 57) * 100 + 3 = 5803. This must match _sub_type in the item
    // table, by which bestInBag() finds pieces.
    return (part.system + 57) * 100 + part.part;
}

List<GodPowerPart> GodPowerPart::all(int32_t system)
{
    const List<GodPowerPart> parts;
    for (int32_t part = 1; part <= count; ++part)
        parts.add({system, part});
    return parts;
}

Text GodPowerPart::nameOf(int32_t part)
{
    constexpr int32_t onlyRow = 1;
    const auto rules = JsonDB::GodPowerEquipPublicDBDict.get(onlyRow);
    const List<Text> names = TableText::entries(rules ? rules->_equipPosName : Text(), ';');
    // Parts count from 1 and the list from 0, so part 1 takes names[0]. A part beyond the list
    // gets an empty name.
    return part <= names.size() ? names[part - 1] : Text();
}

int32_t GodPowerPart::position() const
{
    return InterItemDef::GetGodPowerEquipPos(subTypeOf(*this));
}

GodPowerPart::Piece GodPowerPart::worn() const
{
    return itemFace::heldAt(position());
}

int32_t GodPowerPart::phase() const
{
    return phaseOf(worn());
}

GodPowerPart::Piece GodPowerPart::bestInBag() const
{
    Piece best;
    // System 0 means that no power is chosen yet, so nothing is offered.
    if (system < 1)
        return best;
    for (const auto& [position, piece, _] : Global::mInterClient->BagItemDic) {
        const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(piece->mTypeID);
        // The comparison is strict, so of several pieces with the same highest phase the first one
        // met is kept.
        if (row && row->_sub_type == subTypeOf(*this) && (!best || row->_phase > phaseOf(best)))
            best = piece;
    }
    return best;
}

GodPowerPart::Piece GodPowerPart::better() const
{
    const Piece best = bestInBag();
    return best && (!worn() || phaseOf(best) > phase()) ? best : nullptr;
}

int32_t GodPowerPart::level() const
{
    if (const auto state = godPowers()->godPowerEquipData)
        for (const auto& place : state->Strengthenlist)
            if (place->nPos == position())
                return place->nLevel;
    return 0;
}

Ref<GodPowerEquipStrengthenDB> GodPowerPart::strength(int32_t level) const
{
    const auto& rows = godPowers()->strengthenRows();
    const auto row = rows.find({system, part, level});
    return row == rows.end() ? nullptr : row->second;
}

Ref<GodPowerEquipStrengthenDB> GodPowerPart::nextMilestone() const
{
    const auto& rows = godPowers()->strengthenRows();
    // The search covers the levels above the current one within this part: for part 3 at level 4,
    // it runs from the first key after {system, 3, 4} up to, but not including, {system, 4, 0}.
    const auto end = rows.lower_bound({system, part + 1, 0});
    for (auto row = rows.upper_bound({system, part, level()}); row != end; ++row)
        if (row->second->_addBaseAttrScale > 0)
            return row->second;
    return nullptr;
}

bool GodPowerPart::isGrownEnough() const
{
    const auto row = strength(level());
    return row && phase() >= row->_phaseLimit;
}

bool GodPowerPart::canStrengthen() const
{
    // The order matters: isGrownEnough() is true only if the row of the current level exists,
    // which allows the last test to use that row directly.
    return worn() && isGrownEnough() && strength(level() + 1) &&
           holdsAll(strength(level())->_consume);
}

Ref<GodPowerEquipConfigDB> GodPowerPart::nextPhase() const
{
    const Piece piece = worn();
    const auto row = piece ? JsonDB::GodPowerEquipConfigDBDict.get(piece->mTypeID) : nullptr;
    // Returns the worn piece's own row, with the costs of the step and the id of the resulting
    // piece, and not the row of that resulting piece.
    return row && row->_getEqpId > 0 ? row : nullptr;
}

bool GodPowerPart::canRaise() const
{
    const auto row = nextPhase();
    return row && godPowers()->power() >= row->_upGradeNeedGodPowerVal &&
           holdsAll(row->_upGradeConsume);
}

void wearGodPower(const InterMsg::InterItem& piece)
{
    const int32_t kind = JsonDB::Get_itemdefDB(piece.mTypeID)->_sub_type;
    // The slot is asked with the position the piece will go to; if it refuses, no message is sent.
    if (!godPowers()->wearing.ask(InterItemDef::GetGodPowerEquipPos(kind)))
        return;
    const auto wish = make<GodPowerEquip::C_S_DressEquip>();
    wish->nSystemId = InterItemDef::GetGodPowerEquipSystem(kind);
    wish->nEquipId = piece.mTypeID;
    // This is where the piece lies now, not the place where it will be worn.
    wish->nPos = piece.mPosition;
    Global::SendLuaMsg(GodPowerEquipPanelLogic::server, 103, wish);
}
