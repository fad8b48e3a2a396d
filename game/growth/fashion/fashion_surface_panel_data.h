#pragma once

#include "growth/fashion/fashion_pieces_page.h"

// The page 装扮 with all parts of fashion, from weapons to chat bubbles. The mounts, magic arrays
// and steps of the page 幻化 stand here too.
class FashionSurfacePanelData : public FashionPiecesPage {
public:
    void HelpClick();
    void RefreshClick();  // takes off what is only tried on

protected:
    List<int32_t> partsOfPage() const override;
    int32_t pageNumber() const override;
};
