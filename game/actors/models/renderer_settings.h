#pragma once

#include "engine/names.h"

namespace engine {
class Renderer;
}

// Settings for the renderers of bodies and weapons. Missing renderers are skipped.

// Sets whether a model's shape is seen through walls. Only the hero's is.
void showThroughWalls(const List<Ref<Renderer>>& renderers, bool isHero);

// Shows or hides all that is drawn of a part. The part itself stays active.
void draw(const Ref<Node>& part, bool isShown);

// Moves renderers to the layer that casts shadows, or back to their own, which `keptLayer` holds
// meanwhile. Else `keptLayer` is -1.
void castShadow(const List<Ref<Renderer>>& renderers, bool casts, int32_t& keptLayer);
