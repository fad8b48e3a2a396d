/*
 * Shows the list of targets and claims their rewards. The panel first listens for answers 3 and 4,
 * then asks for the list with request 102. Answer 3 sorts the targets and fills the rows. A tap on
 * a row sends claim 103, and answer 4 changes that one row in place.
 */
#include "items/recycle/recycle_target_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/recycle/recycling.h"
#include "items/recycle/row_rewards.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "tables/itemRecycleTargetDB.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void recycleTargetPanelData::onCreate()
{
    listen(recycling::window, 3, &recycleTargetPanelData::CreatItem);
    listen(recycling::window, 4, &recycleTargetPanelData::RefreshItemState);
    const auto frame = PubBgBlueprintData::BuildPubBgBlueprintParam(
        Global::GetTip("RECYCLE_TARGET"), bgParent_tf, {this, &recycleTargetPanelData::ClickClose},
        PubBgBlueprintType::BgType1, 1092, 670);
    frame->isBgShieldClosed = true;
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT, frame, true);
    Global::SendLuaMsg(recycling::serverSystem, 102);
}

void recycleTargetPanelData::CreatItem(const Ref<itemRecycle::S_C_TargetPanel>& targets)
{
    // Sorts the message's own list: first by the place of the state, then by id, so that targets
    // in the same state keep a fixed order.
    targets->list.sort([](const auto& left, const auto& right) {
        return std::pair(ChangeState(left->nState), left->nId) <
               std::pair(ChangeState(right->nState), right->nId);
    });
    showRows(item_tf, item_go, targets->list, &recycleTargetItemData::SetData);
}

int32_t recycleTargetPanelData::ChangeState(int32_t state)
{
    // The numeric value of Award is the place, so reordering that enum reorders the list.
    return int32_t(awardOf(state));
}

void recycleTargetPanelData::RefreshItemState(
    const Ref<itemRecycle::S_C_GetTargetAwardResult>& itemInfo)
{
    // The row is found by id. It keeps its place until a new list arrives, and an id that is not
    // shown changes nothing.
    for (const Ref<recycleTargetItemData>& row : shownRows<recycleTargetItemData>(item_tf))
        if (row->info->nId == itemInfo->nId) {
            row->claiming.answered();
            return row->ChangeState(itemInfo->nState);
        }
}

void recycleTargetPanelData::ClickClose()
{
    UIManager::Close("recycletargetpanel");
}

void recycleTargetItemData::SetData(const Ref<itemRecycle::TargetNode>& target)
{
    claiming.answered();
    info = target;
    ChangeState(target->nState);
    DB = JsonDB::Get_itemRecycleTargetDB(target->nId);
    // Without a table entry both texts are cleared and the rewards are empty. With one, a progress
    // of 3 and a target of 10 read "3/10".
    title_lbl->setText(DB ? DB->_desc : "");
    num_lbl->setText(DB ? fmt::format("{}/{}", target->nProgress, DB->_targetNum) : "");
    CreatAward();
}

void recycleTargetItemData::CreatAward()
{
    showRewardsInRow(award_tf, DB ? Rewards(DB->_awards) : Rewards());
}

void recycleTargetItemData::ChangeState(int32_t state)
{
    // Kept in info as well, because GetClick judges by it.
    if (info)
        info->nState = state;
    showAward({get_btn, redpoint_go, hasGet_go}, awardOf(state));
}

void recycleTargetItemData::GetClick()
{
    if (awardOf(info->nState) == Award::NotYet)
        return Global::Alert(Global::GetTip("recycle_tips"), false);
    // The slot decides whether a claim may go out; RefreshItemState and SetData report it as
    // answered.
    if (!claiming.ask())
        return;
    const auto claim = make<itemRecycle::C_S_GetTargetAward>();
    claim->nId = info->nId;
    Global::SendLuaMsg(recycling::serverSystem, 103, claim);
}
