/*
 * Lists the positions of equipment in display order and finds the captions of empty slots. The two
 * tables differ in their fourth and fifth entries, so an index into one doesn't fit the other.
 */
#include "equipment/common/equip_pos.h"

#include "core/global.h"

static List<int32_t> firstOf(std::span<const int32_t> positions, int32_t count)
{
    // A count beyond the table gives the whole table: 12 gives the forge's 10. A negative count
    // turns into a huge size_t and does the same.
    return List<int32_t>(positions.first(std::min(size_t(count), positions.size())));
}

List<int32_t> EquipPos::inTheForge(int32_t count)
{
    static constexpr int32_t positions[] = {-4, -8, -6, -10, -12, -14, -18, -16, -40, -42};
    return firstOf(positions, count);
}

List<int32_t> EquipPos::aroundTheFigure(int32_t count)
{
    static constexpr int32_t positions[] = {-4,  -8,  -6,  -12, -10, -14, -18, -16,
                                            -22, -20, -28, -34, -40, -42, -44, -46};
    return firstOf(positions, count);
}

Text EquipPos::emptyName(int32_t position)
{
    static constexpr std::pair<int32_t, const char*> keys[] = {
        {-4, "E_S_L_10618"},  {-6, "E_S_L_10620"},  {-8, "E_S_L_10619"},  {-10, "E_S_L_10621"},
        {-12, "E_S_L_10622"}, {-14, "E_S_L_10623"}, {-16, "E_S_L_10625"}, {-18, "E_S_L_10624"},
        {-40, "E_S_L_10657"}, {-42, "E_S_L_10658"}, {-44, "E_S_L_10659"}, {-46, "E_S_L_10660"},
    };
    for (const auto& [slot, key] : keys)
        if (slot == position)
            return Global::GetTip(key);
    // Positions such as -20 or -34 have no key and end here.
    return {};
}
