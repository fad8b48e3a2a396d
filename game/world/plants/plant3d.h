#pragma once

#include "engine/names.h"

namespace engine {
class TextureWidget;
}

// A plant that is shown as a flat picture.
class Plant3D : public Component {
public:
    void Init(const Text& name);
    void AdjustTexturePos();
    void Die();  // called when the plant has been gathered

    Ref<TextureWidget> texture;

private:
    Text str;
};
