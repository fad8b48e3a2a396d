/*
 * Sells a bundle for real money and then lets the player claim it. The server's nButtonState
 * steers it: 0 means to pay, 1 to claim, and more than 1 that it is claimed. onCreate adds its
 * listeners before Ask sends the request; takeOffer redraws the panel from each answer and keeps
 * it in msgInfo, which LQ_Click reads to choose between payment and claim.
 */
#include "economy/offers/rebate_gift.h"

#include "actors/panel_models/ui_3d_model.h"
#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/tehui.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/tehui_libaoDB.h"
#include "ui/kit/award_button.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

void FanLiData::onCreate()
{
    listen(60, 1, &FanLiData::takeOffer);
    listen(InterMsg::InterProtocol::cNotifyWindowIcon, &FanLiData::cNotifyWindowIcon);
    rays.show("shenqilbao", effect_tf);
    crost->setText("");
    Ask();
}

void FanLiData::Ask()
{
    Global::mInterClient->LuaMsg("tehui", 100, "");
}

// The models at both sides are made with the first answer and stay.
void FanLiData::takeOffer(const Ref<tehui::TeHuiInfo>& info)
{
    constexpr int32_t paymentGrade = 401;
    // New data from the server also counts as the answer to a claim that was sent from LQ_Click.
    claiming.answered();
    // The exchange stores the new answer and returns the old one, so isFirst is true only while
    // msgInfo was still null.
    const bool isFirst = !std::exchange(msgInfo, info);
    // Only state 0 puts the grade on sale. In the other states the grade is 0, with which
    // PaidOffer::pay does nothing.
    bundle.show(info->nButtonState == 0 ? paymentGrade : 0);
    if (const Ref<tehui_libaoDB> row = JsonDB::tehui_libaoDBDict.get(info->nID))
        crost->setText(GameSdkManager::_instance()->GetAmountShow(row->_rmb));
    Rewards items;
    for (const auto& item : info->listLiBaoInfo)
        items.entries.push_back({item->nItem, item->nNum});
    showRewards(ItemsGrid, items);
    if (info->nButtonState == 0 || info->nButtonState == 1)
        btn_text->setText(Global::GetTip(info->nButtonState == 0 ? "F_L_L_10686" : "F_L_L_10687"));
    glow.show("effect_firstrechargebtn", btnEffectParent, info->nButtonState <= 1);
    showClaimed(get_btn, info->nButtonState > 1);
    if (isFirst && !items.entries.empty())
        showModel(items.entries[0].typeId, creatLeft, leftPower);
    // A bundle with a single item fills only the left place.
    if (isFirst && items.entries.size() > 1)
        showModel(items.entries[1].typeId, creatRight, rightPower);
}

void FanLiData::showModel(int32_t item, const Ref<Sprite>& place, const Ref<Node>& power)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(item);
    if (!row)
        return;
    const auto sculpt = modelOn(place, UI3DModelMgr::BBFLPanel, row->_avatar_id);
    sculpt->scale = 0.45f;
    UI3DModelMgr::instance()->Pool(place->node())->LoadOtherModel(sculpt);
    Global::LoadEffect("shenwulibao_effect", place);
    // An item without combat power stands there without a power display.
    if (row->_combat_effectiveness > 0)
        Global::AddWidget<PubPowerData>(power, pubPower->node())
            ->SetPower(row->_combat_effectiveness, false);
}

void FanLiData::LQ_Click()
{
    if (!msgInfo)
        return;
    if (msgInfo->nButtonState == 0)
        bundle.pay();
    else if (msgInfo->nButtonState == 1 && claiming.ask())
        Global::mInterClient->LuaMsg("tehui", 200, "");
}

void FanLiData::cNotifyWindowIcon()
{
    // The icons have changed, perhaps for another window; this panel closes only if its own
    // function is no longer open.
    if (!SystemOpenUtil::CheckUIDOpen("10001"))
        Close_Click();
}

void FanLiData::Close_Click()
{
    UIManager::Close("bbflpanel");
}
