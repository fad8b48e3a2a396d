/*
 * Turns three numbers of an item record into the progress of training, and works out what feeding
 * would make of them. Most answers start from step(), which finds the table row for the piece's
 * quality and its present count of upgrades. feed() changes only this small copy, so a caller can
 * try out food without touching the item itself.
 */
#include "growth/pets/equipment/piece_training.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/pet_equip_evolutionDB.h"
#include "tables/pet_equip_infoDB.h"

PieceTraining PieceTraining::of(const InterMsg::InterItem& piece)
{
    return {piece.mTypeID, piece.mPetUpgradeCount, piece.mPetExp};
}

Ref<pet_equip_evolutionDB> PieceTraining::step() const
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    return row ? JsonDB::pet_equip_evolutionDBDict.get(
                     TableKeys::petEquipEvolution(row->_quality, upgrades))
               : nullptr;
}

bool PieceTraining::isTop() const
{
    const auto next = step();
    return next && next->_next_id == 0;
}

float PieceTraining::share() const
{
    const auto next = step();
    // A piece at the top counts as full and an unknown one as empty.
    if (!next || next->_next_id == 0)
        return next ? 1 : 0;
    return next->_exp > 0 ? std::clamp(float(experience) / float(next->_exp), 0.f, 1.f) : 0;
}

int32_t PieceTraining::mostAttributes() const
{
    const auto info = JsonDB::pet_equip_infoDBDict.get(type);
    const List<int32_t> range = TableText::numbers(info ? info->_attr_num_range : Text(), ';');
    return range.empty() ? 0 : range.back();
}

// Returns what the piece is worth as food. That is a part of all that it was ever fed, and of what
// it gives by itself.
int64_t PieceTraining::asFood() const
{
    constexpr int64_t whole = 10000;
    const auto own = step();
    if (!own)
        return 0;
    const auto info = JsonDB::pet_equip_infoDBDict.get(type);
    int64_t sum = experience + (info ? info->_add_exp : 0);
    // Adds the cost of each upgrade already passed, as experience holds only what came after the
    // last one. With 2 upgrades, the rows for 0 and 1 are added. The sum is then scaled in parts
    // of 10000: 500 at a _coef of 8000 gives 400.
    for (PieceTraining earlier{type}; earlier.upgrades < upgrades; ++earlier.upgrades)
        if (const auto passed = earlier.step())
            sum += passed->_exp;
        else
            break;
    return sum * own->_coef / whole;
}

int32_t PieceTraining::feed(int64_t food)
{
    int32_t newAttributes = 0;
    experience += food;
    // One feeding can pass several upgrades. If the rows ask for 100 and then 150, a piece with 30
    // that gets 240 goes from 270 to 170 to 20, two upgrades higher. At the top the loop stops,
    // and the surplus stays in experience.
    for (auto next = step(); next && next->_next_id != 0 && experience >= next->_exp;
         next = step()) {
        experience -= next->_exp;
        newAttributes += next->_rand_append_attr == 1;
        ++upgrades;
    }
    return newAttributes;
}
