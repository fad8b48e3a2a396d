/*
 * Shows the help button of a dead hero on the maps its rules allow and locks it for 15 seconds
 * after a call has gone out.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "main_screen/mini_map/little_map_data.h"
#include "net/inter_client.h"
#include "tables/DeadHelpSysDB.h"
#include "world/map/current_map.h"

bool LittleMapData::CanShowHelpButton() const
{
    const Ref<DeadHelpSysDB> rules = JsonDB::DeadHelpSysDBDict.get(1);
    return rules && TableText::entries(rules->_can_help_map).contains(world::mapId());
}

void LittleMapData::RefreshNeedHelpButton()
{
    ShowNeedHelpIcon(CanShowHelpButton());
}

void LittleMapData::ShowNeedHelpIcon(bool show)
{
    mNeedHelp->setActive(show);
}

void LittleMapData::OnNeedHelpClick()
{
    // The countdown is tested first, so a click during it doesn't reach callingForHelp.ask().
    if (!corNeedHelpCutTime.running() && callingForHelp.ask())
        Global::SendLuaMsg("DeadHelpSys", 100);
}

void LittleMapData::NeedHelpButtonCountDown()
{
    constexpr int32_t lockedSeconds = 15;
    // At 0 the label is emptied instead of showing 0.
    corNeedHelpCutTime.start(lockedSeconds, [this](int32_t left) {
        labelNeedHelpTime->setText(left > 0 ? std::to_string(left) : "");
    });
}
