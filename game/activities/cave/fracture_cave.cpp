/*
 * Connects the cave activity with its panels. FractureCaveLogic turns server messages into the
 * floor notice and the result panel. FractureCaveData fills the activity's page from the config
 * tables when it starts, and keeps the required level that DoGotoMap later checks before entering.
 */
#include "activities/cave/fracture_cave.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/lxmk.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "pvp/match/event_rules.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/lieximoku_award_configDB.h"
#include "tables/lieximoku_configDB.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

void FractureCaveLogic::ShowFloorTips(const Ref<lxmk::FloorTips>& tips)
{
    constexpr int32_t floorOfTheCave = 0;
    // The key tells listeners of this shared notice that it is about the floor, which travels
    // beside it as a plain int32_t.
    MsgDispatch::SendMsg(LocalMsgType::TOPTIPS_SHOW,
                         ValueMap{{"key", floorOfTheCave}, {"floor", int32_t(tips->nFloor)}});
}

void FractureCaveLogic::ShowAccount(const Ref<lxmk::AwardPanel>& result)
{
    openFeaturePanel("panguaccountpanel", result);
}

}

void FractureCaveData::onStart()
{
    constexpr int32_t activity = 5;
    Global::mInterClient->LuaMsg("lxmk", 500, "");
    // Without the config row, the required level stays 0 and no rewards are listed, but the page
    // still opens and shows its time.
    if (const auto rules = JsonDB::Get_lieximoku_configDB(1)) {
        m_needLevel = rules->_need_level;
        showRewards(m_rewardParentGrid, Global::ParseAwardMsg(rules->_dis_award));
    }
    showOpeningTime(time_lbl, activity);
}

void FractureCaveData::DoShowRule()
{
    Global::ShowHelp(1002);
}

void FractureCaveData::DoGotoMap()
{
    constexpr int32_t cave = 1023;
    // The required level itself is enough: with 50 needed, a player of level 49 gets the alert and
    // one of level 50 enters.
    if (world::self()->mLevel < m_needLevel)
        Global::Alert("F_C_D_11380", true, m_needLevel);
    else
        SystemOpenUtil::EnterActivity(cave, {});
}

void FractureCaveData::RankAwardClick()
{
    const List<RankAward> awards;
    // Each row of the table becomes one line, made of its range of ranks and the awards for it.
    for (const auto& band : JsonDB::lieximoku_award_configDBDict.values())
        awards.add({rankBand(band->_min_rank, band->_max_rank), band->_awards_front});
    openRankAwards(awards);
}
