/*
 * Moves an area by the way the finger has gone on its plane. Press notes the starting point, and
 * Drag measures from lastPoint, keeps the part along x and hands it through MoveAbsolute to
 * MoveRelative. BqDragScrollView only forwards the events of its node.
 */
#include "ui/windows/bq_scroll_view.h"

#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"

void BqScrollView::Press(bool press)
{
    if (press)
        lastPoint = pointUnderFinger().value_or(lastPoint);
}

void BqScrollView::Drag()
{
    const std::optional<Vec3> point = pointUnderFinger();
    if (!point)
        return;
    // Both points are converted with the node's present place, so its own movement since the last
    // drag cancels out.
    const float along = node()->toLocal(*point).x - node()->toLocal(lastPoint).x;
    lastPoint = *point;
    MoveAbsolute(node()->toWorld({along, 0, 0}) - node()->position());
}

// Returns the point under the finger on the plane of the area, or none if the camera looks along
// that plane.
std::optional<Vec3> BqScrollView::pointUnderFinger() const
{
    const Ray ray = Ui::currentCamera()->screenRay(Ui::currentTouch().position);
    const Vec3 normal = node()->forward();
    const float approach = dot(ray.direction, normal);
    if (std::abs(approach) < 1e-6f)
        return {};
    // The distance to the plane along its normal, divided by the ray's share in that direction, is
    // how far to go along the ray.
    return ray.at(dot(node()->position() - ray.origin, normal) / approach);
}

void BqScrollView::MoveAbsolute(Vec3 absolute)
{
    // Subtracting the converted origin leaves a pure offset, without the node's position.
    MoveRelative(node()->toLocal(absolute) - node()->toLocal({}));
}

void BqScrollView::MoveRelative(Vec3 relative)
{
    node()->setLocalPosition(node()->localPosition() + relative);
    const auto panel = node()->component<Panel>();
    // Moving the node 30 to the right lowers the clip offset by 30, so the visible window stays
    // where it was.
    panel->setClipOffset(panel->clipOffset() - Vec2{relative.x, relative.y});
}

void BqScrollView::UpdateOffset(float xoffset)
{
    const Vec3 position = node()->localPosition();
    node()->setLocalPosition({position.x + xoffset, position.y, 0});
}

void BqDragScrollView::onPress(bool down)
{
    if (scrollView)
        scrollView->Press(down);
}

void BqDragScrollView::onDrag(Vec2)
{
    if (scrollView)
        scrollView->Drag();
}
