#pragma once

#include "ui/kit/any_node.h"

// What can be done about an award, in the order in which lists show them.
enum class Award { ToClaim, NotYet, Claimed };

// The numbers that a reply has for it; any other one is "not yet". Most say 1 and 2.
struct AwardNumbers {
    int32_t toClaim = 1, claimed = 2;
};
Award awardOf(int32_t state, const AwardNumbers& numbers = {});

// Those of its widgets that a panel has.
struct AwardWidgets {
    AnyNode button;
    AnyNode redPoint = Ref<Node>();
    AnyNode mark = Ref<Node>();  // "claimed", in the place of the button
};

// The button is grey until there is something to claim, which the red point tells. Afterwards the
// mark takes its place; without a mark it stays, grey and stamped.
//
//   showAward({get_btn, redPoint_go, hasGet_go}, awardOf(gift->nState));
//   showAward({get_btn}, awardOf(gift->nState, {.toClaim = 0}));
void showAward(const AwardWidgets& widgets, Award award);

// For a button that has other deeds too, and words for each: grey and stamped once he has the
// award.
void showClaimed(const AnyNode& button, bool isClaimed);
