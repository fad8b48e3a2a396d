#pragma once

#include <cstdint>

namespace InterMsg {
struct InterCharacter;
}

// At the hot spring, the hero's model shows a boat instead of his clothes. Pages that show him want
// the clothes, so these are kept here.
namespace ownClothes {

// Must be called when the hero's looks have changed. `before` is the model that he had until then.
void keep(InterMsg::InterCharacter& hero, int32_t before);
int32_t of(const InterMsg::InterCharacter& hero);

}
