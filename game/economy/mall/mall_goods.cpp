/*
 * Fills one cell of a shop page with an offer and turns a tap on it into a BUYSELLITEM message
 * that carries the offer as text. SetJsonData has to run first, because it sets the table row and
 * the counts that the other methods read. The exchange cell reuses this code and changes it
 * through isReduced, showsCount and order, which the base class calls. After that, a change in the
 * bag renews the money display, while the page calls ShowBuyTimes when the counts change.
 */
#include "economy/mall/mall_goods.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "economy/purchase/goods_offer.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/shopsystem.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

static Text discountText(int32_t rate)
{
    constexpr int32_t tenth = 1000;  // a tenth of the price, in ten-thousandths
    // The rate is what gets shown in tenths: 8000 gives "8", 8500 gives "8.5" and 500 gives "0.5".
    return rate >= tenth && rate % tenth == 0 ? std::to_string(rate / tenth)
                                              : fmt::format("{:.1f}", double(rate) / tenth);
}

void MallPanelItemData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &MallPanelItemData::OnItem);
}

void MallPanelItemData::SetJsonData(const Ref<shopsystem::itemInfo>& offer)
{
    // The cell holds the same object as the page, which writes new counts into it and then calls
    // ShowBuyTimes.
    counts = offer;
    mJson = JsonDB::Get_shop_itemDB(offer->itemkey);
    Tip->setActive(mJson->_firstappear == 1);
    ShowMoney();
    GetItemDef();
    ShowBuyTimes();
}

void MallPanelItemData::ShowMoney()
{
    constexpr int32_t showsPurse = 11;
    const int32_t price = GoodsOffer::priceOf(*mJson);
    const int32_t discount = GoodsOffer::discountIn(mJson->_shopid);
    // Shop 11 shows what the player holds next to the price, so this text goes stale when the bag
    // changes. OnItem calls ShowMoney again for that reason.
    const Text shown =
        mJson->_shopid == showsPurse
            ? heldAgainstNeeded(InterItemDef::GetItemNumInBag(mJson->_moneyid), price)
            : std::to_string(price);
    Global::SetPrice(Global::GetMoneyTypeSpriteName(mJson->_moneyid), shown, data_Icon, data_tex,
                     data);
    yuanjiaLabel->setText(std::to_string(mJson->_originalprice));
    xianjiaLabel->setText(std::to_string(price));
    NormalData->setActive(!isReduced());
    XianGoudata->setActive(isReduced());
    discount_lbl->node()->setActive(discount > 0);
    discount_lbl->setText(Global::GetTip("WishingTree_p_4", discountText(discount)));
}

bool MallPanelItemData::isReduced() const
{
    constexpr int32_t withFormerPrices = 1;
    return mJson->_shopid == withFormerPrices && mJson->_price < mJson->_originalprice;
}

bool MallPanelItemData::showsCount() const
{
    constexpr int32_t mall = 1;
    const Ref<shopDB> shop = JsonDB::shopDBDict.get(mJson->_shopid);
    // A single piece goes without a number only if the shop has a row and belongs to the mall. A
    // pile, another kind of shop or a shop without a row gets the number.
    return mJson->_buypile > 1 || !shop || shop->_mallType != mall;
}

void MallPanelItemData::GetItemDef()
{
    constexpr int32_t lastWithoutTag = 19999;
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(mJson->_itemid))
        nameLab->setText(EquipUtil::GetEffectLabelColor(item->_quality) + item->_name + "[-]");
    showItem(IconParent, mJson->_itemid, showsCount() ? mJson->_buypile : 0, [&](ItemParam& icon) {
        icon.CanClick = false;
        icon.ShowTag = mJson->_itemid > lastWithoutTag;
    });
}

void MallPanelItemData::ShowBuyTimes()
{
    // A countright of 0 means that the offer has no limit. With 3 of 5 left the text is
    // "[00FF00]3[-]/5", and with none left the first number turns red.
    const bool isLimited = counts->countright != 0;
    shuLiangBg->setActive(isLimited);
    buyTimes->setText(isLimited ? fmt::format("{}{}[-]/{}",
                                              counts->countleft == 0 ? "[FF0000]" : "[00FF00]",
                                              counts->countleft, counts->countright)
                                : "");
}

void MallPanelItemData::OnItem(const ChangedItem& change)
{
    // The listener exists from onCreate on, so a change can arrive before SetJsonData has set
    // mJson.
    if (mJson && change.fromServer && change.typeId == mJson->_moneyid)
        ShowMoney();
}

void MallPanelItemData::ShowBuyPanel()
{
    // The table says whether the offer is limited at all, and the server's count says whether
    // something is left. Without the first test, an unlimited offer with a count of 0 would be
    // refused.
    if (mJson->_buytimes != 0 && counts->countleft == 0)
        return Global::Alert("M_D_H_I_L_10796", true);
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, order(), true);
}

Text MallPanelItemData::order() const
{
    // Item 20001 of shop 1 with 3 purchases left becomes "20001_1_3". The order of the fields
    // matters to the reader of the text.
    return fmt::format("{}_{}_{}", mJson->_itemid, mJson->_shopid, counts->countleft);
}

void MallDuiHuanItemData::SetJsonData(const Ref<shopsystem::itemInfo>& offer)
{
    MallPanelItemData::SetJsonData(offer);
    upTag->setActive(isUpgrade());
}

bool MallDuiHuanItemData::isReduced() const
{
    constexpr int32_t withFormerPrices = 1;
    return mJson->_shopid == withFormerPrices;
}

bool MallDuiHuanItemData::showsCount() const
{
    return false;
}

bool MallDuiHuanItemData::isUpgrade() const
{
    constexpr int32_t shirtShop = 7, shirt = -34;
    if (mJson->_shopid != shirtShop)
        return false;
    const Ref<InterMsg::InterItem> worn = world::self()->mItems.get(shirt);
    // A higher type id counts as the better shirt, and with no shirt worn each one on offer is an
    // upgrade.
    return !worn || worn->mTypeID < mJson->_itemid;
}

Text MallDuiHuanItemData::order() const
{
    // The exchange adds a fourth field, as in "20001_7_3_true".
    return MallPanelItemData::order() + "_true";
}
