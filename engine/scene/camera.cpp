/*
 * Converts between world and screen positions and keeps the list of enabled cameras. Each
 * conversion builds a Projection from the camera's current node and settings, so nothing has to be
 * updated when these change. Cameras enter and leave the list as they are enabled and disabled,
 * and main(), forLayer() and all() choose from it.
 */
#include "engine/scene/camera.h"

#include "engine/platform/device.h"
#include "engine/render/graphics.h"
#include "engine/render/projection.h"

namespace engine {

static List<Ref<Camera>>& enabledCameras()
{
    static List<Ref<Camera>> cameras;
    return cameras;
}

static Vec2 screenSize()
{
    return {float(Device::screenWidth()), float(Device::screenHeight())};
}

Projection::Projection(const Camera& camera)
    : eye_(Transform::from(camera.node()->position(), camera.node()->rotation(), {1, 1, 1})),
      toEye_(eye_.inverse()),
      middle_(screenSize() / 2),
      orthographic_(camera.orthographic),
      near_(camera.nearClip),
      far_(camera.farClip)
{
    // Half the visible height, for a perspective view at depth 1. On a screen 1080 pixels high, an
    // orthographic size of 5 gives 540 / 5 = 108 pixels per unit, and a field of view of 60
    // degrees gives 540 / 0.577, about 935. The lower limit prevents a division by zero.
    const float halfView =
        orthographic_ ? camera.orthographicSize : std::tan(camera.fieldOfView / 2 * degrees);
    pixels_ = middle_.y / std::max(halfView, 1e-6f);
}

Vec3 Projection::toScreen(Vec3 world) const
{
    const Vec3 seen = toEye_.point(world);
    // A point beside or behind the eye has no place on the screen. A depth of 0 or less says so.
    const float scale = orthographic_ ? pixels_ : pixels_ / std::max(std::abs(seen.z), 1e-4f);
    return {middle_.x + seen.x * scale, middle_.y + seen.y * scale, seen.z};
}

Vec3 Projection::toWorld(Vec3 pixelAndDepth) const
{
    const float depth = pixelAndDepth.z;
    // Undoes toScreen(). In perspective, a pixel covers more of the world the deeper it lies; at
    // depth 0 every pixel gives the eye itself.
    const float scale = orthographic_ ? 1 / pixels_ : depth / pixels_;
    return eye_.point(
        {(pixelAndDepth.x - middle_.x) * scale, (pixelAndDepth.y - middle_.y) * scale, depth});
}

float Camera::aspect() const
{
    const Vec2 size =
        target ? Vec2{float(target->pixelWidth), float(target->pixelHeight)} : screenSize();
    return size.x / size.y;
}

Vec3 Camera::worldToScreen(Vec3 point) const
{
    return Projection(*this).toScreen(point);
}

Vec3 Camera::screenToWorld(Vec3 pixelAndDepth) const
{
    return Projection(*this).toWorld(pixelAndDepth);
}

Ray Camera::screenRay(Vec2 pixel) const
{
    const Projection projection(*this);
    // The ray starts on the near plane, and a second point one unit deeper gives its direction.
    // This serves both kinds of view: orthographic rays come out parallel, the others spread from
    // the eye.
    const Vec3 start = projection.toWorld({pixel.x, pixel.y, nearClip});
    return {start, normalized(projection.toWorld({pixel.x, pixel.y, nearClip + 1}) - start)};
}

Ref<Camera> Camera::main()
{
    for (const Ref<Camera>& camera : enabledCameras())
        if (camera->node()->tag() == "MainCamera")
            return camera;
    return nullptr;
}

Ref<Camera> Camera::forLayer(int layer)
{
    for (const Ref<Camera>& camera : enabledCameras())
        if (camera->sees(layer))
            return camera;
    return nullptr;
}

List<Ref<Camera>> Camera::all()
{
    // Sorts a clone, because main() and forLayer() take the first match in the shared list's own
    // order.
    List<Ref<Camera>> cameras = enabledCameras().clone();
    cameras.sort([](const Ref<Camera>& a, const Ref<Camera>& b) { return a->order < b->order; });
    return cameras;
}

void Camera::onEnable()
{
    enabledCameras().add(this);
}

void Camera::onDisable()
{
    enabledCameras().remove(this);
}

}
