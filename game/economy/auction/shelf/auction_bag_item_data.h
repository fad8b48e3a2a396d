#pragma once

#include "core/custom_behavior.h"
#include "economy/auction/auction_goods.h"
#include "ui/kit/effect_slot.h"
#include "ui/kit/tap_slot.h"

namespace engine {
class Sprite;
}

// One of the player's items, in a list from which he chooses what to sell or to hand back.
class AuctionBagItemData : public CustomBehavior {
public:
    using Taken = Callback<auction::Item>;

    // Returns the items with empty places behind them. Together they fill whole pages of twenty
    // places. There are at least two pages, and at least one place is empty.
    static List<auction::Item> withEmptyPlaces(const List<auction::Item>& items);

    void InitData(const auction::Item& item);  // none for an empty place
    void whenTapped(const Taken& act);
    void whenTapped(const Taken& once, const Taken& twice);
    void ClickEvent();
    void ShowDestroyEffect();
    const auction::Item& item() const { return mInterItem; }

    Ref<Node> ground_btn, icon_tf;
    Ref<Sprite> ground_spr;

private:
    auction::Item mInterItem;
    Taken tapped;
    TapSlot taps{this};
    EffectSlot removal{this};
};
