#pragma once

#include "core/custom_behavior.h"

class AuctionRetrievePanelData;

// The two buttons of an auction page that open and close the panel for handing items back. The
// panel covers the page.
class RetrieveSwitch : public CustomBehavior {
public:
    void ShowRetrievePanel();
    void CloseRetrievePanel();

    Callback<bool> covers;  // is told whether the panel covers the page

    Ref<AuctionRetrievePanelData> mAuctionRetrieveBlueprint;
    Ref<Node> mShowRetrieveBtn, mRetrieveBackBtn;

private:
    void showButtons();

    Ref<AuctionRetrievePanelData> mRetrivePanel;
};
