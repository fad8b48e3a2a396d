/*
 * Tells the level that the next floor needs, but ends every victory by flying the player out and
 * closing the panel, even when he asks to go on.
 */
#include "dungeons/results/fu_ben_win_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "settings/functions/open_feature.h"
#include "tables/copy_common_configDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::FuBenWinLogic;

int32_t FuBenWinLogic::CheckNextNeedLevel(int32_t, int32_t configId)
{
    const auto floor = JsonDB::Get_copy_common_configDB(configId);
    // Ids below 1 mean that no floor follows, so they are never looked up.
    if (!floor || floor->_success_next_id < 1)
        return -1;
    const auto next = JsonDB::Get_copy_common_configDB(floor->_success_next_id);
    return next ? next->_limit_level : -1;
}

// Dungeons can't be entered from here yet.
void FuBenWinLogic::ChallengeNext(int32_t, int32_t)
{
    tellFunctionIsNotOpen();
    Leave();
}

void FuBenWinLogic::Leave()
{
    constexpr int32_t outOfTheDungeon = 10;
    Global::mInterClient->Fly("any", 0, 0, 1, "", outOfTheDungeon);
    UIManager::Close("fubenwin");
}
