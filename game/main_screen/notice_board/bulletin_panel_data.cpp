/*
 * Shows a bulletin with its rewards and lets the player claim them. onStart asks the server, and
 * ShowBulletin fills the panel from the answer and passes the claim state to FreshState. Click_lq
 * sends the id from the last answer, and the next ShowBulletin marks that claim as answered.
 */
#include "main_screen/notice_board/bulletin_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/Bulletin.h"
#include "tables/bulletinDB.h"

void BulletinPanelData::onCreate()
{
    listen(2011, 1, &BulletinPanelData::ShowBulletin);
}

void BulletinPanelData::onStart()
{
    Global::SendLuaMsg("Bulletin", 100, nullptr);
}

void BulletinPanelData::ShowBulletin(
    const Ref<Bulletin::Msg_S2C_Bulletin_SendBulletinInfo>& bulletin)
{
    constexpr int32_t noBulletin = 1;
    claiming.answered();
    id = bulletin->nBulletinid;
    // Id 1 and an id without a row in the table both lead to wuGongGao_go.
    const Ref<bulletinDB> row = id == noBulletin ? nullptr : JsonDB::Get_bulletinDB(id);
    isNewBulletin = bool(row);
    obj_go->setActive(isNewBulletin);
    wuGongGao_go->setActive(!isNewBulletin);
    if (!row)
        return;
    content_lbl->setText(row->_content);
    showRewards(reward_grid, row->_awards);
    FreshState(bulletin->nIsGetAward);
}

void BulletinPanelData::FreshState(int32_t claimState)
{
    enum { Claimable, Claimed, NotForHim };
    // 0 shows lqbtn_spr and hides ylq_spr, 1 does the reverse, and a state outside 0 to 2 changes
    // nothing.
    if (claimState < Claimable || claimState > NotForHim)
        return;
    ylq_spr->node()->setActive(claimState == Claimed);
    if (claimState != NotForHim)
        lqbtn_spr->node()->setActive(claimState == Claimable);
    Global::SetGrey(ylq_spr, lqLabel_lbl, claimState == NotForHim, false, Effect::None);
}

void BulletinPanelData::Click_lq()
{
    if (!claiming.ask())
        return;
    const auto claim = make<Bulletin::Msg_C2S_Bulletin_getaward>();
    claim->nBulletinid = id;
    Global::SendLuaMsg("Bulletin", 101, claim);
}
