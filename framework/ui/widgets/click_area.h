#pragma once

#include "engine/names.h"

namespace engine {
class BoxCollider;
class Panel;
class Widget;
}

// Belongs to the click area of a list's row, and knows the panel that clips the list.
class RaycastHitCheck : public Component {
public:
    Ref<Panel> mParentUIPanel;

protected:
    void onCreate() override;
};

// Makes a click area as large as the widget that is clicked.
class BoxColliderExpand {
public:
    static void BQAdjustToMatchQuillWidget(const Ref<BoxCollider>& box);
    // Returns the node's own widget, or the largest one among its children.
    static Ref<Widget> FindSuitableWidget(const Ref<Node>& node);
    static Ref<Widget> GetBigWidgetInChildren(const Ref<Node>& transform);
    static void AdjustBoxColliderWithPivot(const Ref<BoxCollider>& box, const Ref<Widget>& widget);
};
