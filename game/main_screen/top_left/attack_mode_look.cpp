/*
 * Holds the fixed table of how attack modes are shown, and hands it out whole for the chooser or
 * one row at a time by id.
 */
#include "main_screen/top_left/attack_mode_look.h"

#include "world/scene/attack_mode.h"

#include <algorithm>

// clang-format off
static constexpr AttackModeLook attackModes[] = {
    {AttackMode::peace,     "O_P_1",   "btn_duanlu",    0x585200},
    {AttackMode::team,      "O_P_3",   "btn_duanhuang", 0x934A07},
    {AttackMode::camp,      "O_P_5",   "btn_duanlan01", 0x02404E},
    {AttackMode::everybody, "O_P_7",   "btn_duanhong",  0x6B1403},
    {AttackMode::guild,     "C_union", "btn_duanzi",    0x370040},
    {AttackMode::evil,      "O_P_10",  "btn_duanfen",   0x5B0260},
};
// clang-format on

std::span<const AttackModeLook> AttackModeLook::all()
{
    return attackModes;
}

const AttackModeLook* AttackModeLook::find(int32_t id)
{
    // An id that isn't in the table gives nullptr, which the caller must check for.
    const AttackModeLook* mode = std::ranges::find(attackModes, id, &AttackModeLook::id);
    return mode == std::end(attackModes) ? nullptr : mode;
}
