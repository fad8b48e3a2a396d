#pragma once

#include "actors/overlay/hp_bar_color.h"
#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

class Player3D;

// Whether the hero, in his attack mode, takes a figure for a friend.
class HpBarColorSelector {
public:
    explicit HpBarColorSelector(const Ref<Player3D>& player);

    HPBarColor Select() const;
    HPBarColor SelectImpl(const Ref<InterMsg::InterGhost>& record) const;

private:
    Ref<Player3D> player;
};
