#include "activities/welfare/talks/event_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "settings/functions/system_open_util.h"
#include "tables/bigdealDB.h"

void StakingClaimPanelData::onStart()
{
    constexpr int32_t itsEvent = 8;
    if (const Ref<bigdealDB> event = JsonDB::Get_bigdealDB(itsEvent)) {
        activityTime_lbl->setText(event->_time);
        showRewards(reward_grid, event->_reward);
    }
}

void StakingClaimPanelData::GotoClick()
{
    constexpr int32_t activity = 1018;
    SystemOpenUtil::OpenPanel(activity);
}

void StakingClaimPanelData::HelpClick()
{
    constexpr int32_t rules = 55;
    Global::ShowHelp(rules);
}
