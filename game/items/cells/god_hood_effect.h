#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class Texture;
}

// Belongs to the display of a god-hood, and unloads its textures and materials when it ends.
class GodHoodEffect : public Component {
public:
    List<Ref<Node>> mEffectList;
    List<Ref<Texture>> mTextureList;
    List<Ref<Material>> mMaterialList;

protected:
    void onDestroy() override;
};
