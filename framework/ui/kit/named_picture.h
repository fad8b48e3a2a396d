#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}

// A name from a table may be that of a sprite or of a picture file. The widget that can show it
// does; the other one is hidden.
void showNamedPicture(const Ref<Sprite>& sprite, const Ref<TextureWidget>& picture,
                      const Text& name, const Text& folder = "data/i/");
