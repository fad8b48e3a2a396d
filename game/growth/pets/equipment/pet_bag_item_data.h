#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/tap_slot.h"

namespace InterMsg {
struct InterItem;
}

// A place of the pets' bag. The page that shows it says what a tap and a double tap do.
class PetBagItemData : public Component {
public:
    using Piece = Ref<InterMsg::InterItem>;
    using Taken = Callback<Piece>;

    void SetData(int32_t petID, const Piece& piece);  // without a piece the place is empty
    void SetSelectStatus(bool isSelect);
    const Piece& BagItem() const;

    Taken tapped, doubleTapped;

    Ref<Node> iconBG_btn, icon_tf;
    Ref<Label> grade_lbl;
    Ref<Node> lock_go, moreGrade_go, select_go;
    Ref<Node> mark_go;  // the piece is one of several that are chosen

protected:
    void onCreate() override;

private:
    void tap() { tapped(bagItem); }
    void doubleTap() { doubleTapped(bagItem); }

    Piece bagItem;
    int32_t shownType = 0;  // tells when the record in this place has become another piece
    TapSlot taps{this};
};
