#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// Remembers a piece that the player has chosen, for pages and questions that act on it later. By
// then another piece may lie in its place, even one of the same type that is better or worse.
//
//   ChosenPiece sold{thing};
//   if (const auto there = sold.held())
//       Global::mInterClient->NPCSell(seller, there->mPosition, there->mTypeID);
class ChosenPiece {
public:
    ChosenPiece() = default;
    explicit ChosenPiece(const Ref<InterMsg::InterItem>& piece);  // `piece` may be none

    Ref<InterMsg::InterItem> held() const;  // none if the piece has gone from its place
    int32_t position() const { return marks_.position; }
    // Returns whether the item has the same type and improvements, wherever it lies.
    bool isLike(const Ref<InterMsg::InterItem>& item) const;

    bool operator==(const ChosenPiece&) const = default;

private:
    struct Marks {
        int32_t position = 0, type = 0, upgrades = 0, purifications = 0, stars = 0;
        int64_t power = 0;
        bool operator==(const Marks&) const = default;
    };
    static Marks marksOf(const Ref<InterMsg::InterItem>& piece);

    Marks marks_;
};
