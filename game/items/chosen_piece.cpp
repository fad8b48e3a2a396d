/*
 * Takes down a piece's position, type and improvements, and later compares whatever lies at that
 * position with those marks.
 */
#include "items/chosen_piece.h"

#include "items/cells/item_face.h"
#include "protocol/records/item.h"

using InterMsg::InterItem;

ChosenPiece::ChosenPiece(const Ref<InterItem>& piece) : marks_(marksOf(piece)) {}

Ref<InterItem> ChosenPiece::held() const
{
    const Ref<InterItem> there = itemFace::heldAt(marks_.position);
    return there && marksOf(there) == marks_ ? there : nullptr;
}

bool ChosenPiece::isLike(const Ref<InterItem>& item) const
{
    Marks marks = marksOf(item);
    // With the position made equal, the comparison covers type and improvements alone. The check
    // for none keeps a default ChosenPiece from matching a missing item.
    marks.position = marks_.position;
    return item && marks == marks_;
}

ChosenPiece::Marks ChosenPiece::marksOf(const Ref<InterItem>& piece)
{
    if (!piece)
        return {};
    return {piece->mPosition,    piece->mTypeID,        piece->mUpgradeCount,
            piece->mPurifyLevel, piece->mExcellentStar, piece->mComat_effectiveness};
}
