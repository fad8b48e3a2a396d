#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "economy/auction/auction_goods.h"

namespace engine {
class Label;
class Sprite;
}

// A good in the list of a market page. The page says what a tap on the good does, and removes the
// good from the list when it has gone.
class AuctionItemBlueprintData : public CustomBehavior {
public:
    using Taken = Callback<auction::Good>;

    void InitData(const auction::Good& good, AuctionUIPanelState page);
    void showUnknown();  // shows an empty cell while the good is on its way
    void RefreshData();  // shows the latest record of the good, or that it has gone
    void SetAttentionState(bool isFollowed);
    int64_t GetConsigneId() const;

    void ClickItem();
    void ClickHeart();

    Taken chosen, gone;

    Ref<Node> content_go, icon_tf, mSelfFlag, redPoint;
    Ref<Label> mItemNameLab, mMaxPriceLab, mTimeLab;
    Ref<Sprite> mHeartIcon;

private:
    void showState();
    void showTime(int32_t left);
    void endState();
    void leave();
    void tellGone();
    bool is(auction::State state) const;
    bool hidesTime() const;

    auction::Good mGoodData;
    AuctionUIPanelState mUIPanelState = AuctionUIPanelState::BuyPanel;
    CountdownSlot timeLeft{this};
    RoutineSlot leaving{this};
};
