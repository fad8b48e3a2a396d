/*
 * Builds the triangles of particles and trails in world space, turned towards a given eye, and the
 * soft dot picture. shapeOfEffect() chooses the builder by the renderer's type at run time. Both
 * builders add corners in pairs, left to right in a Z, and join the last four into two triangles.
 * No shape is kept between calls, so it has to be built anew when the eye or the effect moves.
 */
#include "engine/render/effect_shapes.h"

#include "engine/render/particles.h"
#include "engine/render/pixels.h"
#include "engine/scene/node.h"

#include <algorithm>

namespace engine {

namespace {

void addCorner(Geometry& shape, Vec3 position, Vec2 uv, Color color)
{
    shape.vertices.push_back({.position = position, .uv = uv, .color = toBytes(color)});
}

// Makes two triangles of the last four corners, which lie like the points of a Z.
void joinCorners(Geometry& shape)
{
    // Needs at least four corners, or the unsigned subtraction wraps around. With 8 corners,
    // `first` is 4 and the indices are 4, 5, 6 and 6, 5, 7, so both triangles turn the same way.
    const auto first = uint32_t(shape.vertices.size()) - 4;
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3})
        shape.indices.push_back(first + corner);
}

// Returns the directions in the world that are right and up on a particle's picture.
std::pair<Vec3, Vec3> axesOf(Facing facing, const Transform& node, const Transform& eye, Vec3 way)
{
    // This is zero for a particle at rest or one flying straight along the eye's z axis. The check
    // below then leaves it to the camera's axes.
    const Vec3 across = normalized(cross(way, eye.z));
    switch (facing) {
    case Facing::Ground: return {normalized(node.x), normalized(node.z)};
    case Facing::Upright: return {eye.x, {0, 1, 0}};
    case Facing::Velocity:
        if (across != Vec3())
            return {across, cross(eye.z, across)};
        break;
    case Facing::Camera: break;
    }
    return {eye.x, eye.y};
}

Geometry shapeOfParticles(const ParticleRenderer& renderer, const Transform& eye)
{
    Geometry shape;
    const Ref<ParticleSystem> system = renderer.node()->component<ParticleSystem>();
    if (!system)
        return shape;
    const Transform& node = renderer.node()->world();
    // Particles in world space are already placed, so only their size still follows the node,
    // through `scale`.
    const Transform space = system->worldSpace ? Transform() : node;
    const bool isStreak = renderer.facing == Facing::Velocity;
    const float scale = length(node.y);
    for (const Particle& one : system->particles.view()) {
        const Vec3 middle = space.point(one.position), way = space.direction(one.velocity);
        const auto [right, up] = axesOf(renderer.facing, node, eye, way);
        const float width = one.size * scale * (system->sizes ? system->sizes->at(one.age()) : 1);
        // Only the part of the velocity along `up` lengthens a streak, so one flying towards the
        // eye looks short. With width 0.2, aspect 1, stretch 0.1 and speed 5 across the view, the
        // height is 0.2 + 0.5 = 0.7.
        const float height =
            width * renderer.aspect + (isStreak ? dot(way, up) * renderer.stretch : 0);
        // A streak already points along its flight, so its own rotation is ignored.
        const float turn = isStreak ? 0 : one.rotation, sine = std::sin(turn),
                    cosine = std::cos(turn);
        const Vec3 x = (right * cosine - up * sine) * width,
                   y = (up * cosine + right * sine) * height;
        const Color color = one.color * system->colors.at(one.age());
        for (const Vec2 uv : {Vec2{0, 1}, Vec2{1, 1}, Vec2{0, 0}, Vec2{1, 0}})
            addCorner(shape, middle + x * (uv.x - 0.5f) + y * (uv.y - 0.5f), uv, color);
        joinCorners(shape);
    }
    return shape;
}

// A trail's texture lies along it and begins at the node. A trail without a texture takes only the
// line through the middle of the soft dot, so that its sides are soft but not its ends.
Geometry shapeOfTrail(const TrailRenderer& trail, const Transform& eye)
{
    Geometry shape;
    const std::vector<TrailRenderer::Point>& points = trail.points();
    // A single point has no direction, and `last` would be 0 in the division below.
    if (points.size() < 2)
        return shape;
    const bool hasTexture = trail.sharedMaterial() && trail.sharedMaterial()->mainTexture();
    const float half = trail.width * length(trail.node()->world().y) / 2;
    const size_t last = points.size() - 1;
    for (size_t i = 0; i <= last; ++i) {
        // Goes by index, not by time: five points get 1, 0.75, 0.5, 0.25 and 0, the last being the
        // one at the node.
        const float age = 1 - float(i) / float(last), u = hasTexture ? age : 0.5f;
        // Takes the direction from the point before to the point after, and at both ends uses the
        // end point itself.
        const Vec3 way = points[std::min(i + 1, last)].position - points[i - (i > 0)].position;
        // The trail tapers from full width at age 0 through 75% at age 0.5 to nothing at age 1.
        const Vec3 side = normalized(cross(way, eye.z)) * (half * (1 - age * age));
        addCorner(shape, points[i].position + side, {u, 1}, trail.colors.at(age));
        addCorner(shape, points[i].position - side, {u, 0}, trail.colors.at(age));
        if (i > 0)
            joinCorners(shape);
    }
    return shape;
}

std::shared_ptr<const Pixels> drawSoftDot()
{
    constexpr int size = 64;
    const auto dot = std::make_shared<Pixels>(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Maps pixels 0 to 63 onto -1 to 1, so `out` is 0 in the middle and 1 where the circle
            // touches the border.
            const float out = length(Vec2{float(x), float(y)} / (size - 1) * 2 - Vec2{1, 1});
            // The factor keeps the dot fully opaque up to about 0.13 of its radius.
            const float in = std::clamp((1 - out) * 1.15f, 0.f, 1.f);
            // Eases the alpha at both ends, so 0.5 gives 127. Clear pixels stay white too, so that
            // filtering doesn't darken the edge.
            dot->row(y)[x] = uint32_t(in * in * (3 - 2 * in) * 255) << 24 | 0xFFFFFF;
        }
    return dot;
}

}

Geometry shapeOfEffect(const Renderer& renderer, const Transform& eye)
{
    if (const auto* particles = dynamic_cast<const ParticleRenderer*>(&renderer))
        return shapeOfParticles(*particles, eye);
    if (const auto* trail = dynamic_cast<const TrailRenderer*>(&renderer))
        return shapeOfTrail(*trail, eye);
    return {};
}

const std::shared_ptr<const Pixels>& softDot()
{
    // Drawn at the first call and then shared, so callers get the same picture each time.
    static const std::shared_ptr<const Pixels> dot = drawSoftDot();
    return dot;
}

}
