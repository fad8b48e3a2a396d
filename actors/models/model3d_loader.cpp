/*
 * Copies a template and puts the copy on the layer that belongs to a ModelLayer. Clone
 * instantiates the copy, sets the layer of its root by name, and then has spreadLayer carry the
 * root's layer down to the descendants.
 */
#include "actors/models/model3d_loader.h"

static const Map<ModelLayer, Text> layerDic{
    {ModelLayer::Game, "Game"},
    {ModelLayer::Quill, "Quill"},
    {ModelLayer::UIMODE, "UIMODE"},
    {ModelLayer::QuillTOP, "QuillTOP"},
    {ModelLayer::Temporary, "Temporary"},
    {ModelLayer::MODEREF, "MODEREF"},
    {ModelLayer::MASKEFFECT, "MASKEFFECT"},
    {ModelLayer::STORY, "Story"},
    {ModelLayer::NPC, "Npc"},
    {ModelLayer::BodyShadow, "BodyShadow"},
    {ModelLayer::NoShadow, "NoShadow"},
};

// A node whose layer is in keptLayers stays there, but its children are still visited, since each
// is judged by its own layer.
static void spreadLayer(const Ref<Node>& node, int layer, uint32_t keptLayers)
{
    if (!(keptLayers >> node->layer() & 1))
        node->setLayer(layer);
    for (const Ref<Node>& child : node->children())
        spreadLayer(child, layer, keptLayers);
}

// In the world, the effects of a model stay on their own layers.
Ref<Node> Model3DLoader::Clone(const Ref<Node>& cloneSource, ModelLayer layer,
                               const Ref<Node>& parent)
{
    if (!cloneSource)
        return nullptr;
    const Ref<Node> copy = instantiate(cloneSource, parent);
    // ModelLayer::None has no entry in the table, so the root then keeps the layer it was
    // instantiated with, and that one is spread.
    if (const Text* name = layerDic.find(layer))
        copy->setLayer(layerNumber(*name));
    const bool onInterface =
        layer == ModelLayer::Quill || layer == ModelLayer::UIMODE || layer == ModelLayer::Temporary;
    spreadLayer(copy, copy->layer(), onInterface ? 0 : layerMask({"Effect", "EffectYinJi"}));
    return copy;
}
