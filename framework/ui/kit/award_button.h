#pragma once

#include "ui/kit/any_node.h"

// What can be done about an award, in the order in which lists show them.
enum class Award { ToClaim, NotYet, Claimed };

// The numbers by which a reply says that an award can be claimed, or was claimed. Most replies have
// 1 and 2. Any other number means "not yet".
struct AwardNumbers {
    int32_t toClaim = 1, claimed = 2;
};
Award awardOf(int32_t state, const AwardNumbers& numbers = {});

// The widgets of an award. A panel may lack all but the button.
struct AwardWidgets {
    AnyNode button;
    AnyNode redPoint = Ref<Node>();
    AnyNode mark = Ref<Node>();  // says "claimed", and takes the button's place
};

// Shows what can be done about an award. The button is grey until the award can be claimed, and
// then has its red point. Afterwards the mark takes the button's place; without a mark the button
// stays, grey and stamped.
//
//   showAward({get_btn, redPoint_go, hasGet_go}, awardOf(gift->nState));
//   showAward({get_btn}, awardOf(gift->nState, {.toClaim = 0}));
void showAward(const AwardWidgets& widgets, Award award);

// Makes a button grey and stamps it once the player has the award. This is for buttons that do
// other things too, and whose panel writes the caption.
void showClaimed(const AnyNode& button, bool isClaimed);
