#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class TextureWidget;
}
struct itemdefDB;

// A picture of data/CommonTex at its own size. `shown` runs when it has come, if the widget lives.
void showCommonPicture(const Ref<TextureWidget>& widget, const Text& name,
                       const Callback<>& shown = {});

// A picture of data/i, where items, skills and functions have theirs. The widget keeps its size.
void showItemPicture(const Ref<TextureWidget>& widget, const Text& name);
void showItemPicture(const Ref<TextureWidget>& widget, const itemdefDB& item);
