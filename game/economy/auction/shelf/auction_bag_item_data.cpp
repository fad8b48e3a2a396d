/*
 * Fills one cell of an item list and hands taps on it to the panel that owns the list. The panel
 * pads its list with withEmptyPlaces, gives each cell its item through InitData and sets the
 * callbacks through whenTapped.
 */
#include "economy/auction/shelf/auction_bag_item_data.h"

#include "core/global.h"
#include "engine/widgets/events.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item.h"

using auction::Item;

List<Item> AuctionBagItemData::withEmptyPlaces(const List<Item>& items)
{
    constexpr int32_t page = 20, leastPages = 2;
    // With 39 items, 39 / 20 + 1 gives 2 pages. With exactly 40 it gives 3, so a full last page is
    // still followed by an empty one.
    const int32_t places = std::max(leastPages, items.size() / page + 1) * page;
    // Only the clone grows, so the caller's list keeps its length.
    const List<Item> all = items.clone();
    all.resize(places);
    return all;
}

void AuctionBagItemData::InitData(const Item& item)
{
    // The cell may be filled anew between two taps. Two taps on different items mustn't count as a
    // double tap.
    if (item != mInterItem)
        taps.forget();
    mInterItem = item;
    ground_btn->setActive(bool(item));
    if (!item)
        return hideItem(icon_tf);
    showItem(icon_tf, item->mTypeID, item->mZipNum, [&](ItemParam& icon) {
        icon.mItem = item;
        icon.CanClick = false;
    });
}

void AuctionBagItemData::whenTapped(const Taken& act)
{
    tapped = act;
    ground_btn->events().click = {Ref(this), [this] {
                                      Global::OpenCloseSound();
                                      ClickEvent();
                                  }};
}

void AuctionBagItemData::whenTapped(const Taken& once, const Taken& twice)
{
    tapped = once;
    // Both callbacks read mInterItem at the time of the tap, so they pass on the item that the
    // cell holds then.
    taps.listen(ground_btn, {Ref(this), &AuctionBagItemData::ClickEvent},
                {Ref(this), [this, twice] { twice(mInterItem); }});
}

void AuctionBagItemData::ClickEvent()
{
    tapped(mInterItem);
}

void AuctionBagItemData::ShowDestroyEffect()
{
    hideItem(icon_tf);
    removal.play("lh_liehun", ground_spr, 1);
}
