/*
 * Runs both sides of a pedlar's trade in one grid, which holds either his goods or the player's
 * things. Whether the sell panel is active decides which side is on, and no other flag records it.
 * A purchase goes from the chosen row through the count picker to NpcBuy, and a sale goes through
 * a question to NPCSell. Item changes from the server end the wait for a purchase and rebuild the
 * list of things to sell.
 */
#include "economy/mall/portable_shop_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "economy/purchase/npc_purchase.h"
#include "engine/widgets/events.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/chosen_piece.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/social.h"
#include "tables/itemdefDB.h"
#include "ui/kit/count_picker.h"
#include "ui/kit/questions.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using InterMsg::InterGoods;
using InterMsg::InterItem;
using InterMsg::InterItemDef;

static Text nameOf(int32_t type)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(type);
    return item ? item->_name : Text();
}

static int32_t gradeOf(const Ref<InterItem>& thing)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(thing->mTypeID);
    // A thing without a table row gets grade 0.
    return item ? int32_t(item->_quality) : 0;
}

void PortableShopItem::Init(const Ref<InterGoods>& offer)
{
    mInterGoods = offer;
    // Both lists use the same kind of row, so Init and Offer each clear the other's field. Sell
    // relies on this, as it takes a row with mThing for something that can be sold.
    mThing = nullptr;
    mItemName->setText(nameOf(offer->type_id));
    mItemPrice->setText(std::to_string(offer->price));
    showItem(mItemIcon, offer->type_id);
}

void PortableShopItem::Offer(const Ref<InterItem>& thing)
{
    mInterGoods = nullptr;
    mThing = thing;
    mItemName->setText(nameOf(thing->mTypeID));
    mItemPrice->setText("x" + std::to_string(thing->mZipNum));
    showItem(mItemIcon, thing->mTypeID);
}

void PortableShopItem::showChosen(bool isChosen) const
{
    chosen_go->setActive(isChosen);
}

void PortableShopData::onCreate()
{
    filter = unEquipToggle;
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PortableShopData::OnItem);
}

void PortableShopData::Init(const Value& param)
{
    const auto shop = param.to<ValueMap>();
    seller = shop.get("srcid", 0).to<uint32_t>();
    page = shop.get("page", 0).to<int32_t>();
    goods = shop.get("data").to<List<Ref<InterGoods>>>();
    Tab_BuyPanel();
}

bool PortableShopData::isSelling() const
{
    // The panel's visibility is the state itself, so code that shows or hides mSellPanel also
    // switches the side of the trade.
    return mSellPanel->active();
}

void PortableShopData::Tab_BuyPanel()
{
    markTabs({mBuyPanelButton, mSellPanelButton}, 0);
    mSellPanel->setActive(false);
    // Without goods there is nothing to choose, so the part with the count and the total stays
    // hidden.
    mBuyNumPanel->setActive(!goods.empty());
    showRows(mBuyItemPanel, Res_BuyItem, goods,
             [this](PortableShopItem& entry, const Ref<InterGoods>& offer) {
                 entry.Init(offer);
                 entry.ground->node()->events().click = {
                     Ref(this), [this, row = Ref(&entry)] { BuyPanel(row); }};
             });
    returnToStart(mBuyItemPanel);
    // Choosing the first row at once gives Buy an offer to work with before the player taps
    // anything.
    if (!goods.empty())
        BuyPanel(shownRows<PortableShopItem>(mBuyItemPanel)[0]);
}

void PortableShopData::BuyPanel(const Ref<PortableShopItem>& entry)
{
    chosen = entry->mInterGoods;
    for (const auto& other : shownRows<PortableShopItem>(mBuyItemPanel))
        other->showChosen(other == entry);
    mBuyItemName->setText(nameOf(chosen->type_id));
    showItem(mBuyItemIcon, chosen->type_id);
    MoneyKindIcon{mMoneyType, mMoneyLock}.showOf(*chosen);
    // The picker reports the count through the callback, which works out the total anew. The
    // product is taken in 64 bits, because a price of 3,000,000 times 1,000 is 3,000,000,000,
    // which doesn't fit into 32.
    mBuyItemNum->offer(chosen->number, 1,
                       {Ref(this), [this](int32_t count) {
                            mBuyItemTotal->setText(std::to_string(int64_t(chosen->price) * count));
                        }});
}

