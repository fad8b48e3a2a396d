#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Texture;
class TextureWidget;
}

// Asks UITextureManager for a picture that stands in no atlas.
struct UITextureParam : Object {
    explicit UITextureParam(const Ref<Node>& target = {}) : target(target) {}

    // The number of this request among those of the widget, of which only the last counts.
    int32_t callIndex = 0;
    Ref<Node> target;  // the node that asks; if it ends before the picture comes, nothing happens
    Text texturePath;  // without ".bytes"
    Ref<TextureWidget> texture;  // shows the picture; may be none
    bool isMakePixelPerfect = false;
    Callback<Ref<Texture>, Ref<UITextureParam>> loadDoneAction;
    Callback<> loadFailedAction;
    Value otherParam;  // free for the caller
};
