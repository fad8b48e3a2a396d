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

// The infinite gifts, a page for each: one after the other is activated, free or for money, and
// then gives something every day.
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

    List<Ref<Gift>> gifts;  // all that are active, and the next one
    int32_t page = -1;      // -1 before they have come
    PaidOffer offer{this};
    DeedSlot activating, claiming;
};

// What a gift gives every day.
class InfiniteResoursePreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the gift
    void CloseClick();

    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
};
