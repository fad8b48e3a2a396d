/*
 * Builds the shop tabs from a config text, shows the offers of the chosen shop and passes a click
 * on an offer to the buying dialog as a local message. Init() makes the tabs and clicks one of
 * them, so the first shop goes through the same lock check as a player's click before it reaches
 * choose(). That draws the offers from the table at once and asks the server for the buying
 * records. The reply arrives in UpdateShopPanelData(), which adds the limits to the offers already
 * shown. The member shop_ links these steps: it marks the tab and decides which replies still
 * matter.
 */
#include "growth/god_powers/god_power_shop_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "economy/purchase/buy_sell_item_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/GodPowerEquip.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/GodPowerEquipPublicDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

using Logic = LogicLibrary::GodPowerEquipPanelLogic;

// Both are item types for the tips of the two currency icons. The amounts beside the icons come
// from the character, in SetMoneyNum().
static constexpr int32_t points = 19033, diamonds = InterMsg::InterItemDef::ITEM_DIAMOND_ID;

// Walks through the whole table, as its rows are keyed by their own id and not by shop. An unknown
// shop gives an empty list, which Init() uses to leave out tabs without goods.
static List<Ref<GodPowerShopDB>> goodsOf(int32_t shop)
{
    const List<Ref<GodPowerShopDB>> goods;
    for (const auto& [id, row, _] : JsonDB::GodPowerShopDBDict)
        if (row->_shopId == shop)
            goods.add(row);
    return goods;
}

static Text limitWords(int32_t kind, int32_t left, int32_t most)
{
    static constexpr const char* keys[] = {"G_P_S_I_D_1", "G_P_S_I_D_2", "G_P_S_I_D_3"};
    constexpr int32_t first = 2, last = 4;
    // The range check guards the array index. Kind 2 takes keys[0] and kind 4 takes keys[2], while
    // kinds outside 2 to 4 get no words.
    return kind < first || kind > last ? "" : Global::GetTip(keys[kind - first], left, most);
}

static void openTip(int32_t type)
{
    Global::ShowItemTips(type);
}

void GodPowerShopTagItemData::InitData(int32_t shop, int32_t neededPower, const Text& name)
{
    shopId = shop;
    needPowerScore = neededPower;
    name_lbl->setText(name);
    // A needed power below 1 means that the shop has no condition. The name then sits at height 0;
    // otherwise it moves up by 12 because the condition is shown too.
    const bool isForAll = neededPower < 1;
    need_lbl->setText(isForAll ? "" : Global::GetTip("G_P_S_T_I_1", neededPower));
    name_lbl->node()->setLocalPosition({0, isForAll ? 0.0F : 12.0F, 0});
    lock_go->setActive(!isOpen());
}

// Every shop counts as open until the server has told the player's god power.
bool GodPowerShopTagItemData::isOpen() const
{
    const auto logic = ModelManager::Get<Logic>();
    // A power equal to the needed one is enough. The null check must come first, since power() has
    // a meaning here only once the data has arrived.
    return !logic->godPowerEquipData || logic->power() >= needPowerScore;
}

// Works out the lock again on each call, because the power can change while the panel is open.
void GodPowerShopTagItemData::refresh(int32_t chosenShop)
{
    lock_go->setActive(!isOpen());
    markTab(ground_spr, shopId == chosenShop, name_lbl);
}

// A locked tab leaves the chosen shop as it is and just tells the player which power is needed.
void GodPowerShopTagItemData::ItemClick()
{
    Global::OpenCloseSound();
    if (isOpen())
        choose(shopId);
    else
        LockClick();
}

void GodPowerShopTagItemData::LockClick()
{
    Global::Alert("G_P_S_P_1", true, needPowerScore);
}

int32_t GodPowerShopTagItemData::ShopId() const
{
    return shopId;
}

