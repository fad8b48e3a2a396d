#include "engine/scene/collider.h"

#include "engine/scene/node.h"

namespace engine {

namespace {

std::vector<Collider*>& enabledColliders()
{
    static std::vector<Collider*> colliders;
    return colliders;
}

// Returns the ray in the space of a node, where boxes stand straight. Distances along the ray stay
// the same, because its direction is scaled, too.
Ray toLocal(const Node& node, const Ray& ray)
{
    const Transform inverse = node.world().inverse();
    return {inverse.point(ray.origin), inverse.direction(ray.direction)};
}

bool isFlat(const Node& node)
{
    const Transform& world = node.world();
    return std::abs(dot(cross(world.x, world.y), world.z)) < 1e-12f;
}

}

void Collider::onEnable()
{
    enabledColliders().push_back(this);
}

void Collider::onDisable()
{
    std::erase(enabledColliders(), this);
}

std::optional<float> BoxCollider::hit(const Ray& ray) const
{
    const Ref<Node> node = this->node();
    if (isFlat(*node))
        return std::nullopt;
    const Ray local = toLocal(*node, ray);
    const Vec3 half = size / 2, low = centre - half, high = centre + half;
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (float Vec3::* axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        const float start = local.origin.*axis, speed = local.direction.*axis;
        if (std::abs(speed) < 1e-12f) {
            if (start < low.*axis || start > high.*axis)
                return std::nullopt;
            continue;
        }
        const auto [first, second] =
            std::minmax({(low.*axis - start) / speed, (high.*axis - start) / speed});
        enter = std::max(enter, first);
        leave = std::min(leave, second);
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

std::optional<float> CapsuleCollider::hit(const Ray& ray) const
{
    const Ref<Node> node = this->node();
    if (isFlat(*node))
        return std::nullopt;
    const Ray local = toLocal(*node, ray);
    const Vec3 start = local.origin - centre, way = local.direction;
    const float body = std::max(height / 2 - radius, 0.0f);  // half of the straight part
    std::optional<float> nearest;

    // Finds where the ray first comes within `radius` of a point. Without the y parts, it finds
    // where the ray comes so near to the capsule's axis.
    const auto meet = [&](Vec3 from, Vec3 along, auto&& counts) {
        const float a = dot(along, along), b = dot(from, along);
        const float root = b * b - a * (dot(from, from) - radius * radius);
        if (a < 1e-12f || root < 0)
            return;
        const float at = std::max((-b - std::sqrt(root)) / a, 0.0f);
        if ((-b + std::sqrt(root)) / a >= 0 && counts(start.y + way.y * at))
            nearest = std::min(at, nearest.value_or(at));
    };
    meet({start.x, 0, start.z}, {way.x, 0, way.z}, [&](float y) { return std::abs(y) <= body; });
    meet(start - Vec3{0, body, 0}, way, [&](float y) { return y >= body; });
    meet(start + Vec3{0, body, 0}, way, [&](float y) { return y <= -body; });
    return nearest;
}

// The ray hits the ground where it passes from above to below it. It is followed in steps until
// that has happened, then the place is narrowed down.
std::optional<float> HeightCollider::hit(const Ray& ray) const
{
    if (!height)
        return std::nullopt;
    constexpr float step = 12, farthest = 20000;
    const auto above = [&](float distance) {
        const Vec3 point = ray.at(distance);
        return point.y - height(point.x, point.z);
    };
    if (above(0) < 0)
        return std::nullopt;
    for (float far = step; far <= farthest; far += step) {
        if (above(far) > 0)
            continue;
        float near = far - step;
        for (int i = 0; i < 24; ++i) {
            const float middle = (near + far) / 2;
            (above(middle) > 0 ? near : far) = middle;
        }
        return far;
    }
    return std::nullopt;
}

List<Hit> raycastAll(const Ray& ray, float distance, uint32_t layerMask)
{
    List<Hit> hits;
    const std::vector<Collider*> colliders = enabledColliders();
    for (const Collider* collider : colliders) {
        const Ref<Node> node = collider->node();
        if (!node || node->dying() || !(layerMask >> node->layer() & 1))
            continue;
        if (const std::optional<float> at = collider->hit(ray); at && *at <= distance)
            hits.add({node, ray.at(*at), *at});
    }
    hits.sort([](const Hit& a, const Hit& b) { return a.distance < b.distance; });
    return hits;
}

std::optional<Hit> raycast(const Ray& ray, float distance, uint32_t layerMask)
{
    const List<Hit> hits = raycastAll(ray, distance, layerMask);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

}
