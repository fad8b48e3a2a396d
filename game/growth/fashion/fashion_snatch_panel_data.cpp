/*
 * Runs the window of a timed fashion sale. A panel message fills the texts, the countdown and one
 * row for each good, and later messages about single goods refresh only the matching row. A tap on
 * a row's button goes over the bus to the panel, which asks the player and then sends the order.
 * The panel's purchase slot is asked before an order goes out and is told when an update arrives.
 */
#include "growth/fashion/fashion_snatch_panel_data.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/fashion/fashion_preview.h"
#include "messages/GameActivity.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/fashionsystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using namespace GameActivity;

void FashionSnatchItemData::SetInfo(const Ref<NotifyGoodCount>& good, int32_t position)
{
    // The row keeps a reference to the message's record, and FreshInfo() later writes into that
    // same record.
    mInfo = good;
    // Positions count from 0, but pictures and orders count from 1: the first good shows
    // img_szqgditu1 and is ordered as 1.
    index = position + 1;
    UITextureManager::Instance().show(
        bg_tex, fmt::format("{}img_szqgditu{}", AssetsManager::data_CommonTexPath, index));
    FreshUIShow();
    // The text holds a piece and its amount, as in "2005;1". With any other count of numbers, or
    // an unknown piece, the preview is hidden.
    const List<int32_t> fashion = TableText::numbers(good->strFashion, ';');
    const auto piece = fashion.size() == 2 ? JsonDB::fashionsystemDBDict.get(fashion[0]) : nullptr;
    preview->node()->setActive(bool(piece));
    if (piece)
        preview->show(piece);
}

// Copies just the fields that a purchase message brings. The fashion and the kind of money stay as
// SetInfo() got them, and the preview isn't built again.
void FashionSnatchItemData::FreshInfo(const Msg_S2C_Activity_Update_Buy_Info& bought)
{
    mInfo->nItemID = bought.nItemID;
    mInfo->nPrice = bought.nPrice;
    mInfo->nOriPrice = bought.nOriPrice;
    mInfo->nLeftCount = bought.nLeftCount;
    mInfo->nBuyTimes = bought.nBuyTimes;
    mInfo->nSingleMaxBuy = bought.nSingleMaxBuy;
    FreshUIShow();
}

void FashionSnatchItemData::FreshUIShow()
{
    const List<int32_t> fashion = TableText::numbers(mInfo->strFashion, ';');
    if (const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(mInfo->nItemID)) {
        name_lbl->setText(fmt::format("{} x{}", item->_name, fashion.size() == 2 ? fashion[1] : 1));
        // This method runs again after each update, so the power widget is made once and then
        // reused.
        if (!mPowerData)
            mPowerData = Global::AddWidget<PubPowerData>(powerParent_tf, Go_PubPower);
        mPowerData->SetPower(item->_combat_effectiveness, false);
    }
    const bool isSoldOut = mInfo->nLeftCount < 1;
    Global::SetGrey(btn_spr, price_lbl, isSoldOut, false, Effect::None);
    Global::SetGrey(moneyType_spr, isSoldOut);
    buyNum_lbl->setText(Global::GetTip("F_S_I_D_11359") + std::to_string(mInfo->nLeftCount) +
                        Global::GetTip("X_Y_Z_P_P_3"));
    price_lbl->setText(std::to_string(mInfo->nPrice));
    moneyType_spr->setSpriteName(std::to_string(mInfo->nRealItemId));
}

// Sends no order itself. The panel hears the event and takes the row from it. The test matches the
// one that greys the button, so a tap on a grey button brings the alert.
void FashionSnatchItemData::ClickItemBuy()
{
    if (mInfo->nLeftCount > 0)
        MsgDispatch::SendMsg(Buy, Ref(this), true);
    else
        Global::Alert("TIP_FASHIONSNATCH_CANNOTBUYTIP", true);
}

void FashionSnatchItemData::ClickBg()
{
    Global::ShowItemTips(int32_t(mInfo->nItemID));
}

