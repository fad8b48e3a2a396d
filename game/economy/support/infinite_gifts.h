#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
}
namespace InfiniteResourse {
struct OpenPanel;
struct PanelInfo;
struct UpdateSiglePanel;
}

// The panel of the infinite gifts, with a page for each. The player activates one after the other,
// free or for money, and each then gives him something every day.
class InfiniteResoursePanelData : public CustomBehavior {
public:
    void FreeActiveClick();
    void EveryAwardClick();
    void PreviewAwardClick();
    void LeftClick();
    void RightClick();
    void CloseClick();

    Ref<Label> title_lbl, tip_lbl, desc_lbl, activeBtn_lbl;
    Ref<TextureWidget> middleIcon_tex;
    Ref<ScrollView> desc_sv;
    Ref<Node> freeActive_btn, everyAward_btn, everyAwardRp_spr;
    Ref<Node> left_btn, right_btn;

protected:
    void onCreate() override;

private:
    using Gift = InfiniteResourse::PanelInfo;

    void InitPanelShow(const Ref<InfiniteResourse::OpenPanel>& told);
    void UpdateSiglePanel(const Ref<InfiniteResourse::UpdateSiglePanel>& told);
    void SetPanelInfoShow();
    void turnTo(int32_t page);
    int32_t pageOf(int32_t gift) const;  // -1 for none
    bool isFree() const;

    List<Ref<Gift>> gifts;  // all active gifts, and the next one
    int32_t page = -1;      // -1 before the gifts have come
    PaidOffer offer{this};
    DeedSlot activating, claiming;
};

// The panel that shows what a gift gives every day.
class InfiniteResoursePreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the id of the gift
    void CloseClick();

    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
};