void GodPowerShopItemData::InitData(const Ref<GodPowerShopDB>& goods)
{
    shopItemDB = goods;
    // The record belongs to the goods shown before. If it stayed, payable() would apply the old
    // limit to the new goods.
    serverNode = nullptr;
    name_lbl->setText(itemName(goods->_itemId));
    showItem(item_tf, goods->_itemId, goods->_count,
             [](ItemParam& icon) { icon.CanClick = false; });
    const Ref<itemdefDB> money = JsonDB::itemdefDBDict.get(goods->_consumeItemId);
    // Falls back on the item's own id as the icon when the item table has no such currency.
    Global::SetPrice(std::to_string(money ? money->_icon_id : goods->_consumeItemId),
                     std::to_string(goods->_consumeNum), money_spr, money_tex, price_lbl);
    // Until a record arrives, the offer reads like an unlimited one and isn't marked as sold out.
    limit_lbl->setText(Global::GetTip("G_P_S_I_D_4"));
    soldOut_go->setActive(false);
}

// Needs InitData() to have run, as the words depend on the limit kind of the goods. A total of 0
// means no limit. With a total of 5, 2 remaining gives the limit words for 2 and 5, and 0
// remaining marks the offer as sold out and empties the label.
void GodPowerShopItemData::InitServerData(const Ref<GodPowerEquip::ShopBuyRecordNode>& record)
{
    serverNode = record;
    const int32_t most = record->nTotalBuyCount, left = record->nRemainBuyCount;
    const bool isLimited = most != 0, isSoldOut = isLimited && left < 1;
    soldOut_go->setActive(isSoldOut);
    limit_lbl->setText(!isLimited  ? Global::GetTip("G_P_S_I_D_4")
                       : isSoldOut ? ""
                                   : limitWords(shopItemDB->_limitBuyType, left, most));
}

// Returns how many the player can pay for, and may still buy.
int32_t GodPowerShopItemData::payable() const
{
    const int32_t price = shopItemDB->_consumeNum;
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(shopItemDB->_consumeItemId);
    // A price of 0 gives 0 here instead of a division by zero. With 250 held and a price of 60,
    // the player can afford 4.
    const int32_t affordable = price > 0 ? held / price : 0;
    // The smaller number wins: if 4 are affordable but 3 remain, the result is 3.
    return hasToldLimit() ? std::min<int32_t>(affordable, serverNode->nRemainBuyCount) : affordable;
}

bool GodPowerShopItemData::hasToldLimit() const
{
    // A remaining count of 0 still counts as told, so that payable() returns 0 for a sold-out
    // offer.
    return serverNode && serverNode->nTotalBuyCount > 0 && serverNode->nRemainBuyCount >= 0;
}

void GodPowerShopItemData::ClickItemClick()
{
    constexpr int32_t unlimited = 1;
    Global::OpenCloseSound();
    const auto offer = make<LogicLibrary::BuySellItemData>();
    offer->typeID = shopItemDB->_itemId;
    // This is bounded by both money and limit, while buyTimes below carries the limit alone.
    offer->limitNum = payable();
    offer->price = shopItemDB->_consumeNum;
    offer->consumeItemId = shopItemDB->_consumeItemId;
    // The server's remaining count goes first. Without it the table decides: -1 stands for
    // unlimited, and other kinds give their full limit.
    offer->buyTimes = hasToldLimit() ? int32_t(serverNode->nRemainBuyCount)
                      : shopItemDB->_limitBuyType == unlimited ? -1
                                                               : int32_t(shopItemDB->_limitNum);
    // The goods id travels along because typeID names just the item, while the server's records
    // are matched by goods id.
    offer->param = {int32_t(shopItemDB->_goodsId)};
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, offer, true);
}

const Ref<GodPowerShopDB>& GodPowerShopItemData::ShopItemDB() const
{
    return shopItemDB;
}

void GodPowerShopPanelData::onCreate()
{
    listen(Logic::UPDATE_SHOPPANEL_DATA, &GodPowerShopPanelData::UpdateShopPanelData);
    listen(Logic::UPDATE_POWERVALUE_DATA, &GodPowerShopPanelData::powerChanged);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &GodPowerShopPanelData::SetMoneyNum);
}

