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

    int32_t callIndex = 0;       // the last request for a widget wins
    Ref<Node> target;            // who asks; nothing comes when it is gone by then
    Text texturePath;            // without ".bytes"
    Ref<TextureWidget> texture;  // gets the picture, if there is one
    bool isMakePixelPerfect = false;
    Callback<Ref<Texture>, Ref<UITextureParam>> loadDoneAction;
    Callback<> loadFailedAction;
    Value otherParam;  // for the one who asks
};
