/*
 * Tells where renderers are in the world, gives them their materials and finds what a ray hits.
 * Renderers report to Sight while they are enabled, and projectors to a list of their own in the
 * order of enabling. Bounds come from the mesh if there is one, for a skinned mesh from its
 * joints, and otherwise from the node's position.
 */
#include "engine/render/renderer.h"

#include "engine/render/sight.h"
#include "engine/scene/camera.h"
#include "engine/scene/node.h"

namespace engine {

static constexpr std::string_view instanceEnding = " (Instance)";

static List<Ref<Projector>>& enabledProjectors()
{
    static List<Ref<Projector>> projectors;
    return projectors;
}

Ref<Material> Renderer::sharedMaterial() const
{
    return materials_.empty() ? nullptr : materials_[0];
}

void Renderer::setSharedMaterial(const Ref<Material>& material)
{
    if (materials_.empty())
        materials_.add(material);
    else
        materials_[0] = material;
}

List<Ref<Material>> Renderer::materials()
{
    List<Ref<Material>> own;
    for (const Ref<Material>& material : materials_) {
        // The name decides what counts as an own copy, so a second call copies nothing and returns
        // the same materials. Empty places stay empty, which keeps the numbers of the others.
        if (!material || material->name().ends_with(instanceEnding)) {
            own.add(material);
            continue;
        }
        Ref<Material> copy = material->copy();
        copy->setName(material->name() + Text(instanceEnding));
        own.add(std::move(copy));
    }
    materials_ = own.clone();
    return own;
}

Ref<Material> Renderer::material()
{
    const List<Ref<Material>> own = materials();
    return own.empty() ? nullptr : own[0];
}

Bounds Renderer::bounds() const
{
    // A box without size at the node's place, but not marked as empty.
    return {node()->position(), node()->position(), false};
}

void Renderer::onEnable()
{
    Sight::add(*this);
}

void Renderer::onDisable()
{
    Sight::remove(*this);
}

Bounds MeshRenderer::bounds() const
{
    return mesh ? transformed(mesh->bounds(), node()->world()) : Renderer::bounds();
}

Bounds SkinnedRenderer::bounds() const
{
    if (!mesh || mesh->geometry()->joints.empty())
        return MeshRenderer::bounds();
    // Each joint has a box of the places it reaches. Moved with the bones, these together enclose
    // the bent mesh without a look at its vertices.
    Bounds box;
    int index = 0;
    for (const Geometry::Joint& joint : mesh->geometry()->joints)
        box.include(transformed(joint.reach, boneWorld(index++)));
    return box;
}

Bounds SkinnedRenderer::part() const
{
    if (!mesh || mesh->geometry()->joints.empty())
        return {};
    // One joint's box is enough here, as it lies within the box that bounds() puts together.
    return transformed(mesh->geometry()->joints.front().reach, boneWorld(0));
}

const Transform& SkinnedRenderer::boneWorld(int joint) const
{
    const Node* bone = joint < bones.size() ? bones[joint].get() : nullptr;
    return bone ? bone->world() : node()->world();
}

std::optional<float> MeshCollider::hit(const Ray& ray) const
{
    std::optional<float> nearest;
    for (const Ref<MeshRenderer>& renderer : node()->allBelow<MeshRenderer>()) {
        if (!renderer->mesh)
            continue;
        const Transform toMesh = renderer->node()->world().inverse();
        const Ray local{toMesh.point(ray.origin), toMesh.direction(ray.direction)};
        // The first hit is compared with itself and so becomes the nearest; later ones replace it
        // only if they are smaller.
        if (const auto at = renderer->mesh->geometry()->hit(local))
            nearest = std::min(*at, nearest.value_or(*at));
    }
    return nearest;
}

Ref<Projector> Projector::current()
{
    const List<Ref<Projector>>& all = enabledProjectors();
    // If A and then B are enabled, B is current; once B is disabled, A is again.
    return all.empty() ? nullptr : all[all.size() - 1];
}

Ref<Camera> Projector::light() const
{
    const auto camera = node()->component<Camera>();
    return camera && camera->target ? camera : nullptr;
}

void Projector::onEnable()
{
    enabledProjectors().add(this);
}

void Projector::onDisable()
{
    enabledProjectors().remove(this);
}

}
