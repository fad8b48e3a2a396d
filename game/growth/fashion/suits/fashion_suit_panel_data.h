#pragma once

#include "growth/fashion/suits/fashion_suits_page.h"

// The page 套装 of the fashion window.
class FashionSuitPanelData : public FashionSuitsPage {
public:
    void DressEffectClick();  // puts the suit's halo on or off
    void HelpClick();
    void AllClick();
    void RefreshClick();  // shows the hero as he looks now

    Ref<Label> allTip_lbl;
    Ref<Node> dressEffect_btn;

protected:
    List<int32_t> suitsOfPage() const override;
    int32_t pageNumber() const override;
    const char* clickEvent() const override;
    void showTier(SuitAddAttrItemData& row, int32_t pieces, const Text& attribute,
                  const Text& value) override;
    void tiersChanged() override;
};
