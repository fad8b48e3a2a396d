#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "economy/auction/auction_goods.h"

namespace engine {
class Label;
}

// One of the player's own goods on his shelf.
class AuctionShelveItemData : public CustomBehavior {
public:
    using Taken = Callback<auction::Good>;

    void InitData(const auction::Good& good);
    int64_t GetSignId() const;

    void DownItemEvent();  // takes the good off sale, and with a second tap back into the bag
    void UpItemEvent();    // puts the good on sale again
    void ClickItem();

    Taken wantsTip, wantsSale, wantsBack;

    Ref<Node> icon_tf, mUpBtn;
    Ref<Label> mNameLab, mTimeLab, mMaxPriceLab, mDownBtnLab;

private:
    void showTime(int32_t left);
    void endState();

    auction::Good mGoodData;
    CountdownSlot timeLeft{this};
};
