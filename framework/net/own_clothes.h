#pragma once

#include <cstdint>

namespace InterMsg {
struct InterCharacter;
}

// At the hot spring a boat takes the place of the hero's clothes. Pages about him show these.
namespace ownClothes {

void keep(InterMsg::InterCharacter& hero, int32_t before);  // when he has changed
int32_t of(const InterMsg::InterCharacter& hero);

}
