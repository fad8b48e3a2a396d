#pragma once

#include "ui/kit/any_node.h"

namespace engine {
class Sprite;
}

// The server's numbers for the state of a goal. Any other number means that the goal can't be
// claimed yet.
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

// Shows the state of a goal. With `keepsButton` the button itself says that the goal was claimed.
void showActivityState(const ActivityStateWidgets& widgets, int32_t state,
                       bool keepsButton = false);
