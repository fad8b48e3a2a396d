/*
 * Keeps the list of enabled renderers and finds out which of them a camera sees. A Sight takes the
 * camera's pose and limits when it is made, so one made before the camera moves keeps the old
 * view. Boxes are tested against the six planes of that view, after a check whether the renderer
 * may be shown at all. When the in-view flags have been brought up to date, the nodes whose flags
 * changed derive their own visibility from them.
 */
#include "engine/render/sight.h"

#include "engine/render/draw_list.h"
#include "engine/scene/camera.h"
#include "engine/scene/node.h"

#include <algorithm>

namespace engine {

static std::vector<Renderer*>& enabledRenderers()
{
    static std::vector<Renderer*> renderers;
    return renderers;
}

void Sight::add(Renderer& renderer)
{
    DrawList::current();  // makes the list, which updates the visibility in every frame
    enabledRenderers().push_back(&renderer);
}

void Sight::remove(Renderer& renderer)
{
    // The flag has to be false before the node is told, for a node stays visible as long as one of
    // its renderers has it set.
    std::erase(enabledRenderers(), &renderer);
    *renderer.inView_ = false;
    tellOf(renderer.node());
}

void Sight::tellOf(const Ref<Node>& node)
{
    const List<Ref<Renderer>> renderers = node->components<Renderer>();
    node->setVisible(
        std::ranges::any_of(renderers.view(), &Renderer::inView, &Ref<Renderer>::operator*));
}

void Sight::updateVisibility()
{
    std::vector<Sight> sights;
    for (const Ref<Camera>& camera : Camera::all())
        if (!camera->target)
            sights.emplace_back(*camera);
    // The nodes are told after the loop, because a renderer added or removed in answer would spoil
    // the walk through the list.
    List<Ref<Node>> changed;
    for (Renderer* renderer : enabledRenderers()) {
        const bool inView =
            std::ranges::any_of(sights, [&](const Sight& sight) { return sight.has(*renderer); });
        if (std::exchange(*renderer->inView_, inView) != inView)
            changed.add(renderer->node());
    }
    for (const Ref<Node>& node : changed)
        if (node)
            tellOf(node);
}

Sight::Sight(const Camera& camera)
    : camera_(camera),
      eye_(Transform::from(camera.node()->position(), camera.node()->rotation(), {1, 1, 1})),
      toEye_(eye_.inverse()),
      farthest_(camera.farClip)
{
    const float up =
        camera.orthographic ? camera.orthographicSize : std::tan(camera.fieldOfView * degrees / 2);
    half_ = {up * camera.aspect(), up};
    const Surroundings& air = surroundings();
    // Beyond the end of linear fog nothing but fog would be seen, so the view may end there.
    if (!camera.orthographic && air.sky && air.fog && air.fogMode == FogMode::Linear)
        farthest_ = std::min(farthest_, air.fogEnd);
}

std::vector<Sight::Seen> Sight::renderers() const
{
    std::vector<Seen> seen;
    for (const Renderer* renderer : enabledRenderers())
        if (canShow(*renderer))
            if (const std::optional<float> depth = depthOf(renderer->bounds()))
                seen.push_back({renderer, *depth});
    return seen;
}

bool Sight::has(const Renderer& renderer) const
{
    return canShow(renderer) && (depthOf(renderer.part()) || depthOf(renderer.bounds()));
}

bool Sight::canShow(const Renderer& renderer) const
{
    const Ref<Node> node = renderer.node();
    if (!renderer.visible || !camera_.sees(node->layer()) || node->dying())
        return false;
    const Transform& world = node->world();
    return world.x != Vec3() && world.y != Vec3() && world.z != Vec3();
}

std::optional<float> Sight::depthOf(const Bounds& box) const
{
    if (box.empty)
        return std::nullopt;
    const Vec3 middle = box.centre() - eye_.origin, reach = box.size() / 2;
    const auto liesBeyond = [&](Vec3 outwards, float limit) {
        const Vec3 size{std::abs(outwards.x), std::abs(outwards.y), std::abs(outwards.z)};
        // Written with a negation so that a NaN counts as beyond. With the middle 12 ahead, a
        // reach of 1 and a limit of 10, the nearest point is at 11 and the box is out.
        return !(dot(middle, outwards) - dot(reach, size) <= limit);
    };
    const auto liesBeside = [&](Vec3 side, float half) {
        // In perspective the side planes pass through the eye: with a half of 0.5, a point at
        // depth 10 and 6 aside gives 6 - 5 = 1, which is beyond 0.
        return camera_.orthographic ? liesBeyond(side, half) : liesBeyond(side - eye_.z * half, 0);
    };
    if (liesBeyond(eye_.z, farthest_) || liesBeyond(-eye_.z, -camera_.nearClip) ||
        liesBeside(eye_.x, half_.x) || liesBeside(-eye_.x, half_.x) ||
        liesBeside(eye_.y, half_.y) || liesBeside(-eye_.y, half_.y))
        return std::nullopt;
    return dot(middle, eye_.z);
}

}
