/*
 * Fills the description with numbered texts and the winners' rewards when it is created, and
 * closes it if the connection reports a state other than 0. The player's wish not to see it again
 * is kept in GWDespLogic, outside the panel.
 */
#include "guild/war/war_description.h"

#include "config/json_db.h"
#include "core/global.h"
#include "guild/war/war_description_logic.h"
#include "items/cells/item_cells.h"
#include "protocol/inter_protocol.h"
#include "tables/guild_war_awardDB.h"
#include "ui/panels/ui_manager.h"

void GWDespData::onCreate()
{
    constexpr int32_t winners = 1;
    listen(InterMsg::InterProtocol::cResConnetSta, &GWDespData::DisConnect);
    // Labels count from 0, texts from 1: descLabList[0] gets the key that ends in gcz1.
    for (int32_t line = 0; line < descLabList.size(); ++line)
        descLabList[line]->setText(
            Global::GetTip("TIP_HOTSPRINGSELECTPLAYER_gcz" + std::to_string(line + 1)));
    if (const Ref<guild_war_awardDB> award = JsonDB::Get_guild_war_awardDB(winners))
        showRewards(reward_grid, Global::ParseAwardMsg(award->_award_show));
}

void GWDespData::NoAlertClick()
{
    select_go->setActive(!select_go->active());
    // The flag is the opposite of the tick.
    ModelManager::Get<LogicLibrary::GWDespLogic>()->isPopWindow = !select_go->active();
}

void GWDespData::DisConnect(int32_t reason)
{
    constexpr int32_t connected = 0;
    if (reason != connected)
        Close();
}

void GWDespData::Close()
{
    UIManager::Close("guildwardesp");
}