void PortableShopData::Buy()
{
    // A second tap does nothing until the first purchase has been answered.
    if (!buying.ask())
        return;
    // The type is kept apart from `chosen`, since the player may choose another row before the
    // answer comes. OnItem compares the change with this type.
    boughtType = chosen->type_id;
    Global::mInterClient->NpcBuy(seller, page, chosen->pos, chosen->good_id, boughtType,
                                 mBuyItemNum->chosen());
}

void PortableShopData::Tab_SellPanel()
{
    markTabs({mBuyPanelButton, mSellPanelButton}, 1);
    // The panel must be active before showThings, which returns at once when nothing is being
    // sold.
    mSellPanel->setActive(true);
    mBuyNumPanel->setActive(false);
    showThings();
    returnToStart(mBuyItemPanel);
}

void PortableShopData::ChooseFilter(const Ref<Node>& button)
{
    filter = button->component<Sprite>();
    showThings();
    returnToStart(mBuyItemPanel);
}

void PortableShopData::OnItem(const ChangedItem& change)
{
    // Only a change that comes from the server and concerns the type bought last counts as the
    // answer. Other changes leave the wait in place but still renew the list.
    if (change.fromServer && change.typeId == boughtType)
        buying.answered();
    showThings();
}

void PortableShopData::showThings()
{
    if (!isSelling())
        return;
    // The third button is also the fallback, in line with the filter below.
    markTabs({drugToggle, equipToggle, unEquipToggle}, filter == drugToggle    ? 0
                                                       : filter == equipToggle ? 1
                                                                               : 2);
    const List<Ref<InterItem>> things;
    for (const auto& [position, thing, _] : Global::mInterClient->BagItemDic) {
        const bool isDrug = InterItemDef::IsDrug(thing->mTypeID);
        const bool isPiece = InterItemDef::IsEquip(thing->mTypeID);
        // unEquipToggle shows what is neither a drug nor equipment, so a thing that is one of the
        // two never appears under it.
        if (filter == drugToggle ? isDrug : filter == equipToggle ? isPiece : !isDrug && !isPiece)
            things.add(thing);
    }
    // The lowest quality comes first, so what the player can most easily spare is at the top.
    things.sort([](const auto& a, const auto& b) { return gradeOf(a) < gradeOf(b); });
    showRows(mBuyItemPanel, Res_BuyItem, things,
             [this](PortableShopItem& entry, const Ref<InterItem>& thing) {
                 entry.Offer(thing);
                 // The row may still carry the mark from the list of goods.
                 entry.showChosen(false);
                 entry.ground->node()->events().click = {Ref(this),
                                                         [this, thing] { askToSell(thing); }};
             });
}

void PortableShopData::askToSell(const Ref<InterItem>& thing)
{
    // The bag can change while the question is open. The callback therefore keeps a ChosenPiece
    // instead of a position, and sell looks the piece up again.
    ask(fmt::format("是否出售{}？", nameOf(thing->mTypeID)),
        {Ref(this), [this, piece = ChosenPiece(thing)] { sell(piece); }});
}

void PortableShopData::sell(const ChosenPiece& piece) const
{
    // A piece that is no longer held is passed over. Position and type are taken from the thing as
    // it is now, not as it was when the question was asked.
    if (const Ref<InterItem> there = piece.held())
        Global::mInterClient->NPCSell(seller, there->mPosition, there->mTypeID);
}

// Sells what the present filter shows, not the whole bag. The pieces are gathered before the
// question, because each sale can bring an item change that rebuilds the rows. The answer thus
// applies to the things that were counted in the question, even if the filter has changed since.
void PortableShopData::Sell()
{
    std::vector<ChosenPiece> pieces;
    for (const auto& entry : shownRows<PortableShopItem>(mBuyItemPanel))
        if (entry->mThing)
            pieces.emplace_back(entry->mThing);
    if (pieces.empty())
        return;
    ask(fmt::format("是否出售这{}件物品？", pieces.size()), {Ref(this), [this, pieces] {
                                                                 for (const auto& piece : pieces)
                                                                     sell(piece);
                                                             }});
}

void PortableShopData::Repair()
{
    constexpr int32_t nothingSingle = 0, allThatIsWorn = 1;
    // No single piece is named, and the last argument asks for everything that is worn.
    Global::mInterClient->NpcRepair(seller, nothingSingle, nothingSingle, allThatIsWorn);
}

void PortableShopData::Close()
{
    UIManager::Close("portableshop");
}
