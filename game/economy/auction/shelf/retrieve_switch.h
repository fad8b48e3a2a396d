#pragma once

#include "core/custom_behavior.h"

class AuctionRetrievePanelData;

// The button of an auction page that puts the panel for items handed back in the page's place, and
// the one that takes it away.
class RetrieveSwitch : public CustomBehavior {
public:
    void ShowRetrievePanel();
    void CloseRetrievePanel();

    Callback<bool> covers;  // the page

    Ref<AuctionRetrievePanelData> mAuctionRetrieveBlueprint;
    Ref<Node> mShowRetrieveBtn, mRetrieveBackBtn;

private:
    void showButtons();

    Ref<AuctionRetrievePanelData> mRetrivePanel;
};
