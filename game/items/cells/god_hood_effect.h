#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class Texture;
}

// Stands on a god-hood display, and gives its pictures back when that ends.
class GodHoodEffect : public Component {
public:
    List<Ref<Node>> mEffectList;
    List<Ref<Texture>> mTextureList;
    List<Ref<Material>> mMaterialList;

protected:
    void onDestroy() override;
};
