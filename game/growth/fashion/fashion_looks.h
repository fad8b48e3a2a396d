#pragma once

#include "actors/panel_models/player_sculpt_param.h"

// How fashion is shown, on all of its pages.
namespace fashionLooks {

// Of several names joined by "|", the one for the hero's sex and job, or else for his sex.
Text forHero(const Text& names);

// Every five stars take another colour, which the next ones paint over.
void showStars(const List<Ref<Sprite>>& stars, int32_t level);

Ref<PlayerSculptParam> ofHero();                     // as he looks now
Ref<PlayerSculptParam> forOffer();                   // in his clothes alone, to try on what is sold
void dress(PlayerSculptParam& look, int32_t model);  // clothes, a weapon or wings; nothing else

}
