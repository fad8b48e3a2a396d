#pragma once

#include "growth/fashion/fashion_pieces_page.h"

// The page 装扮 with all that a player can wear to be seen, from clothes to chat bubbles.
class FashionSurfacePanelData : public FashionPiecesPage {
public:
    void HelpClick();
    void RefreshClick();  // takes off what is only tried on

protected:
    List<int32_t> partsOfPage() const override;
    int32_t pageNumber() const override;
};
