/*
 * Unloads the listed textures and materials on destruction; the nodes in mEffectList stay
 * untouched.
 */
#include "items/cells/god_hood_effect.h"

#include "core/global.h"

void GodHoodEffect::onDestroy()
{
    for (const Ref<Texture>& texture : mTextureList)
        Global::UnloadAsset(texture);
    for (const Ref<Material>& material : mMaterialList)
        Global::UnloadAsset(material);
}
