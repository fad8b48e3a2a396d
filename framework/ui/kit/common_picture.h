#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class TextureWidget;
}
struct itemdefDB;

// Shows a picture of data/CommonTex at its own size. `shown` runs when the picture has come, unless
// the widget has ended by then.
void showCommonPicture(const Ref<TextureWidget>& widget, const Text& name,
                       const Callback<>& shown = {});

// Shows a picture of data/i, as items, skills and functions have it. The widget keeps its size.
void showItemPicture(const Ref<TextureWidget>& widget, const Text& name);
void showItemPicture(const Ref<TextureWidget>& widget, const itemdefDB& item);
