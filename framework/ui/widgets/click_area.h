#pragma once

#include "engine/names.h"

namespace engine {
class BoxCollider;
class Panel;
class Widget;
}

// Marks the click area of a list's row: where the list's panel clips it, a click goes on to the
// world.
class RaycastHitCheck : public Component {
public:
    Ref<Panel> mParentUIPanel;

protected:
    void onCreate() override;
};

// Makes a click area as large as what is to be clicked.
class BoxColliderExpand {
public:
    static void BQAdjustToMatchQuillWidget(const Ref<BoxCollider>& box);
    static Ref<Widget> FindSuitableWidget(const Ref<Node>& node);  // its own, or the largest child
    static Ref<Widget> GetBigWidgetInChildren(const Ref<Node>& transform);
    static void AdjustBoxColliderWithPivot(const Ref<BoxCollider>& box, const Ref<Widget>& widget);
};
