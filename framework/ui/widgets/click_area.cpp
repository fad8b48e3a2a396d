/*
 * Fits a click area's box to the widget it belongs to. BQAdjustToMatchQuillWidget takes the size
 * first, then the centre that follows from the pivot, and last the offset of a child's widget;
 * without a widget the box stays as it is. The other component looks up the panel above its node
 * once, when it is created, unless one was already set.
 */
#include "ui/widgets/click_area.h"

#include "engine/scene/collider.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

void RaycastHitCheck::onCreate()
{
    if (!mParentUIPanel)
        mParentUIPanel = node()->above<Panel>();
}

void BoxColliderExpand::BQAdjustToMatchQuillWidget(const Ref<BoxCollider>& box)
{
    const Ref<Widget> widget = FindSuitableWidget(box->node());
    if (!widget)
        return;
    box->size = Vec3(float(widget->width()), float(widget->height()));
    AdjustBoxColliderWithPivot(box, widget);
    // The centre is relative to the box's node, so a child's own position has to be added.
    if (widget->node() != box->node())
        box->centre += widget->node()->localPosition();
}

Ref<Widget> BoxColliderExpand::FindSuitableWidget(const Ref<Node>& node)
{
    const auto own = node->component<Widget>();
    return own ? own : GetBigWidgetInChildren(node);
}

// Returns the largest widget among the children. A later one takes the place of an earlier one only
// if it is at least as wide and as high.
Ref<Widget> BoxColliderExpand::GetBigWidgetInChildren(const Ref<Node>& transform)
{
    Ref<Widget> largest;
    for (const Ref<Node>& child : transform->children()) {
        const auto widget = child->component<Widget>();
        if (widget && (!largest || (widget->width() >= largest->width() &&
                                    widget->height() >= largest->height())))
            largest = widget;
    }
    return largest;
}

void BoxColliderExpand::AdjustBoxColliderWithPivot(const Ref<BoxCollider>& box,
                                                   const Ref<Widget>& widget)
{
    const int halfWidth = widget->width() / 2, halfHeight = widget->height() / 2;
    const Vec2 pivot = pivotOffset(widget->pivot());
    // With a width of 100, a pivot offset of 0 puts the centre at 50, and 0.5 puts it at 0.
    box->centre = {(1 - 2 * pivot.x) * float(halfWidth), (1 - 2 * pivot.y) * float(halfHeight)};
}
