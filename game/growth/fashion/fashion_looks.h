#pragma once

#include "actors/panel_models/player_sculpt_param.h"

namespace engine {
class TextureWidget;
}

// How fashion is shown, on all of its pages.
namespace fashionLooks {

// Of several names joined by "|", the one for the hero's sex and job, or else for his sex.
Text forHero(const Text& names);

// A sprite where the atlas has it, else the picture of that name; the other widget is hidden.
void show(const Ref<Sprite>& sprite, const Ref<TextureWidget>& picture, const Text& name,
          const Text& folder = "data/i/");

// Every five stars take another colour, which the next ones paint over.
void showStars(const List<Ref<Sprite>>& stars, int32_t level);

Ref<PlayerSculptParam> ofHero();                     // as he looks now
void dress(PlayerSculptParam& look, int32_t model);  // clothes, a weapon or wings; nothing else

}
