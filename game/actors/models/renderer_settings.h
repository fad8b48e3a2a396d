#pragma once

#include "engine/names.h"

namespace engine {
class Renderer;
}

// What bodies and weapons alike do with their renderers. Missing ones are skipped.

// Only the hero's shape shows behind walls.
void showThroughWalls(const List<Ref<Renderer>>& renderers, bool isHero);

// All that is drawn of a part, which stays active.
void draw(const Ref<Node>& part, bool isShown);

// Moves them to the layer that casts shadows, or back. `keptLayer` is theirs meanwhile, else -1.
void castShadow(const List<Ref<Renderer>>& renderers, bool casts, int32_t& keptLayer);
