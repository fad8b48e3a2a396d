#pragma once

#include "actors/overlay/hp_bar_color.h"
#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

class Player3D;

// Chooses the colour of a figure's health bar. Players and pets have a green bar if the hero's
// attack mode spares them, monsters always a red one.
class HpBarColorSelector : public Object {
public:
    explicit HpBarColorSelector(const Ref<Player3D>& player);

    HPBarColor Select() const;
    HPBarColor SelectImpl(const Ref<InterMsg::InterGhost>& record) const;

private:
    Ref<Player3D> player;
};
