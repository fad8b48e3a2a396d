/*
 * Keeps at most one retrieve panel alive, and derives the look of both buttons and the call of
 * covers from whether the reference to that panel is set.
 */
#include "economy/auction/shelf/retrieve_switch.h"

#include "core/global.h"
#include "economy/auction/shelf/auction_retrieve_panel_data.h"
#include "ui/panels/ui_manager.h"

void RetrieveSwitch::ShowRetrievePanel()
{
    constexpr int32_t aboveThePage = 10;
    if (mRetrivePanel)
        return;
    mRetrivePanel = Global::AddWidget<AuctionRetrievePanelData>(node()->parent(),
                                                                mAuctionRetrieveBlueprint->node());
    UIManager::ChangeInternalLayer(mRetrivePanel->node(), aboveThePage, 0);
    showButtons();
}

void RetrieveSwitch::CloseRetrievePanel()
{
    if (!mRetrivePanel)
        return;
    // The member is emptied before the node is destroyed, so showButtons() finds no panel and
    // brings back the button that opens it.
    destroy(std::exchange(mRetrivePanel, nullptr)->node());
    showButtons();
}

void RetrieveSwitch::showButtons()
{
    const bool isOpen = bool(mRetrivePanel);
    mShowRetrieveBtn->setActive(!isOpen);
    mRetrieveBackBtn->setActive(isOpen);
    covers(isOpen);
}
