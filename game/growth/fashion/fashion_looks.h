#pragma once

#include "engine/names.h"

// How fashion looks on all of its pages.
namespace fashionLooks {

// Several names can be joined by "|". Returns the one for the hero's sex and job, or else the one
// for his sex.
Text forHero(const Text& names);

// After every five levels the stars are painted over in another colour.
void showStars(const List<Ref<Sprite>>& stars, int32_t level);

}
