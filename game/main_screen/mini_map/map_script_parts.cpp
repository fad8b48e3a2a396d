/*
 * Puts a texture on a node's renderer or takes it off, and passes a press on to another node as a
 * method call.
 */
#include "main_screen/mini_map/map_script_parts.h"

#include "engine/render/renderer.h"
#include "ui/assets/ui_texture_manager.h"

void MmsMap::SetTexture(const Ref<Texture>& texture, int32_t order, const Ref<Shader>& shader)
{
    const auto renderer = node()->component<Renderer>();
    if (!renderer->sharedMaterial())
        renderer->setMaterial(make<Material>(shader));
    const Ref<Material> material = renderer->sharedMaterial();
    material->setShader(shader);
    material->setRenderQueue(order);
    material->setMainTexture(texture);
}

void MmsMap::ClearTexture(const Text& textureName)
{
    const auto renderer = node()->component<Renderer>();
    const Ref<Material> material = renderer ? renderer->sharedMaterial() : nullptr;
    // A second call finds no texture and so doesn't hand it back twice.
    if (!material || !material->mainTexture())
        return;
    material->setMainTexture(nullptr);
    UITextureManager::Instance().ClearTexture(textureName);
}

void LittleMapSendMsg::onPress(bool down)
{
    // With OnPressUp the right side is false, so a release (down false) matches and a press
    // doesn't.
    if (target && down == (trigger == Trigger::OnPressDown))
        target->send(functionName);
}
