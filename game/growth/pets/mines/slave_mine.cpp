/*
 * Holds the stateless helpers that the pages of the mines share: they send requests, shorten
 * amounts, read yields and find pets. A missing award or a column with fewer than two numbers
 * gives a yield of zeros, so callers can show the result without a check.
 */
#include "growth/pets/mines/slave_mine.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "messages/SlaveMine.h"
#include "tables/pet_baseDB.h"

#include <fmt/format.h>

namespace slaveMine {

static constexpr int64_t tenThousand = 10'000, tenMillion = 10'000'000;

void send(int32_t request, const Text& what)
{
    Global::SendLuaMsg("SlaveMine", request, what);
}

Text inUnits(int64_t count)
{
    // Both limits still belong to the smaller unit: 10000 stays in digits, and 10000000 becomes
    // 1000 of the first unit. The division drops the rest.
    if (count <= tenThousand)
        return std::to_string(count);
    return count <= tenMillion
               ? std::to_string(count / tenThousand) + Global::GetTip("S_H_10529")
               : std::to_string(count / tenMillion) + Global::GetTip("S_M_I_L_11018");
}

Text inTenths(int64_t count)
{
    if (count <= tenThousand)
        return std::to_string(count);
    const bool isSmall = count <= tenMillion;
    // This rounds where inUnits cuts off: 19999 gives 2.0 here, but 1 there.
    return fmt::format("{:.1f}{}", double(count) / double(isSmall ? tenThousand : tenMillion),
                       Global::GetTip(isSmall ? "S_H_10529" : "S_M_I_L_11018"));
}

Yield yieldOf(const Ref<SlaveMine::awardInfo>& award, int32_t pair)
{
    // The items and counts are separate lists, so the shorter one sets the limit.
    if (!award || pair >= std::min(award->nItemID.size(), award->nCount.size()))
        return {};
    return {award->nItemID[pair], award->nCount[pair]};
}

Yield yieldOf(const Text& column)
{
    const List<int32_t> parts = TableText::numbers(column, ';');
    return parts.size() < 2 ? Yield() : Yield{parts[0], parts[1]};
}

Ref<pet_baseDB> petOf(int32_t egg)
{
    Ref<pet_baseDB> found;
    // The search doesn't stop at a match, so the last of several rows with the same egg is
    // returned.
    for (const auto& [id, row, _] : JsonDB::pet_baseDBDict)
        if (row->_egg_id == egg)
            found = row;
    return found;
}

}
