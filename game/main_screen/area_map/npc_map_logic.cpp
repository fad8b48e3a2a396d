/*
 * Turns the handbook's monsters into rows for the area map's list and passes the server's news
 * about bosses on to the rows already built. Bosses are matched to rows by name, and the whole
 * report then goes out as a message for other listeners.
 */
#include "main_screen/area_map/npc_map_logic.h"

#include "engine/widgets/label.h"
#include "main_screen/area_map/map_places.h"
#include "main_screen/area_map/npc_name_data.h"
#include "messages/BossStateDis.h"
#include "tables/handbook_seedeDB.h"

namespace LogicLibrary {

// Returns whether the name has a remark in brackets that holds no blanks.
static bool hasRemark(std::string_view name)
{
    for (size_t open = name.find('('); open != name.npos; open = name.find('(', open + 1))
        if (name.find(')', open + 2) < name.find_first_of(" \t\r\n", open))
            return true;
    return false;
}

void NpcMapLogic::LoadMonsterData()
{
    // Rows are appended to what the list already holds, so loading twice without emptying it
    // doubles them.
    for (const auto& [kind, cell] : areaMap::haunts())
        if (kind->_map_show_type != 0)
            mMonsterList.add({{"type", areaMap::monster},
                              {"level", kind->_lv},
                              {"name", kind->_name},
                              {"posx", toInt(cell.x)},
                              {"posy", toInt(cell.y)},
                              {"monsterType", kind->_type},
                              {"defID", kind->_monid}});
}

void NpcMapLogic::UpdateMapBossInfo(const Ref<BossStateDis::MapBoss>& bosses)
{
    constexpr int32_t alive = 1;
    const std::span rows = mEliteMonsterNameDataList.view();
    for (const auto& boss : bosses->listInfo) {
        const auto row = std::ranges::find_if(rows, [&](const Ref<NpcNameData>& one) {
            // The label may also show a level before the name, so the boss's name is searched for
            // within the text. The first row that contains it is taken.
            return one && one->mNameLab->text().find(boss->strBossName) != Text::npos;
        });
        // A row shows any time below 1 as "present", so a dead boss without a time left is passed
        // over.
        if (row != rows.end() && (boss->nReliveState == alive ? hasRemark((*row)->mNameLab->text())
                                                              : boss->nReliveTime >= 1))
            (*row)->SetRefreshTime(boss->nReliveTime);
    }
    MsgDispatch::SendMsg(SERVER_UPDATE_MAP_BOSS_INFO, bosses);
}

}

void NpcMapData::SetMapData() {}
