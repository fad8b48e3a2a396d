/*
 * Holds the rules shared by the growth systems: which positions and bags belong to a system, which
 * piece is best, what feeding yields and what a suit costs. One static table describes the
 * systems, and the other functions combine it with the character's items and the configuration
 * tables. Nothing here changes a piece, so results reflect the moment of the call. Many lookups
 * return null or an empty list for a piece without a table row, and callers have to allow for
 * that.
 */
#include "equipment/growth/growth_equipment.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "equipment/fusion/material_system_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_expDB.h"
#include "tables/player_sys_eqp_strengthenDB.h"
#include "tables/player_sys_eqp_suitDB.h"

namespace growthEquipment {

// Each row follows the field order of System. The order of the rows doesn't matter, since system
// searches by id and levelForPiece takes a maximum.
static std::span<const System> systems()
{
    using Def = InterMsg::InterItemDef;
    using Util = EquipUtil;
    // clang-format off
    static const System all[] = {
        {100, "D_C_L_10776", &Util::wingEquipPos,    Util::IsInWingEquipBag,   Def::IsWingEquip,    1244,  1},
        {200, "D_C_L_10775", &Util::horseEquipPos,   Util::IsInHorseEquipBag,  Def::IsHorseEquip,   1241,  0},
        {300, "D_C_L_10777", &Util::fazhenEquipPos,  Util::IsInFazhenEquipBag, Def::IsFazhenEquip,  1247,  2},
        {401, "D_C_L_10778", &Util::traceEquipPos,   Util::IsInTraceEquipBag,  Def::IsTraceEquip,   1250,  3},
        {407, "D_C_L_10782", &Util::jadeEquipPos,    Util::IsInJadeEquipBag,   Def::IsJadeEquip,    1259,  4},
        {408, "D_C_L_10783", &Util::cloakEquipPos,   Util::IsInCloakEquipBag,  Def::IsCloakEquip,   1262,  5},
        {409, "D_C_L_10784", &Util::trumpEquipPos,   Util::IsInTrumpEquipBag,  Def::IsTrumpEquip,   1265,  6},
        {410, "D_C_L_10790", &Util::hunHuanEquipPos, Util::IsHunHuanEquipBag,  Def::IsHunHuanEquip,    0,  7},
        {411, "D_C_L_10791", &Util::huDunEquipPos,   Util::IsHuDunEquipBag,    Def::IsHuDunEquip,      0,  8},
    };
    // clang-format on
    return all;
}

// The result is a reference to static data, so callers may keep it. For an unknown id both
// predicates return false, but positions is null and has to be checked before use.
const System& system(int32_t id)
{
    constexpr auto never = [](int32_t) { return false; };
    static const System unknown{0, "", nullptr, never, never, 0, -1};
    const auto found = std::ranges::find(systems(), id, &System::id);
    return found == systems().end() ? unknown : *found;
}

int32_t levelOf(int32_t systemId)
{
    // This needs a connected client with a main character, as neither pointer is tested.
    return Global::mInterClient->mMainCharacter->mPlayerSystemLevelDic.get(systemId);
}

// Returns the level that counts for a piece. Mounts and soul rings wear the same pieces, and so do
// wings and shields. Of two such systems the higher level counts.
int32_t levelForPiece(int32_t typeId)
{
    // A type that no system wears keeps this 0. If two systems wear it at levels 12 and 30, the
    // result is 30.
    int32_t highest = 0;
    for (const System& system : systems())
        if (system.isPiece(typeId))
            highest = std::max(highest, levelOf(system.id));
    return highest;
}

Item bestFor(int32_t position, int32_t level)
{
    // Phase outweighs level: phase 4 at level 1 beats phase 3 at level 9. The row isn't checked
    // here, so rank may only be called for items that have one.
    const auto rank = [](const Item& item) {
        return std::pair(itemRow(item)->_phase, item->mLevel);
    };
    Item best;
    for (const auto& [at, item, _] : Global::mInterClient->FourSysEquipInBag) {
        const Ref<itemdefDB> row = itemRow(item);
        // A position of -3602 matches sub type 3602. The row is tested before rank uses it, and
        // the strict comparison keeps the first of two equal pieces.
        if (row && row->_sub_type == -position && row->_need_param <= level &&
            (!best || rank(item) > rank(best)))
            best = item;
    }
    return best;
}

Ref<player_sys_eqp_strengthenDB> levelRow(const Item& piece, int32_t level)
{
    const Ref<itemdefDB> row = itemRow(piece);
    return row ? JsonDB::player_sys_eqp_strengthenDBDict.get(
                     TableKeys::systemStrengthen(row->_sub_type, level))
               : nullptr;
}

bool isAtTop(const Item& piece)
{
    const Ref<itemdefDB> row = itemRow(piece);
    // Without a table row, as for an empty slot, this gives false before the piece is touched.
    return row && piece->mUpgradeCount >= row->_strengthen;
}

// Returns the experience that a piece gives as food, in single precision as the server counts.
int64_t experienceOf(const Item& food)
{
    constexpr int32_t whole = 10000;
    const Ref<itemdefDB> row = itemRow(food);
    if (!row)
        return 0;
    const auto phase = JsonDB::player_sys_eqp_expDBDict.get(row->_phase);
    const auto level = levelRow(food, food->mUpgradeCount);
    // The sum is the progress within the present level, the base of the phase and the total of the
    // levels already gained. With 50, 100 and 400 it is 550, and a coefficient of 5000 in 10000
    // makes that 275.
    const int64_t raw = int64_t(food->mSubUpgradeCount) + (phase ? phase->_base_exp : 0) +
                        (level ? level->_total_exp : 0);
    // The order of the float operations matters, as single precision rounds sums above 16,777,216
    // and the cast then drops the fraction. Without a level row the factor is 1.
    return int64_t(float(level ? level->_coef : whole) / whole * float(raw));
}

// The experience counts from the present level's total, and progress already made within the level
// isn't added here. From level 3 with total 300, an offer of 250 reaches 550. If levels 4, 5 and 6
// have totals of 400, 520 and 700, the result is 5.
int32_t levelReached(const Item& piece, int64_t experience)
{
    int32_t level = piece->mUpgradeCount;
    const auto present = levelRow(piece, level);
    for (; present && level < itemRow(piece)->_strengthen; ++level)
        if (const auto next = levelRow(piece, level + 1);
            !next || next->_total_exp > present->_total_exp + experience)
            break;
    // Too little experience still gives the next level, so the caller has a target to show. A
    // piece at its top also gets one more, which is why isAtTop has to be asked separately.
    return std::max(level, piece->mUpgradeCount + 1);
}

Ref<player_sys_eqp_suitDB> suitRow(const Item& piece)
{
    const Ref<itemdefDB> row = itemRow(piece);
    return row ? JsonDB::player_sys_eqp_suitDBDict.get(
                     TableKeys::systemSuit(row->_sub_type, row->_phase))
               : nullptr;
}

bool isSet(const Text& column)
{
    return !column.empty() && column != "0";
}

List<DBVector2> forgingCost(const Item& piece, Grade grade)
{
    const Ref<player_sys_eqp_suitDB> suit = suitRow(piece);
    // An empty list here means that there is no suit or the grade is already reached, not that
    // forging is free. canForge therefore tests both itself.
    if (!suit || piece->mSuitFlag >= grade)
        return {};
    const List<DBVector2> low = TableText::pairs(suit->_low_consume);
    if (grade == Xianpin)
        return low;
    const List<DBVector2> left;
    // The loop works on a copy of each need. If the high grade takes 10 of a material and the low
    // grade took 4, a Xianpin piece still pays 6 and a plain one 10. Needs that fall to 0 are
    // dropped.
    for (DBVector2 need : TableText::pairs(suit->_high_consume)) {
        for (const DBVector2& paid : low)
            if (piece->mSuitFlag == Xianpin && paid._key == need._key)
                need._value -= paid._value;
        if (need._value > 0)
            left.add(need);
    }
    return left;
}

bool canForge(const Item& piece, Grade grade)
{
    // The suit row comes first because it implies an item row, which the phase test dereferences.
    // Xianpin has no phase test here, so RefreshRedPoint checks xianpinPhase on its own.
    return suitRow(piece) && piece->mSuitFlag < grade &&
           (grade == Xianpin || itemRow(piece)->_phase >= shenpinPhase) &&
           LogicLibrary::MaterialSystemLogic::holdsAll(forgingCost(piece, grade));
}

int32_t wornOfSuit(int32_t systemId, int32_t grade, int32_t phase)
{
    const List<int32_t>* positions = system(systemId).positions;
    if (!positions)
        return 0;
    // Grade and phase both have to match exactly. A Shenpin piece doesn't count towards a Xianpin
    // suit, nor a phase 5 piece towards phase 4.
    return int32_t(std::ranges::count_if(positions->view(), [=](int32_t position) {
        const Item worn = itemFace::heldAt(position);
        return itemRow(worn) && worn->mSuitFlag == grade && itemRow(worn)->_phase == phase;
    }));
}

int32_t fullSuit(const player_sys_eqp_suitDB& suit)
{
    const List<int32_t> tiers = TableText::numbers(suit._need_num);
    // The last number is taken, not the largest, so the column has to be in ascending order. Tiers
    // of 2, 4 and 6 give 6.
    return tiers.empty() ? 0 : tiers.back();
}

}
