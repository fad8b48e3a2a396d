#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

namespace engine {
class Grid;
class ScrollView;
}
namespace GameActivity2 {
struct S_C_MountSoaringPanel;
}

// An offer of items for the mount, which the player pays with money. The same button then claims
// the items.
class MountSoaringPanelData : public CustomBehavior {
public:
    void RefreshPanel(const Ref<GameActivity2::S_C_MountSoaringPanel>& offer);
    void BuyClick();
    void MaskClick();

    Ref<Label> title_lbl, desp_lbl;
    Ref<Label> oldPrice_lbl, newPrice_lbl, canBuyTimes_lbl, buyBtn_lbl;
    Ref<Node> buy_btn, redPoint_go;
    Ref<ScrollView> awardItem_sv;
    Ref<Grid> awardItem_grid;

protected:
    void onCreate() override;

private:
    void AskPanel();

    Ref<GameActivity2::S_C_MountSoaringPanel> panelData;
    PaidOffer payment{this, &MountSoaringPanelData::AskPanel};
    DeedSlot claiming;
};
