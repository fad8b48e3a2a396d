/*
 * Fills a panel with claimable rewards from a table and keeps two counts beside them: the uses,
 * which the server tells, and the item that brings more uses, read from the bag. Opening the
 * panel, adding uses and claiming a reward send numbered requests, and ShowPanel takes the answer
 * and frees the slot for the next one. A reward's row only hands its id up through a callback; the
 * panel does the sending.
 */
#include "activities/offers/crack_tool.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/CrackTool.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/CrackToolDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void CrackToolItemData::InitData(const Ref<CrackToolDB>& row)
{
    ctDB = row;
    name_lbl->setText(row->_desp);
    num_lbl->setText(std::to_string(row->_num));
}

void CrackToolItemData::AddClick()
{
    // A row that hasn't been filled yet has no id to claim.
    if (ctDB)
        claimed(ctDB->_id);
}

void CrackToolPanelData::onCreate()
{
    listen(2037, 1, &CrackToolPanelData::ShowPanel);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &CrackToolPanelData::NotifyItemChange);
    asking.ask();  // one slot for all requests, since their answers look the same
    Global::SendLuaMsg("CrackTool", 100);
    LoadItem();
    showItem(item_tf, addItemId, 1);
    // The listener hears only later changes, so the first count is fetched by hand.
    NotifyItemChange();
}

void CrackToolPanelData::LoadItem()
{
    const List<Ref<CrackToolDB>> rows = JsonDB::CrackToolDBDict.values();
    // Puts the rewards in order of their id, whatever order the dictionary gives them in.
    rows.sort([](const auto& a, const auto& b) { return a->_id < b->_id; });
    showRows(item_grid, CrackToolItem_pref, rows,
             [this](CrackToolItemData& item, const Ref<CrackToolDB>& row) {
                 item.InitData(row);
                 item.claimed = {this, &CrackToolPanelData::claim};
             });
    item_sv->resetPosition();
}

void CrackToolPanelData::ShowPanel(const Ref<CrackTool::S_C_OpenPanel>& state)
{
    asking.answered();
    times_lbl->setText(std::to_string(state->nNum));
}

void CrackToolPanelData::NotifyItemChange()
{
    itemNum_lbl->setText(std::to_string(InterMsg::InterItemDef::GetItemNumInBag(addItemId)));
}

void CrackToolPanelData::AddTimesClick()
{
    // A tap while the slot still awaits an answer, even one to a claim, sends nothing.
    if (asking.ask())
        Global::SendLuaMsg("CrackTool", 200);
}

void CrackToolPanelData::claim(int32_t id)
{
    if (!asking.ask())
        return;
    const auto wish = make<CrackTool::C_S_ReceiveReward>();
    wish->nId = id;
    Global::SendLuaMsg("CrackTool", 300, wish);
}

void CrackToolPanelData::CloseClick()
{
    UIManager::Close("cracktoolpanel");
}
