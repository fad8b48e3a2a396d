#pragma once

#include "ui/kit/any_node.h"

namespace engine {
class Sprite;
}

// What the server says about a goal of an activity. Any other number is a claim that can't be made
// yet.
namespace ActivityState {
inline constexpr int32_t toClaim = 1, claimed = 2, recharge = 3, notReached = 4, reached = 5;
inline constexpr int32_t lacksGoods = 7, toExchange = 8, exchanged = 9;
inline constexpr int32_t ranking = 10, goThere = 11, shop = 12, toBuy = 13;
}

struct ActivityStateWidgets {
    Ref<Sprite> button;
    Ref<Sprite> stamp;  // in the place of the button, when nothing is left to do
    Ref<Node> redPoint;
};

// `keepsButton`: a claimed one is told on the button itself.
void showActivityState(const ActivityStateWidgets& widgets, int32_t state,
                       bool keepsButton = false);
