/*
 * Works out where a victory leads: up to the next floor or out of the dungeon. The level query and
 * the step onward use the same table lookup, and a step that is refused ends in leaving, so the
 * panel closes either way.
 */
#include "dungeons/results/dungeon_won_logic.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "main_screen/tips/result_panel.h"
#include "protocol/records/character.h"
#include "tables/copy_common_configDB.h"
#include "tasks/storyline/storyline_manager.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::ExperiencePanelLogic;
using LogicLibrary::FuBenWinLogic;

// Gives nullptr for an unknown floor, for a last floor and for a next floor without a row, so
// callers need only one check.
static Ref<copy_common_configDB> floorAbove(int32_t configId)
{
    const auto floor = JsonDB::Get_copy_common_configDB(configId);
    return floor && floor->_success_next_id > 0
               ? JsonDB::Get_copy_common_configDB(floor->_success_next_id)
               : nullptr;
}

int32_t FuBenWinLogic::CheckNextNeedLevel(int32_t typeId, int32_t configId)
{
    const auto next =
        ExperiencePanelLogic::CheckIsNormalExperience(typeId) ? floorAbove(configId) : nullptr;
    return next ? next->_limit_level : -1;
}

void FuBenWinLogic::ChallengeNext(int32_t typeId, int32_t configId)
{
    const auto next = floorAbove(configId);
    // The level is compared again here, whatever the panel has offered; a player exactly at
    // _limit_level may go on.
    if (!next || world::self()->mLevel < next->_limit_level) {
        LoggerHelper::Error(
            fmt::format("副本继续挑战失败： typeId = {} ; configId = {}", typeId, configId));
        return Leave();
    }
    ExperiencePanelLogic::EnterCopy(next->_type_id, next->_layer);
    UIManager::Close("fubenwin");
}

void FuBenWinLogic::Leave()
{
    leaveDungeon();
    StorylineManager::CanOpenLeaveStoryline = true;
    UIManager::Close("fubenwin");
}