void GodPowerShopPanelData::Init(const Value& param)
{
    struct Shop {
        int32_t id, neededPower;
        Text name;
    };
    constexpr int32_t onlyRow = 1;
    const auto rules = JsonDB::GodPowerEquipPublicDBDict.get(onlyRow);
    const List<Shop> shops;
    // An entry reads "id;power;name", so "3;500;Relics" makes a tab for shop 3 that opens at power
    // 500. Entries with fewer than three parts and shops without goods are skipped.
    for (const Text& entry : TableText::entries(rules ? rules->_shopOpen : Text()))
        if (const List<Text> parts = TableText::entries(entry, ';'); parts.size() >= 3)
            if (const int32_t id = BQUtil::ParseInt(parts[0]); !goodsOf(id).empty())
                shops.add({id, BQUtil::ParseInt(parts[1]), parts[2]});
    showRows(tag_grid, tag_pref, shops, [this](GodPowerShopTagItemData& tag, const Shop& shop) {
        tag.choose = {this, &GodPowerShopPanelData::choose};
        tag.InitData(shop.id, shop.neededPower, shop.name);
        tag.refresh(0);
    });
    SetMoneyNum();

    const int32_t wanted = numberIn(param);
    const auto tags = shownRows<GodPowerShopTagItemData>(tag_grid);
    for (const auto& tag : tags)
        if (tag->ShopId() == wanted) {
            const auto view = tag_grid->node()->above<ScrollView>();
            view->setOffset({0, Global::GetScrollBarValue(tag_grid, view, tag->node())});
            // Returning here keeps the first tab from being clicked as well. If the wanted shop is
            // locked, the click shows the alert and chooses nothing.
            return tag->ItemClick();
        }
    if (!tags.empty())
        tags[0]->ItemClick();
}

void GodPowerShopPanelData::choose(int32_t shop)
{
    // Must be set first: powerChanged() marks the tab by it, and the reply to the request below is
    // compared with it.
    shop_ = shop;
    powerChanged();
    showRows(goods_grid, goods_pref, goodsOf(shop), &GodPowerShopItemData::InitData);
    goods_sv->resetPosition();
    const auto wish = make<GodPowerEquip::C_S_GodPowerShopPanel>();
    wish->nShopId = shop;
    // The lambda holds its own reference to the message, so it can still send it after this method
    // has returned.
    requestEachDay(this, [wish] { Global::SendLuaMsg(Logic::server, 106, wish); });
}

void GodPowerShopPanelData::powerChanged()
{
    for (const auto& tag : shownRows<GodPowerShopTagItemData>(tag_grid))
        tag->refresh(shop_);
}

void GodPowerShopPanelData::UpdateShopPanelData(
    const Ref<GodPowerEquip::S_C_GodPowerShopPanel>& records)
{
    // A reply can arrive after the player has moved on to another tab, and its records would not
    // belong to the offers now shown.
    if (records->nShopId != shop_)
        return;
    // Offers without a record in the reply keep what InitData() gave them.
    for (const auto& goods : shownRows<GodPowerShopItemData>(goods_grid))
        for (const auto& record : records->shopList)
            if (record->nGoodsId == goods->ShopItemDB()->_goodsId)
                goods->InitServerData(record);
}

void GodPowerShopPanelData::SetMoneyNum()
{
    const auto hero = Global::mInterClient->mMainCharacter;
    // This is the score kept by the character, while the tab locks compare with power() of the
    // logic.
    shenli_lbl->setText(StringHelper::GetMoneyShortNum(hero->mGodPowerScore));
    diamond_lbl->setText(StringHelper::GetMoneyShortNum(hero->mDiamond));
}

void GodPowerShopPanelData::ShenliIconClick()
{
    openTip(points);
}

void GodPowerShopPanelData::DiamondIconClick()
{
    openTip(diamonds);
}

void GodPowerShopPanelData::HelpClick()
{
    Global::ShowHelp(207);
}

void GodPowerShopPanelData::CloseClick()
{
    UIManager::Close("godpowershoppanel");
}
