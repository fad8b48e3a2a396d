#pragma once

#include "engine/base/math.h"
#include "engine/names.h"

// An area that follows the finger along its own x axis, without momentum or edges. It stands on the
// node of its clipping panel.
class BqScrollView : public Component {
public:
    void Press(bool press);
    void Drag();
    void MoveAbsolute(Vec3 absolute);
    virtual void MoveRelative(Vec3 relative);  // moves the content, but not the clip around it
    void UpdateOffset(float xoffset);          // moves the content with its clip

private:
    std::optional<Vec3> pointUnderFinger() const;

    Vec3 lastPoint;  // in the world
};

// Lets a drag on its node move a BqScrollView.
class BqDragScrollView : public Component {
public:
    void onPress(bool down);
    void onDrag(Vec2 pixels);

    Ref<BqScrollView> scrollView;
};
