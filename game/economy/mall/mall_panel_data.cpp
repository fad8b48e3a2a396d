/*
 * Lists the open shops of one kind as tabs, asks the server for the goods of the chosen one and
 * shows them as cells. Requestor has to run before Init, since it sets the kind by which Init
 * picks the shops. Choosing a shop empties the page and sends a request; ShowGoods then fills the
 * page, and ShowCounts updates single offers in place. Both replies also end the wait that a paid
 * refresh has started.
 */
#include "economy/mall/mall_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "economy/mall/mall_goods.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"

using InterMsg::InterProtocol;
using shopsystem::itemInfo;
using shopsystem::shopitem;

namespace {

// Init compares these values with _mallType in the shop table, so they have to agree with it.
enum ShopType { Shop = 1, Change, Score };
constexpr int32_t listGoods = 100, refreshGoods = 102;

int32_t kindOf(const Text& tab)
{
    // Any other tab gives 0, which is none of the kinds above.
    return tab == "1026" ? Shop : tab == "1033" ? Change : tab == "102601" ? Score : 0;
}

}

void MallTagItemData::InitData(const Ref<shopDB>& shop)
{
    shopDBData = shop;
    show(shop->_redPointID, shop->_shopname);
}

void MallPanelData::onCreate()
{
    ShowData->setActive(false);
    listen(101, 0, &MallPanelData::ShowGoods);
    listen(101, 1, &MallPanelData::ShowCounts);
    // A shop's money may be a currency or an item in the bag, so both events renew the amount.
    listen(InterProtocol::cNotifyGameMoneyChange, &MallPanelData::showMoney);
    listen(InterProtocol::cNotifyItemChange, &MallPanelData::showMoney);
}

void MallPanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    shopKind = kindOf(menu->menuUid);
}

void MallPanelData::Init(const Value& param)
{
    const int32_t asked = numberIn(param);
    List<Ref<shopDB>> shops;
    Ref<shopDB> first;
    for (const auto& [id, row, _] : JsonDB::shopDBDict)
        if (row->_isopen == 1 && row->_mallType == shopKind) {
            shops.add(row);
            // The first open shop is the fallback, and the one asked for replaces it when the loop
            // reaches it. With shops 1, 2 and 3 and 2 asked for, `first` goes from 1 to 2 and
            // stays there. If the shop asked for is closed or of another kind, the page begins
            // with the first.
            if (!first || row->_shopid == asked)
                first = row;
        }
    showRows(tagItem_grid, MallTagItem_pref, shops,
             [this](MallTagItemData& tag, const Ref<shopDB>& row) {
                 tag.InitData(row);
                 tag.ground_btn->node()->events().click = {Ref(this), [this, row] { choose(row); }};
             });
    if (!first)
        return;
    choose(first);
    for (const auto& tag : shownRows<MallTagItemData>(tagItem_grid))
        if (tag->shopDBData == first)
            Global::CenterOnScrollView(tag->node()->above<ScrollView>(), tag->node());
}

void MallPanelData::choose(const Ref<shopDB>& chosen)
{
    // The marks are set before the test below, because Init may have rebuilt the tabs while the
    // shop stayed the same.
    for (const auto& tag : shownRows<MallTagItemData>(tagItem_grid))
        tag->showChosen(tag->shopDBData == chosen);
    if (shop == chosen)
        return;
    shop = chosen;
    // The fee and the goods belong to the former shop. Clearing both here keeps the player from
    // paying that fee or tapping those goods while the new list is on its way.
    resetmoney.reset();
    goods = {};
    showRows(ItemGrid, Item, goods, &MallPanelItemData::SetJsonData);
    ItemSV->resetPosition();

    ShowData->setActive(true);
    // The row holds the button as caption, action, function and parameter, split by semicolons. A
    // caption alone does nothing, so the button appears from two fields on.
    const List<Text> button = TableText::entries(shop->_buttonEvent, ';');
    Button->setActive(button.size() > 1);
    buttonLabel->setText(button.empty() ? "" : button[0]);
    despButton->setActive(shop->_helpID > 0);
    if (const Ref<itemdefDB> money = JsonDB::itemdefDBDict.get(shop->_moneyid))
        mMoneyType->setText(money->_name);
    showMoney();
    // The callback reads `shop` when it runs, so a later run asks for the shop that is chosen by
    // then.
    requestEachDay(this, [this] { askFor(listGoods); });
}

void MallPanelData::showMoney()
{
    // Money can change before a shop has been chosen.
    if (shop)
        Global::SetPrice(
            Global::GetMoneyTypeSpriteName(shop->_moneyid),
            StringHelper::GetMoneyShortNum(InterMsg::InterItemDef::GetItemNumInBag(shop->_moneyid)),
            data_Icon, data_tex, mVCoinData);
}

