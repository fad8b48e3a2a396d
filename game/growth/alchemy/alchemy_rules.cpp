/*
 * Answers questions about an elixir from its record and the tables: what it still takes, whether
 * it is finished, and what it gives. Nothing is stored here, so the results follow the record that
 * is passed in. The checks for souls build on takesMore, those for pills on takesMorePills, and
 * the fight power on attributesOf and bonusOf. Missing table rows count as "takes nothing" or
 * "adds nothing".
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/alchemy/alchemy_panel_logic.h"
#include "messages/alchemy.h"
#include "protocol/records/item_def.h"
#include "tables/alchemy_attrDB.h"
#include "tables/alchemy_base_infoDB.h"
#include "tables/leach_attrDB.h"

namespace LogicLibrary {

using Taken = Ref<alchemy::ScheduleStruct>;

static bool isHeld(int32_t type)
{
    return InterMsg::InterItemDef::GetItemNumInBag(type) > 0;
}

static bool takesMore(const Taken& soul)
{
    const auto row = JsonDB::alchemy_attrDBDict.get(soul->nKey);
    // A soul without a table row takes no more, so it can never make the elixir refinable.
    return row && soul->nValue < row->_alchemy_max;
}

// The limit for a soul can rise. Returns whether the elixir has taken as much as the highest limit
// allows.
static bool isAtLastCap(const Taken& soul)
{
    const auto row = JsonDB::alchemy_attrDBDict.get(soul->nKey);
    const List<int32_t> caps = TableText::numbers(row ? row->_alchemy_max_new : "");
    // With limits 10, 20 and 30 and a present limit of 20, a soul at 20 takes no more now but
    // isn't at the last limit, as 20 < 30. A missing row or an empty list gives false.
    return !takesMore(soul) && !caps.empty() && soul->nValue >= caps.back();
}

// Returns whether the elixir takes more inner pills at its present level. An elixir has exactly one
// kind of inner pill.
static bool takesMorePills(const AlchemyPanelLogic::Elixir& elixir)
{
    const auto row = AlchemyPanelLogic::leachRowOf(elixir);
    const List<DBVector2> needs = TableText::pairs(row ? row->_consume : "");
    // The size is tested before the first entry is read. With a cost of 5 pills, 4 taken gives
    // true and 5 gives false. A level without a cost takes none.
    return !needs.empty() && elixir->NeiDanInfo.size() == 1 &&
           elixir->NeiDanInfo[0]->nValue < needs[0]._value;
}

Ref<leach_attrDB> AlchemyPanelLogic::leachRowOf(const Elixir& elixir)
{
    // The key joins the elixir's id with its level, so every level has its own row. Callers must
    // expect none.
    return JsonDB::leach_attrDBDict.get(TableKeys::leach(elixir->nId, elixir->nLeachLv));
}

bool AlchemyPanelLogic::canRefine(const Elixir& elixir)
{
    return elixir->nState != 0 &&
           std::ranges::any_of(elixir->YaoHunInfo.view(), [](const Taken& soul) {
               // Both conditions must hold for the same soul: one that is held but full, beside
               // one that is wanted but not held, isn't enough.
               return takesMore(soul) && isHeld(soul->nKey);
           });
}

bool AlchemyPanelLogic::canExtract(const Elixir& elixir)
{
    // takesMorePills must come before the access to entry 0, because it ensures that there is
    // exactly one entry.
    return elixir->nState != 0 && takesMorePills(elixir) && isHeld(elixir->NeiDanInfo[0]->nKey);
}

bool AlchemyPanelLogic::isRefined(const Elixir& elixir)
{
    // all_of is true for an empty range, so without the first test an elixir with no souls would
    // count as refined.
    return !elixir->YaoHunInfo.empty() &&
           std::ranges::all_of(elixir->YaoHunInfo.view(), isAtLastCap);
}

bool AlchemyPanelLogic::isExtracted(const Elixir& elixir)
{
    const auto row = JsonDB::alchemy_base_infoDBDict.get(elixir->nId);
    // The highest level alone isn't enough: the pills that this level takes must be in as well.
    return row && elixir->nLeachLv >= row->_leach_max_lv && !takesMorePills(elixir);
}

static void addTo(const Map<int32_t, int64_t>& sums, int32_t item, int64_t count)
{
    if (const auto row = JsonDB::alchemy_attrDBDict.get(item))
        for (const DBVector2& gain : TableText::pairs(row->_add_attr))
            if (sums.has(gain._key))
                sums[gain._key] += gain._value * count;
}

Map<int32_t, int64_t> AlchemyPanelLogic::attributesOf(const Elixir& elixir)
{
    const Map<int32_t, int64_t> sums;
    // The configured codes decide which attributes are counted. Each starts at 0 and stays in the
    // result even if nothing adds to it.
    for (const int32_t code : TableText::numbers(Global::GetGlobalConfig("ALCHEMY_ATTR_ORDER")))
        sums.set(code, 0);
    for (const Taken& soul : elixir->YaoHunInfo)
        addTo(sums, soul->nKey, soul->nValue);
    const auto row = leachRowOf(elixir);
    // Only the kinds of pills come from the present level's cost. Their count is nLeachCountSum,
    // not the amount in the cost.
    for (const DBVector2& pill : TableText::pairs(row ? row->_consume : ""))
        addTo(sums, pill._key, elixir->nLeachCountSum);
    return sums;
}

int32_t AlchemyPanelLogic::bonusOf(const Elixir& elixir)
{
    constexpr int32_t percent = 100;
    const auto row = leachRowOf(elixir);
    // The division drops the remainder: a rate of 1250 gives 12.
    return row ? row->_rate / percent : 0;
}

int64_t AlchemyPanelLogic::powerOf(const Elixir& elixir)
{
    const int64_t base = Global::ComputeFightByAttri(attributesOf(elixir));
    // Multiplying before dividing keeps small values: a base of 50 with a bonus of 10 gives 50 +
    // 500 / 100 = 55, while 50 / 100 would already be 0.
    return base + base * bonusOf(elixir) / 100;
}

}
