/*
 * Drives the entry pages of the wars between servers and the preview of their rank rewards. An
 * entry page, once created, fills itself from its config row and asks the server where the war is
 * held. The answer stores two ids, which EnterClick sends back. The preview goes through the award
 * table once at its start and makes a row for each entry.
 */
#include "pvp/immortal_war/immortal_war_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "items/recycle/row_rewards.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "tables/cross_fightwar_awardDB.h"
#include "tables/kufuconfigDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void WarEntryPage::onCreate()
{
    constexpr int32_t realmWindow = 41;
    // Listens before the request below goes out, so that the answer finds its handler in place.
    listen(realmWindow, 0, &WarEntryPage::UpdateServerInfos);
    // Without a config row the text and rewards stay untouched, but the request is still sent.
    if (const auto row = JsonDB::Get_kufuconfigDB(page().row)) {
        desp_lbl->setText(replaceAll(row->_dialogue, "#", "\n"));
        Rewards awards(row->_awards);
        std::erase_if(awards.entries, [](const Rewards::Entry& award) {
            return !InterClient::mItemDesp2.has(award.typeId);
        });
        showRewards(award_grid, awards);
    }
    Global::mInterClient->LuaMsg("cross_play", 100, "");
}

void WarEntryPage::UpdateServerInfos(const Ref<ServerInfoProto::ServerInfos>& infos)
{
    // Set before the check for an empty list, so that an empty answer also unlocks EnterClick,
    // which then sends 0 and 0.
    isListKnown = true;
    if (infos->PlayInfoNodes.empty())
        return;
    cMasterServerID = infos->PlayInfoNodes[0]->iMasterServerID;
    cServerID = infos->PlayInfoNodes[0]->iServerID;
}

// If the server has named no battle, it is asked all the same, and tells the player why he can't
// enter.
void WarEntryPage::EnterClick()
{
    if (!isListKnown)
        return;
    Global::mInterClient->ReqCrossPlay(cMasterServerID, cServerID);
    UIManager::Close("bqmenu");
}

void WarEntryPage::DoShowRule()
{
    Global::ShowHelp(page().help);
}

void ImmortalWarAwardItemData::Init(int32_t rank, int32_t awardId)
{
    constexpr int32_t lastMedal = 3;
    honor_spr->node()->setActive(rank <= lastMedal);
    // Rank 3 shows "img_ph3" and no number. Rank 4 hides the picture and writes "4".
    honor_spr->setSpriteName(rank <= lastMedal ? "img_ph" + std::to_string(rank) : "");
    rank_lbl->setText(rank <= lastMedal ? "" : std::to_string(rank));
    showRewardsInRow(awardGrid_grid, Global::ParseAwardMsg(awardId));
    award_sv->resetPosition();
}

void ImmortalWarAwardPreviewPanelData::onStart()
{
    const List<Ref<cross_fightwar_awardDB>> ranks = JsonDB::cross_fightwar_awardDBDict.values();
    showRows(rank_grid, awardItem_pref, ranks,
             [this](ImmortalWarAwardItemData& row, const Ref<cross_fightwar_awardDB>& rank) {
                 row.Init(rank->_id, rank->_award_front);
                 // All rows write to the same label, so the last prompt that isn't empty stays.
                 if (!rank->_prompt.empty())
                     downtip_lbl->setText(rank->_prompt);
             });
}

void ImmortalWarAwardPreviewPanelData::Close()
{
    UIManager::Close("immortalwarawardpreviewpanel");
}
