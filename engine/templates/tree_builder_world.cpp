#include "engine/models/look.h"
#include "engine/render/particles.h"
#include "engine/render/shading.h"
#include "engine/templates/layout_value.h"
#include "engine/templates/tree_builder.h"
#include "engine/widgets/widget.h"

namespace engine {

// Does what the keys for things in the world say: model, shape, shadow, look, particles and trail.
// Returns false for any other key, and if the view has a field of that name.
bool TreeBuilder::show(const Ref<Node>& node, const Text& key, const Outline& value)
{
    if (fieldNamed(key))
        return false;
    if (key == "model" && value.isText()) {
        const Ref<Node> model = layouts_.files().get<Node>(Text(value.text()));
        lacksModel_ = !model;
        for (const Ref<Node>& part : model ? addModel(node, model) : List<Ref<Node>>()) {
            modelNodes_.add(part);
            placed_.insert(part.get());
        }
    } else if (key == "shape" && value.isText())
        addShape(node, Text(value.text()));
    else if (key == "shadow" && value.isText() && !node->component<Widget>())
        addShadow(node, value.as<float>());
    else if (key == "look" && node->below<Renderer>(true))
        applyLook(node, value, layouts_.files());
    else if (key == "particles")
        addEffect({node->add<ParticleSystem>(), node->add<ParticleRenderer>()}, value);
    else if (key == "trail")
        addEffect({node->add<TrailRenderer>()}, value);
    else
        return false;
    return true;
}

// Adds particles or a trail. The last one of the parts is the renderer.
void TreeBuilder::addEffect(const List<Ref<Component>>& parts, const Outline& keys)
{
    parts.back().as<Renderer>()->setSharedMaterial(makeMaterial("Additive"));
    for (const auto& [name, value] : keys.entries()) {
        const Text key(name.text());
        setMember(hasMember(*parts[0], key) ? parts[0] : parts.back(), key, value);
    }
}

Ref<Node> TreeBuilder::modelNode(const Ref<Node>& parent, const Text& name) const
{
    for (const Ref<Node>& node : modelNodes_)
        if (node->name() == name)
            for (Ref<Node> above = node->parent(); above; above = above->parent())
                if (above == parent)
                    return node;
    return nullptr;
}

}
