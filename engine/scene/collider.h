#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

#include <functional>
#include <optional>

namespace engine {

// A body that the pointer and rays can hit.
class Collider : public Component {
public:
    // Returns the distance along the ray, or none if the ray misses.
    virtual std::optional<float> hit(const Ray& ray) const = 0;

protected:
    void onEnable() override;
    void onDisable() override;
};

class BoxCollider : public Collider {
public:
    Vec3 centre, size{1, 1, 1};

    std::optional<float> hit(const Ray& ray) const override;
};

// A capsule that stands upright.
class CapsuleCollider : public Collider {
public:
    Vec3 centre;
    float radius = 0.5f, height = 2;

    std::optional<float> hit(const Ray& ray) const override;
};

// The ground: a height for each place.
class HeightCollider : public Collider {
public:
    std::function<float(float x, float z)> height;

    std::optional<float> hit(const Ray& ray) const override;
};

struct Hit {
    Ref<Node> node;
    Vec3 point;
    float distance;
};

// Returns the nearest hit. Widgets count like bodies of the world, even where a panel clips them
// away.
std::optional<Hit> raycast(const Ray& ray, float distance = 1e9f, uint32_t layerMask = ~0u);
// Returns all hits, the nearest first.
List<Hit> raycastAll(const Ray& ray, float distance = 1e9f, uint32_t layerMask = ~0u);

}
