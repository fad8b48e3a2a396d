#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class TextureWidget;
}

// A picture of data/CommonTex at its own size. `shown` runs when it has come, if the widget lives.
void showCommonPicture(const Ref<TextureWidget>& widget, const Text& name,
                       const Callback<>& shown = {});