void FashionSnatchPanelData::onCreate()
{
    constexpr int32_t activities = 61;
    listen(activities, 2, &FashionSnatchPanelData::UpdatePanelInfo);
    listen(activities, 17, &FashionSnatchPanelData::UpdateSingleItemInfo);
    listen(FashionSnatchItemData::Buy, &FashionSnatchPanelData::OnClickItemBuy);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange,
           &FashionSnatchPanelData::GameMoneyChange);
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("GameActivity", 200, "20065"); });
}

void FashionSnatchPanelData::onStart()
{
    glow.show("shizhuangqianggo_effect", effect_spr);
}

void FashionSnatchPanelData::UpdatePanelInfo(const Ref<NotifyPanelInfo>& panel)
{
    constexpr int32_t fashionSale = 13;
    // A message of another type, or one without goods, leaves the window as it is.
    if (!panel->nInfo || panel->nInfo->nType != fashionSale || !panel->goodInfo)
        return;
    const List<Ref<NotifyGoodCount>>& goods = panel->goodInfo->goodList;
    // 0 means that the money isn't known yet. The first good decides it for the whole window, and
    // later messages don't change it. This has to come before GameMoneyChange(), which counts that
    // item in the bag.
    if (showMoneyId == 0 && !goods.empty()) {
        showMoneyId = goods[0]->nRealItemId;
        haveMoney_spr->setSpriteName(std::to_string(showMoneyId));
    }
    GameMoneyChange();
    tip_lbl->setText(panel->nInfo->nDesp);
    // The seconds are split into units: 93784 becomes 1 day, 2 hours, 3 minutes and 4 seconds.
    // Below 1 the text is empty.
    timeLeft.start(panel->nInfo->nLeftTime, countDown_lbl, {}, [](int32_t left) {
        const Span span(left);
        return left < 1 ? Text()
                        : Global::GetTip("F_S_P_D_11360", timePart(span.days, "p_10161"),
                                         timePart(span.hours, "T_F_H_10534"),
                                         timePart(span.minutes, "P_S_10284"), span.seconds);
    });
    showRows(itemsParent_grid, Go_Item, goods, &FashionSnatchItemData::SetInfo);
}

void FashionSnatchPanelData::UpdateSingleItemInfo(
    const Ref<Msg_S2C_Activity_Update_Buy_Info>& bought)
{
    // The slot is released before the search, so an update for a good that no row shows releases
    // it too.
    purchase.answered();
    for (const auto& row : shownRows<FashionSnatchItemData>(itemsParent_grid))
        if (row->mInfo->nID == bought->nID)
            row->FreshInfo(*bought);
}

// Returns nothing if the money has no item record or the good is sold out, so there is nothing to
// ask.
static std::optional<Question> questionOfSale(const NotifyGoodCount& good)
{
    const Ref<itemdefDB> money = JsonDB::itemdefDBDict.get(good.nRealItemId);
    if (!money || good.nLeftCount < 1)
        return {};
    return Question{
        Global::GetTip("TIP_FASHIONSNATCH_BUYTIP", std::to_string(good.nPrice) + money->_name),
        {int32_t(good.nItemID), int32_t(good.nPrice)}};
}

void FashionSnatchPanelData::OnClickItemBuy(const Ref<FashionSnatchItemData>& row)
{
    // The question is built from the row's current record whenever this function is called, so it
    // uses the latest price and stock. The order needs only the index, which is copied at the tap.
    ask([row] { return questionOfSale(*row->mInfo); },
        {this, [this, index = row->index] {
             // If the slot refuses, nothing is sent. This keeps a second confirmation from
             // becoming a second order while the first one is pending.
             if (!purchase.ask())
                 return;
             const auto order = make<Msg_C2S_Activity_Fashion_Buy_Item>();
             order->nID = index;
             order->nBuyNum = 1;
             Global::SendLuaMsg("GameActivity", 520, order);
         }});
}

// Runs when the player's money changes and after each panel message, since the first message also
// decides which money is counted.
void FashionSnatchPanelData::GameMoneyChange()
{
    haveMoney_lbl->setText(
        StringHelper::GetMoneyShortNum(InterMsg::InterItemDef::GetItemNumInBag(showMoneyId)));
}

void FashionSnatchPanelData::OnClickCloseBtn()
{
    Global::CloseButtonSound();
    UIManager::Close("fashionsnatchpanel");
}
