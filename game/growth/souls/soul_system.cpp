/*
 * Holds the fixed list of growth systems that can have a soul and answers lookups by id. An
 * unknown id yields an entry with id 0, for which the title and picture are empty and the level is
 * null.
 */
#include "growth/souls/soul_system.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"

// The panel shows the souls in this order, and their pictures are numbered by it.
static constexpr SoulSystem soulSystems[] = {
    {100, 1, 1801},   {200, 2, 1901},   {300, 3, 2001},   {401, 82, 2101},
    {407, 108, 2201}, {408, 109, 2301}, {409, 110, 2401},
};
// of() returns references, so this entry has to outlive the call.
static constexpr SoulSystem noSoul{0, 0, 0};

std::span<const SoulSystem> SoulSystem::all()
{
    return soulSystems;
}

const SoulSystem& SoulSystem::of(int32_t id)
{
    const auto found = std::ranges::find(soulSystems, id, &SoulSystem::id);
    return found == std::end(soulSystems) ? noSoul : *found;
}

Text SoulSystem::title() const
{
    return id == 0 ? "" : Global::GetTip(Text("SOUL_") + growth().tab);
}

Text SoulSystem::picture() const
{
    if (id == 0)
        return "";
    const auto own = std::ranges::find(soulSystems, id, &SoulSystem::id);
    // Counts from 1 by the place in the list: system 401 stands fourth and gets img_qihun4.
    return "img_qihun" + std::to_string(own - soulSystems + 1);
}

Ref<player_sys_soulDB> SoulSystem::level(int32_t level) const
{
    return id == 0 ? nullptr
                   : JsonDB::Get_player_sys_soulDB(TableKeys::soul(id, std::max(level, 1)));
}
