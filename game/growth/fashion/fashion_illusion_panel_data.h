#pragma once

#include "growth/fashion/fashion_pieces_page.h"

// The page 幻化 for what has a model of its own: mounts, magic arrays and steps in another shape.
class FashionIllusionPanelData : public FashionPiecesPage {
public:
    void HelpClick();

    Ref<Label> titleName_lbl;

protected:
    void onStart() override;
    List<int32_t> partsOfPage() const override;
    int32_t pageNumber() const override;
    void partChosen(const FashionLeftItemData& part) override;
};