void MallPanelData::askFor(int32_t request) const
{
    const auto message = make<shopsystem::C2S_ReqBuyItem>();
    message->nshopid = shop->_shopid;
    Global::SendLuaMsg("shop", request, message);
}

// Returns whether the reply is about the shop on this page. Other features ask for the lists of
// their own shops.
bool MallPanelData::isShown(const shopitem& reply) const
{
    return shop && reply.shopid == shop->_shopid;
}

void MallPanelData::ShowGoods(const Ref<shopitem>& reply)
{
    constexpr int32_t perFrame = 5;
    if (!isShown(*reply))
        return;
    // This must be read before answered() ends the wait. It tells a refresh that the player asked
    // for from another list, which leaves the scroll position alone.
    const bool areFresh = refreshing.isAwaited();
    refreshing.answered();
    resetmoney = reply->resetmoney;
    // The copy keeps removeIf from changing the list inside the reply.
    goods = reply->listInfo.clone();
    goods.removeIf([this](const Ref<itemInfo>& offer) {
        const Ref<shop_itemDB> row = JsonDB::shop_itemDBDict.get(offer->itemkey);
        // The cells read the table row without a test, so an offer without one must not reach
        // them.
        return !row || row->_shopid != shop->_shopid;
    });
    showRows(ItemGrid, Item, goods, &MallPanelItemData::SetJsonData, {.perFrame = perFrame});
    if (areFresh)
        ItemSV->resetPosition();
}

void MallPanelData::ShowCounts(const Ref<shopitem>& reply)
{
    if (!isShown(*reply))
        return;
    refreshing.answered();
    // A reply that doesn't mention the fee leaves the known one in force.
    if (reply->resetmoney.specified())
        resetmoney = reply->resetmoney;
    for (const Ref<itemInfo>& change : reply->listInfo)
        for (const Ref<itemInfo>& offer : goods)
            if (offer->itemkey == change->itemkey) {
                // The cells share these objects, so writing into them is enough, and ShowBuyTimes
                // below only has to redraw. Offers that the reply doesn't name keep their counts.
                offer->countleft = change->countleft;
                offer->countright = change->countright;
            }
    for (const auto& cell : shownRows<MallPanelItemData>(ItemGrid))
        cell->ShowBuyTimes();
}

void MallPanelData::ChongZhi()
{
    enum { Caption, Action, Function, Parameter, all };
    const List<Text> button = TableText::entries(shop->_buttonEvent, ';');
    const int32_t fields = button.size();
    // Padding makes button[Action] readable even if the row is short or empty. `fields` keeps the
    // true number, by which the code below tells a missing field from an empty one.
    button.resize(std::max(fields, int(all)));
    if (button[Action] == "2")
        return refresh();
    // With "Go;1;305;2" this opens function 305 with the parameter 2. With "Go;1;305" the
    // parameter is an empty Value.
    if (button[Action] == "1" && fields > Function)
        SystemOpenUtil::OpenPanel(BQUtil::ParseInt(button[Function]),
                                  fields > Parameter ? Value(BQUtil::ParseInt(button[Parameter]))
                                                     : Value());
}

void MallPanelData::refresh()
{
    const auto go = [this] {
        // While an earlier refresh is unanswered, a second one isn't sent, so a double tap doesn't
        // pay twice.
        if (!refreshing.ask())
            return;
        askFor(refreshGoods);
        ItemSV->resetPosition();
    };
    const auto question = [this, asked = shop]() -> std::optional<Question> {
        // This is evaluated apart from the tap, so it checks again that the fee is known and that
        // the shop is still the one for which the player tapped.
        if (!resetmoney || shop != asked)
            return {};
        return Question{Global::GetTip("M_P_L_10804", std::to_string(*resetmoney)), {*resetmoney}};
    };
    // Only a fee that is known to be below 1 skips the question. An unknown fee takes the other
    // branch, where the question comes back empty.
    if (resetmoney && *resetmoney < 1)
        go();
    else
        ask(question, {Ref(this), go});
}

void MallPanelData::ShowDespPanel()
{
    MsgDispatch::SendMsg("PubHelp_ShowHelp", int32_t(shop->_helpID), true);
}

void MallPanelData::ChangeButtonSprite(const List<Ref<Sprite>>& sprites, const List<Ref<Label>>&,
                                       int32_t type)
{
    // A type outside the list darkens all the buttons.
    for (int32_t i = 0; i < sprites.size(); ++i)
        sprites[i]->setSpriteName(i == type ? "btn_dalanse11" : "btn_dalanse12");
}
