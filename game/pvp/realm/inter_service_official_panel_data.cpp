/*
 * Shows the holders of the offices on their seats, the player's own prestige and office, and a
 * list of titles with their rewards. The page asks for the officials when it is created, and
 * UpdateOfficerWnd empties all seats before it fills those that have a holder. The award list
 * needs no request: it is built from the title table each time it is opened.
 */
#include "pvp/realm/inter_service_official_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "growth/titles/title.h"
#include "items/cells/item_cells.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/TitleRewardDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/show_rows.h"

// Turns a rank into the text key of its office. Each entry holds the last rank of its range, so
// rank 5 passes 0, 1 and 3 and stops at 7, which gives Earl_tip. Ranks above 100 get the same key
// as rank 0.
static const char* officeOf(int32_t rank)
{
    // Must stay sorted by last, because the loop takes the first entry that is not below the rank.
    constexpr struct {
        int32_t last;
        const char* key;
    } offices[] = {{0, "F_Z_S_P_3"}, {1, "I_S_O_P_D_11627"},  {3, "Duke_tip"},
                   {7, "Earl_tip"},  {12, "I_S_O_P_D_11628"}, {100, "I_S_O_P_D_11629"}};
    for (const auto& [last, key] : offices)
        if (rank <= last)
            return key;
    return offices[0].key;
}

void OfficialSeat::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(ModeParent_tf->node());
    // Comes after the model is taken from the pool, since vacate already uses it.
    vacate();
}

void OfficialSeat::vacate()
{
    PowerBg_go->setActive(false);
    Name_lbl->node()->setActive(false);
    KongQueLoge_spr->setActive(true);
    ui3DModel->ReleaseResModel();
}

// Reverses each switch that vacate makes. A node added to one of them needs its counterpart in the
// other, or a seat keeps parts of its former state.
void OfficialSeat::show(const ServerInfoProto::SC_OfficerInfo& holder)
{
    PowerBg_go->setActive(true);
    Name_lbl->node()->setActive(true);
    KongQueLoge_spr->setActive(false);
    Name_lbl->setText(StringHelper::GetShortName(holder.strName));
    Power_lbl->setText(std::to_string(holder.iCombatE));
    const auto look = modelOn(ModeParent_tf, UI3DModelMgr::InterServiceGy);
    look->job = holder.iJob;
    look->gender = holder.iGender;
    look->clothID = holder.iCloth;
    look->lWeaponID = holder.iWeapon;
    ui3DModel->LoadClothModel(look);
}

void InterServiceOfficialPanelData::onCreate()
{
    mAwardPanel_go->setActive(false);
    tip_lbl->setText(Global::GetTip("TIP_INTERSERVICE_OFFICIAL"));
    listen(41, 3, &InterServiceOfficialPanelData::UpdateOfficerWnd);
    Global::mInterClient->LuaMsg("cross_play", 500, "");
}

void InterServiceOfficialPanelData::UpdateOfficerWnd(
    const Ref<ServerInfoProto::SC_OfficerWnd>& officials)
{
    // The answer names holders, not empty seats, so a seat that has lost its holder would go on
    // showing him without this.
    for (const Ref<OfficialSeat>& seat : seats)
        seat->vacate();
    for (const auto& holder : officials->aInfo)
        if (holder->iRank >= 1 && holder->iRank <= seats.size())
            seats[holder->iRank - 1]->show(*holder);
    mMyPrestige_lbl->setText(Global::GetTip("I_S_O_P_D_11625", int32_t(officials->iMyPrestige)));
    mSumPrestige_lbl->setText(Global::GetTip("I_S_O_P_D_11626", int32_t(officials->iPrestige)));
    mMyRank_lbl->setText(
        Global::GetTip("I_S_O_P_D_11630", Global::GetTip(officeOf(officials->iMyRank))));
}

void InterServiceOfficialPanelData::ShengWangButtonClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::rankingAcrossServers);
}

void InterServiceOfficialPanelData::AwardClick()
{
    const List<Ref<TitleRewardDB>> titles;
    for (const auto& [id, title, _] : JsonDB::TitleRewardDBDict)
        titles.add(title);
    mAwardPanel_go->setActive(true);
    showRows(mAwardItemParent_grid, mAwardItem_go, titles, &AwardItemData::ShowTitleTex);
}

void InterServiceOfficialPanelData::CloseAward()
{
    mAwardPanel_go->setActive(false);
}

void AwardItemData::ShowTitleTex(const Ref<TitleRewardDB>& title)
{
    // The texture is named after the title's id: title 12 loads "12" under the path for titles.
    UITextureManager::Instance().show(Title, AssetsManager::data_TitleTexturePath +
                                                 std::to_string(title->_id));
    Title_lbl->setText(wordsOnTitle(title->_id));
    CreateAwarditem(title->_reward);
}

void AwardItemData::CreateAwarditem(const Text& rewards)
{
    Rewards known(rewards);
    // Drops rewards whose item isn't in the item table, so that no cell is made for them. Only the
    // parsed copy changes, not the table's text.
    std::erase_if(known.entries, [](const Rewards::Entry& reward) {
        return !JsonDB::itemdefDBDict.has(reward.typeId);
    });
    showRewards(mWardParent, known);
}
