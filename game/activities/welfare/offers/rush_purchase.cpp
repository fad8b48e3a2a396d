/*
 * Lists reduced goods with the time left and the player's stock of the currency they cost.
 * onCreate asks for the page, and InitInfo builds the cards from the answer. Later, message 61/5
 * renews the numbers of one card, and a change of money renews the stock alone. A tap on a card
 * buys nothing here: it sends the good in a BUYSELLITEM event.
 */
#include "activities/welfare/offers/rush_purchase.h"

#include "activities/window/activity_page.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using namespace GameActivity;

void xsqgItemData::InitData(const Ref<NotifyGoodCount>& good)
{
    node()->setName(std::to_string(good->nID));
    // Goods whose item isn't in the table still get a card: its title ends with the item's id, and
    // its icon gets type 0.
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(good->nItemID);
    title_lbl->setText(item ? item->_name
                            : Global::GetTip("x_I_D_11397") + std::to_string(good->nItemID));
    CreateItem(item ? good->nItemID : 0, itemParent_go);
    FreshNum(good);
}

void xsqgItemData::CreateItem(int32_t type, const Ref<Node>& parent)
{
    showItem(parent, type, 0, [](ItemParam& icon) { icon.CanClick = false; });
}

void xsqgItemData::FreshNum(const Ref<NotifyGoodCount>& good)
{
    // Kept for ClickItem, which must send the latest numbers, and for FreshGood, which finds the
    // card by the id in it.
    goodCount = good;
    // The label gives the price in tenths of the old one: 35 instead of 50 is a share of 0.7 and
    // shows 7. Without an old price the share is 1, which avoids a division by zero and hides the
    // badge.
    const double share = good->nOriPrice > 0 ? double(good->nPrice) / good->nOriPrice : 1;
    discount_go->setActive(share < 1);
    discount_lbl->setText(std::to_string(std::lround(share * 10)) + Global::GetTip("x_I_D_11398"));
    oldPrice_lbl->setText(std::to_string(good->nOriPrice));
    oldPrice_spr->setSpriteName(std::to_string(good->nOriItemId));
    nowPric_lbl->setText(std::to_string(good->nPrice));
    nowPrice_spr->setSpriteName(std::to_string(good->nRealItemId));
    // Shows how many are left out of the limit, such as 2/5, in green, or in red once none are
    // left. The closing [-] ends the colour.
    xiangou_lbl->setText(fmt::format("{}{}{}/{}[-]", good->nLeftCount > 0 ? "[06a611]" : "[f0451e]",
                                     Global::GetTip("x_I_D_11399"), int32_t(good->nLeftCount),
                                     int32_t(good->nBuyTimes)));
}

void xsqgItemData::ClickItem()
{
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, goodCount, true);
}

void xsqgpanelData::onCreate()
{
    listen(61, 2, &xsqgpanelData::InitInfo);
    listen(61, 5, &xsqgpanelData::FreshGood);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &xsqgpanelData::GameMoneyChange);
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("GameActivity", 200, "20002"); });
}

void xsqgpanelData::onStart()
{
    glitter.show("xsqg_effect", effect_tf);
}

// The cards stand three to a line. Each line lies a little further to the left, because they lean.
static Vec3 placeOfCard(int32_t index)
{
    // Index 4 is the second card of the second line: x is 205 - 24 = 181, and y is -180.
    constexpr int32_t perLine = 3;
    return {float(index % perLine) * 205 - float(index / perLine) * 24,
            float(index / perLine) * -180, 0};
}

// Pages that other windows have asked for come here, too, and are skipped. This panel's own page
// may have no id.
void xsqgpanelData::InitInfo(const Ref<NotifyPanelInfo>& page)
{
    constexpr int32_t rush = 20002;
    if (!page->nInfo || (page->nInfo->nIDSpecified() && page->nInfo->nID != rush))
        return;
    const List<Ref<NotifyGoodCount>> goods =
        page->goodInfo ? page->goodInfo->goodList : List<Ref<NotifyGoodCount>>();
    // The currency is that of the first good, and is chosen once; later pages keep it. A page
    // without goods leaves it open for the next. This must come before GameMoneyChange, which
    // counts the items with this id.
    if (showMoneyId == 0 && !goods.empty()) {
        showMoneyId = goods[0]->nRealItemId;
        xianbi_spr->setSpriteName(std::to_string(showMoneyId));
    }
    GameMoneyChange();
    des_lbl->setText(page->nInfo->nDesp);
    timer_lbl->node()->setActive(page->nInfo->nLeftTime > 0);
    timeLeft.start(page->nInfo->nLeftTime, timer_lbl, {}, activityTimeLeft);
    showRows(item_grid, item_pref, goods,
             [](xsqgItemData& card, const Ref<NotifyGoodCount>& good, int32_t index) {
                 card.InitData(good);
                 card.node()->setLocalPosition(placeOfCard(index));
             });
}

void xsqgpanelData::FreshGood(const Ref<NotifyGoodCount>& good)
{
    // Only prices and counts change here; title and icon stay as InitData set them. News without
    // an id fits no card.
    for (const Ref<xsqgItemData>& row : shownRows<xsqgItemData>(item_grid))
        if (good->nIDSpecified() && row->goodCount->nID == good->nID)
            row->FreshNum(good);
}

void xsqgpanelData::GameMoneyChange()
{
    xianbi->setText(
        StringHelper::GetMoneyShortNum(InterMsg::InterItemDef::GetItemNumInBag(showMoneyId)));
}

void xsqgpanelData::ClosePanel()
{
    UIManager::Close("xsqgpanel");
}
