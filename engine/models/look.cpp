/*
 * Builds the visible parts of a node, from models, simple shapes and a shadow dot, and then
 * restyles their materials. New nodes take the layer of the node they hang below. applyLook()
 * works on renderers that exist already, so it has to follow the calls that add them, and it hands
 * the single keys of a look to changeMaterial().
 */
#include "engine/models/look.h"

#include "engine/animation/animator.h"
#include "engine/render/renderer.h"
#include "engine/render/shading.h"
#include "engine/scene/node.h"
#include "engine/templates/layout_value.h"

#include <map>

namespace engine {

namespace {

const Text shadowShader = "Shadow";

template<class T>
T lookValue(const Outline& said)
{
    return toValue(said, &typeOf<T>()).template exact<T>();
}

// Sets the layer on a whole subtree and adds its nodes to `taken`, a parent before its children.
void takeLayer(const Ref<Node>& node, int layer, List<Ref<Node>>& taken)
{
    node->setLayer(layer);
    taken.add(node);
    for (const Ref<Node>& child : node->children())
        takeLayer(child, layer, taken);
}

void addMesh(const Ref<Node>& node, const Text& shape, const Text& shader)
{
    const Ref<Mesh> mesh = Mesh::shape(shape);
    const auto renderer = node->add<MeshRenderer>();
    renderer->mesh = mesh;
    renderer->setSharedMaterial(makeMaterial(shader));
}

}

List<Ref<Node>> addModel(const Ref<Node>& node, const Ref<Node>& model)
{
    // The model is copied as a whole, but its root serves only as a carrier: its children move up
    // to `node`, its clips are handed to a player there, and then it is destroyed. Destroying it
    // earlier would lose whatever still hangs on it.
    const Ref<Node> copy = instantiate(model, node);
    List<Ref<Node>> added;
    for (const Ref<Node>& child : copy->children()) {
        child->setParent(node);
        takeLayer(child, node->layer(), added);
    }
    if (const auto clips = copy->component<ClipPlayer>())
        node->add<ClipPlayer>()->addClipsOf(*clips);
    destroyNow(copy);
    return added;
}

void addShape(const Ref<Node>& node, const Text& shape)
{
    addMesh(node, shape, "Lit");
}

void addShadow(const Ref<Node>& node, float radius)
{
    // The dot is larger than the shadow, because its outer part is too faint to count.
    constexpr float fringe = 1.4f;
    const Ref<Node> shadow = Node::create("shadow", node);
    shadow->setLayer(node->layer());
    // The 2 turns the radius into a diameter. A radius of 0.5 gives a scale of 2 * 0.5 * 1.4 =
    // 1.4.
    shadow->setLocalScale(Vec3{2, 2, 2} * (radius * fringe));
    addMesh(shadow, "flat", shadowShader);
}

void applyLook(const Ref<Node>& node, const Outline& look, const Neighbours& files)
{
    // Maps each old material to its changed copy for the length of this call. Renderers that
    // shared a material still share one afterwards, and the original, which other nodes may use,
    // stays as it was.
    std::map<Ref<Material>, Ref<Material>> replaced;
    const auto replacement = [&](const Ref<Material>& old) {
        // A shadow below the node keeps its material, or the look would repaint the dot as well.
        if (old && old->name() == shadowShader)
            return old;
        // A look that is plain text names a complete material, which is used as it is, without a
        // copy.
        if (look.isText())
            return files.get<Material>(Text(look.text()));
        Ref<Material>& changed = replaced[old];
        if (!changed) {
            changed = old ? old->copy() : makeMaterial("Lit");
            changeMaterial(*changed, look, files);
        }
        return changed;
    };
    for (const Ref<Renderer>& renderer : node->allBelow<Renderer>(true)) {
        List<Ref<Material>> materials;
        for (const Ref<Material>& old : renderer->sharedMaterials())
            materials.add(replacement(old));
        // A renderer without materials gets one too, so that the look shows on it. It is the same
        // "Lit" one that stands in for missing entries.
        if (materials.empty())
            materials.add(replacement(nullptr));
        renderer->setSharedMaterials(materials);
    }
}

// Changes the material in place, so a caller whose material is shared must pass a copy, as
// applyLook() does. Keys take effect in the order of the layout, and those before an unknown key
// stay applied when it throws.
void changeMaterial(Material& material, const Outline& look, const Neighbours& files)
{
    for (const auto& [name, value] : look.entries()) {
        const std::string_view key = name.text();
        if (key == "shader")
            material.setShader(Shader::named(value.as<Text>()));
        else if (key == "color")
            material.setColor(MaterialKey::baseColor, lookValue<Color>(value));
        else if (key == "emission")
            material.setColor(MaterialKey::emission, lookValue<Color>(value));
        else if (key == "texture")
            material.setMainTexture(files.get<Texture>(value.as<Text>()));
        else if (key == "tiling")
            material.setTextureScale(MaterialKey::mainTexture, lookValue<Vec2>(value));
        else if (key == "offset")
            material.setTextureOffset(MaterialKey::mainTexture, lookValue<Vec2>(value));
        else if (key == "scroll")
            material.setTextureOffset(MaterialKey::scroll, lookValue<Vec2>(value));
        else if (key == "queue")
            material.setRenderQueue(value.as<int>());
        else
            throw Fault("a look has no " + name.written());
    }
}

}
