/*
 * Keeps the fixed settings of the growth systems and finds a row by id or by tab. A lookup that
 * fails gives noGrowthSystem, whose id is 0, so callers test the id instead of a null. The rows
 * are static, so the returned references stay valid.
 */
#include "growth/systems/growth_system.h"

#include <algorithm>

// clang-format off
static constexpr GrowthSystem growthSystems[] = {
    // id tab     luaName    logic                help interval breaks part elixirs advances
    {100, "1234", "wing",    "WingSystemLogic",    171, 0.5f, true,    1,   10372,  10371},
    {200, "1235", "mount",   "HorseSystemLogic",   170, 0.3f, false,   1,   10382,  10381},
    {300, "1039", "matrix",  "FaZhenSystemLogic",  172, 0.5f, true,    1,   10392,  10391},
    {400, "1040", "totems",  "FaZhenSystemLogic",  172, 0.5f, false,   1,   10402,  10401},
    {401, "1146", "step",    "TraceSystemLogic",   173, 0.5f, true,    1,   11462,  10461},
    {407, "1270", "jade",    "JadeSystemLogic",    175, 0.3f, false,   1,   12702,  12701},
    {408, "1271", "cloak",   "PifengSystemLogic",  174, 0.3f, false,   1,   12712,  12711},
    {409, "1258", "trump",   "TrumpSystemLogic",   176, 0.3f, false,   1,   12582,  12581},
    {410, "1334", "HunHuan", "FaZhenSystemLogic",  219, 0.5f, true,    7,   13342,  0},
    {411, "1335", "HuDun",   "FaZhenSystemLogic",  220, 0.5f, true,    8,   13352,  0},
};
// clang-format on
static constexpr GrowthSystem noGrowthSystem{0, "", "", "", 0, 1, false, 0, 0, 0};

template<class Member, class Wanted>
static const GrowthSystem& systemWith(Member GrowthSystem::* member, const Wanted& wanted)
{
    // With the wanted value on the left, a tab is compared as Text, by its letters and not by the
    // address of a literal.
    const auto found = std::ranges::find_if(
        growthSystems, [&](const GrowthSystem& system) { return wanted == system.*member; });
    return found == std::end(growthSystems) ? noGrowthSystem : *found;
}

const GrowthSystem& GrowthSystem::of(int32_t id)
{
    return systemWith(&GrowthSystem::id, id);
}

const GrowthSystem& GrowthSystem::ofTab(const Text& tab)
{
    return systemWith(&GrowthSystem::tab, tab);
}

EventId GrowthSystem::news(const char* name) const
{
    return Text(logic) + "_" + name;
}

bool GrowthSystem::mayOwn(int32_t stage) const
{
    // Stage 41000305 gives 410, so a page of system 300 refuses it although both share
    // FaZhenSystemLogic. Stage 99900000 gives 999, which has no row, so it passes.
    constexpr int32_t stagesOfSystem = 100000;
    const int32_t owner = of(stage / stagesOfSystem).id;
    return owner == 0 || owner == id;
}
