#pragma once

#include "core/custom_behavior.h"
#include "economy/auction/auction_goods.h"
#include "ui/kit/effect_slot.h"
#include "ui/kit/tap_slot.h"

namespace engine {
class Sprite;
}

// One of the player's items, where he chooses what to sell or to hand back.
class AuctionBagItemData : public CustomBehavior {
public:
    using Taken = Callback<auction::Item>;

    // With empty places behind them: pages of twenty, two at least, and one more than they fill.
    static List<auction::Item> withEmptyPlaces(const List<auction::Item>& items);

    void InitData(const auction::Item& item);  // none: an empty place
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
