#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class TextureWidget;
}

// Shows a picture that a table names, which may be a sprite or a file. The widget that can't show
// it is hidden.
void showNamedPicture(const Ref<Sprite>& sprite, const Ref<TextureWidget>& picture,
                      const Text& name, const Text& folder = "data/i/");
