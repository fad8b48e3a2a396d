#pragma once

#include "actors/overlay/hp_bar_color.h"
#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

class Player3D;

// Chooses the colour of a figure's health bar. The bar is green if the hero's attack mode spares
// the figure.
class HpBarColorSelector {
public:
    explicit HpBarColorSelector(const Ref<Player3D>& player);

    HPBarColor Select() const;
    HPBarColor SelectImpl(const Ref<InterMsg::InterGhost>& record) const;

private:
    Ref<Player3D> player;
};
