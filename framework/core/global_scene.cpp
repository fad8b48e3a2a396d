/*
 * Finds, copies and destroys scene nodes, and creates and disposes of textures and materials.
 * Image bytes become textures in byte2texture, which TextAssetToTexture also uses. The texture and
 * material removers share the static remove, whose flag chooses between unloading an asset and
 * destroying an object.
 */
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/render/graphics.h"
#include "engine/widgets/widget.h"

// Searches depth first: what find returns on a node wins over a match further down, and the first
// branch with a match ends the search. Null means that no branch had one.
Ref<Node> Global::FindChild(const Ref<Node>& trans, const Text& goName)
{
    if (Ref<Node> child = trans->find(goName))
        return child;
    for (const Ref<Node>& child : trans->children())
        if (Ref<Node> found = FindChild(child, goName))
            return found;
    return nullptr;
}

Ref<Node> Global::AddWidget(const Ref<Node>& parent, const Ref<Node>& item)
{
    const Ref<Node> copy = instantiate(item, parent);
    // The reset follows the parenting, so the copy sits at the parent's origin with scale 1,
    // whatever placement the template had.
    copy->setLocalPosition({});
    copy->setLocalScale({1, 1, 1});
    copy->setLocalRotation({});
    return copy;
}

// Destroys the whole node, not just the component.
void Global::DestroyWidget(const Ref<Component>& component)
{
    if (component)
        destroy(component->node());
}

void Global::SetLayer(const Ref<Node>& node, const Text& layername)
try {
    node->setLayerBelow(layername);
} catch (const std::exception& problem) {
    LoggerHelper::Error(Text("!!! SetLayer e.Message = ") + problem.what());
}

Ref<Texture> Global::byte2texture(const Bytes& bytes)
{
    const Ref<Texture> texture = bytes.empty() ? nullptr : Texture::fromImage(bytes);
    if (texture)
        texture->setClamp(true);
    return texture;
}

Ref<Texture> Global::TextAssetToTexture(const Text& path)
{
    const Ref<TextAsset> asset = builtin<TextAsset>(path);
    return asset ? byte2texture(asset->bytes()) : nullptr;
}

static void remove(const Ref<Asset>& resource, bool asset)
{
    if (asset)
        unloadAsset(resource);
    else if (resource)
        destroy(resource);
}

void Global::RemoveTexResoure(const Ref<Texture>& tex, bool asset)
{
    remove(tex, asset);
}

void Global::RemoveTexResoure(const Ref<Material>& mat, bool asset)
{
    remove(mat, asset);
}

void Global::DestroyTextureList(const List<Ref<Texture>>& textures)
{
    if (!textures)
        return;
    for (const Ref<Texture>& texture : textures)
        remove(texture, false);
    // This empties the caller's own list, so it keeps no references to destroyed textures.
    textures.clear();
}

void Global::DestroyMainTexture(const Ref<TextureWidget>& texture, const Ref<Object>& targetObj)
{
    guard("DestroyMainTexture", [&] {
        // targetObj is the one texture to spare. If it is null, whatever texture the widget shows
        // is destroyed.
        if (texture && texture->mainTexture() != targetObj)
            remove(texture->mainTexture(), false);
    });
}

void Global::UnloadAsset(const Ref<Object>& asset)
{
    unloadAsset(asset.as<Asset>());
}

void Global::Destroy(const Ref<Object>& object, float delay)
{
    destroy(object, delay);
}

void Global::DestroyMaterial(const Ref<Material>&) {}

void Global::DestroyImmediate(const Ref<Object>&) {}

void Global::GC_Unload()
{
    unloadUnused();
}

void Global::SetMainGhostShader(const Ref<Material>& material, bool)
{
    material->setShader(GameClothGhost);
}

void Global::SetMainOcclusion(const Ref<Material>& material, bool ismain)
{
    static constexpr std::string_view visibleThroughWalls[] = {
        "GameShaders/GameClothLineVisible",      "GameShaders/GameWeaponLineVisibleFluxay",
        "GameShaders/GameWingLineVisibleFluxay", "GameShaders/GameWingLineVisibleFluxay2",
        "GameShaders/GameWingVisibleFluxay2",
    };
    // A shader whose full name is not listed keeps its pass as it was.
    if (std::ranges::count(visibleThroughWalls, material->shader()->name()))
        material->setPass("ForwardBase", ismain);
}
