/*
 * Works out a 0 or 1 for each listed page of the forge by asking the part that runs it.
 */
#include "sandbox/equipment/forge_marks.h"

#include "config/json_db.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "tables/system_openDB.h"

namespace sandbox {

std::map<int32_t, int32_t> forgeMarks(const Role& role)
{
    static constexpr std::pair<int32_t, bool (*)(const Role&)> pages[] = {
        {1053, PrayerServer::canPray}, {1054, Gems::canInlay},   {1075, ForgeServer::canStrengthen},
        {1287, Gems::canPolish},       {1288, Gems::canEnchant},
    };
    std::map<int32_t, int32_t> marks;
    // Below the opening level, hasWork isn't even called. Pages without work still get an entry,
    // with 0.
    for (const auto& [function, hasWork] : pages)
        marks[function] =
            role.level >= JsonDB::Get_system_openDB(function)->_t_level_active && hasWork(role);
    return marks;
}

}
