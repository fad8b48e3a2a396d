#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

// What a character fights with, in the order in which pages list it.
struct FightAttribute {
    Text name, value;

    // Of the own character or somebody else, whose record doesn't say the same of his speed.
    static List<FightAttribute> of(const InterMsg::InterGhost& character);
};
