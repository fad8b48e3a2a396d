/*
 * Shows the parade from two events of WeddingPanelLogic: one names the couple, the other brings
 * the time left, the player's walking time, his experience and the state of his rewards. The
 * labels stay blank until these arrive. The follow button works on the hero himself when he is on
 * the parade's map, and otherwise sends a request to the server.
 */
#include "marriage/wedding/wedding_patrol_panel.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "items/cells/item_cells.h"
#include "marriage/wedding/wedding_panel_logic.h"
#include "messages/WeddingParty.h"
#include "tables/wedding_bookDB.h"
#include "tables/wedding_partyDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using LogicLibrary::WeddingPanelLogic;
using Patrol = WeddingPatrolPanelData;

void PatrolAwardItemData::show(int32_t seconds, int32_t award, bool isTaken)
{
    time_lbl->setText(TimeFormatHelper::Second2Display(seconds, false, true, true));
    showRewards(item_grid, Global::ParseAwardMsg(award));
    hasGet_go->setActive(isTaken);
}

void Patrol::onCreate()
{
    for (const Ref<Label>& label : {couple_lbl, countdown_lbl, walkTime_lbl, exp_lbl})
        label->setText("");
    // This is the one place that sets this text. FollowClick() closes the panel right after it
    // switches the mode, so the old text doesn't stay on the screen.
    follow_lbl->setText(isFollowing() ? "停止跟随" : "跟随花车");
    listen(WeddingPanelLogic::UPDATE_PATROL_DATA, &Patrol::UpdatePatrolData);
    listen(WeddingPanelLogic::UPDATE_PATROL_LEFT_DATA, &Patrol::UpdatePatrolLeftData);
}

void Patrol::UpdatePatrolData(const Ref<WeddingParty::S_C_WalkPanel>& couple)
{
    couple_lbl->setText(StringHelper::GetShortName(couple->strHusbanName) + "与" +
                        StringHelper::GetShortName(couple->strWifeName));
}

void Patrol::UpdatePatrolLeftData(const Ref<WeddingParty::S_C_WalkLeftPanel>& parade)
{
    end.start(parade->nCountDown, countdown_lbl);
    walkTime_lbl->setText(TimeFormatHelper::Second2Display(parade->nMyWalkTime, false, true, true));
    exp_lbl->setText(StringHelper::GetShortNum(parade->nExpNum));
    const Ref<wedding_bookDB> kind = JsonDB::Get_wedding_bookDB(parade->nWeddingType);
    // For an unknown kind of wedding the labels above are already fresh, but the rows stay as they
    // were.
    if (!kind)
        return;
    // The two columns are read by the same index, so the shorter one sets the count: four times
    // and three awards give three rows.
    const int32_t steps = std::min(kind->_walk_time.size(), kind->_client_patrol_time_award.size());
    int32_t step = 0;
    for (const auto& row : showRows(award_grid, patrolAwardItem_pref, steps)) {
        // The server's list may be shorter than the table. A step without an entry counts as not
        // taken.
        const bool isTaken =
            step < parade->listAwardState.size() && parade->listAwardState[step]->nState != 0;
        row->show(kind->_walk_time[step], kind->_client_patrol_time_award[step], isTaken);
        ++step;
    }
}

bool Patrol::isFollowing()
{
    return DisplayMap::mTarget && DisplayMap::mTarget->IsWeddingPartyFollowMode();
}

void Patrol::FollowClick()
{
    const Ref<wedding_partyDB> party = JsonDB::Get_wedding_partyDB(1);
    if (!party || !DisplayMap::mTarget)
        return;
    if (world::mapId() == party->_walk_scene_id) {
        DisplayMap::mTarget->SetWeddingPartyFollow(!isFollowing());
        // Nothing is sent if ask() refuses, and the panel stays open in this branch.
        CloseClick();
    } else if (going.ask())
        Global::SendLuaMsg("WeddingParty", 100, nullptr);
}

void Patrol::CloseClick()
{
    UIManager::Close("weddingpatrolpanel");
}
