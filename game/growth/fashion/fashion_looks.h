#pragma once

#include "actors/panel_models/player_sculpt_param.h"

// How fashion looks on all of its pages.
namespace fashionLooks {

// Several names can be joined by "|". Returns the one for the hero's sex and job, or else the one
// for his sex.
Text forHero(const Text& names);

// After every five levels the stars are painted over in another colour.
void showStars(const List<Ref<Sprite>>& stars, int32_t level);

Ref<PlayerSculptParam> ofHero();    // the hero as he looks now
Ref<PlayerSculptParam> forOffer();  // the hero in his clothes alone, to try on what is sold
void dress(PlayerSculptParam& look, int32_t model);  // only clothes, weapons and wings

}
