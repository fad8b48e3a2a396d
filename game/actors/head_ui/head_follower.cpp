/*
 * Turns the place of a head in the scene into a place for its panel in the interface. HeadView
 * copies what it needs from both cameras, so one view can serve many panels, and
 * HeadFollower::follow uses it to move, sort or hide its own panel.
 */
#include "actors/head_ui/head_follower.h"

#include "core/global.h"
#include "engine/scene/camera.h"
#include "engine/widgets/panel.h"
#include "world/camera/camera_manager.h"
#include "world/math_cast_helper.h"

HeadView::HeadView(const Camera& scene, const Camera& interface)
    : scene(scene),
      interface(interface),
      eye(scene.node()->position()),
      forward(scene.node()->forward()),
      cameraFrontViewAngle(std::cos(MathCastHelper::CameraFrontViewAngle()))
{
}

std::optional<HeadView> HeadView::now()
{
    const Ref<Camera> scene = CameraManager::MainCamera(), interface = CameraManager::QuillCamera();
    if (!scene || !scene->enabled() || !interface)
        return {};
    return HeadView(*scene, *interface);
}

std::optional<Vec3> HeadView::placeOf(Vec3 head) const
{
    // A cosine falls as the angle grows, so a small product means out of view. With a limit of
    // 0.5, which is 60 degrees, a head 70 degrees off the axis gives about 0.34 and is dropped.
    if (dot(forward, normalized(head - eye)) <= cameraFrontViewAngle)
        return {};
    const Vec3 pixel = scene.toScreen(head), place = interface.toWorld(pixel);
    return Vec3{place.x, place.y, pixel.z};
}

void HeadFollower::follow(const HeadView* view, std::optional<float> fixedY)
{
    const std::optional<Vec3> place =
        view && followTarget ? view->placeOf(followTarget->position() + nameOffset) : std::nullopt;
    // If the alpha is 0, the drawing doesn't look at the panel's widgets.
    selfPanel->setAlpha(place ? 1 : 0);
    if (!place)
        return moveTo(farPos);
    // The sign is turned so that near panels get the higher depth: distance 10 gives -10, which
    // lies in front of -25.
    selfPanel->setDepth(toInt(-place->z));
    moveTo({place->x, fixedY.value_or(place->y), 0});
}

void HeadFollower::moveTo(Vec3 place)
{
    if (const Ref<Node> own = node(); own->position() != place)
        own->setPosition(place);
}
