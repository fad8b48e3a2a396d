#pragma once

#include "engine/scene/node.h"
#include "engine/widgets/widget.h"

namespace engine {

class BoxCollider;
class ScrollBar;
class WrapList;

// A window on content that may be larger. The view moves its own node, and the clip region of its
// panel the other way, so that the window stays where it is.
class ScrollView : public Component {
public:
    enum class Movement { Horizontal, Vertical, Free };
    enum class ShowBars { Always, WhenNeeded, WhileMoving };

    Movement movement = Movement::Vertical;
    Pivot contentPivot = Pivot::TopLeft;  // where content that fits stands
    // Where longer content is first shown, for a chat its bottom.
    Pivot overflowPivot = Pivot::TopLeft;
    ShowBars showBars = ShowBars::WhenNeeded;

    Event<> dragStarted, dragFinished;
    Event<> moved;    // after every step, whatever the reason
    Event<> stopped;  // when the view stands still again

    const Ref<ScrollBar>& horizontalBar() const { return horizontalBar_; }
    void setHorizontalBar(const Ref<ScrollBar>& bar);
    const Ref<ScrollBar>& verticalBar() const { return verticalBar_; }
    void setVerticalBar(const Ref<ScrollBar>& bar);

    bool canMoveX() const { return movement != Movement::Vertical; }
    bool canMoveY() const { return movement != Movement::Horizontal; }

    void resetPosition();
    void setOffset(Vec2 fraction);  // 0 to 1, from the left and from the top
    void moveBy(Vec2 units);
    void confine(bool instant);  // brings back content that was moved too far
    void updateBars();

    // Returns whether there is more to see than the view shows, along the longer side of `way`.
    bool hasMore(Vec2 way) const;

    // What a finger does to the view.
    void press(bool down);
    void drag(Vec2 pixels);
    void stop();
    // Lets the finger release the view that it holds, and take the next one, or none.
    static void pass(Ref<ScrollView>& held, const Ref<ScrollView>& next);
    Vec2 speed() const { return speed_; }  // units a second

    // Names the list inside the view that makes its rows only when they come into view.
    void setList(const Ref<WrapList>& list) { list_ = list; }

protected:
    void onStart() override;
    void onLateFrame() override;

private:
    struct Span {
        float least, size;
    };
    struct Axis {
        Span content, view;
        float excess() const { return content.size - view.size; }
        bool hasMore() const { return excess() > 0.5f; }
        float wayBack(float pivot) const;
    };
    std::array<Axis, 2> axes() const;  // x and y
    Vec2 wayBack() const;
    void shift(Vec2 units);
    void link(const Ref<ScrollBar>& bar, FillDirection direction);
    void followBars();
    void updateBar(const Ref<ScrollBar>& bar, const Axis& axis, bool fromTop);
    void coverView();

    Ref<ScrollBar> horizontalBar_, verticalBar_;
    Ref<WrapList> list_;
    Ref<BoxCollider> touchArea_;  // takes the drags beside the rows
    Vec2 speed_, dragged_;
    bool pressed_ = false, dragging_ = false;
    bool moving_ = false, movedNow_ = false;
    bool wasStopped_ = false;  // the finger that is on the view has stopped it
    bool updatingBars_ = false;
};

// Lets a drag on its node move `view`. Without one, the drag moves a scroll view around the node.
class DragScroll : public Component {
public:
    Ref<ScrollView> view;

    void onPress(bool down);
    void onDrag(Vec2 pixels);

private:
    Ref<ScrollView> chosen(const Ref<ScrollView>& around) const;

    Ref<ScrollView> moved_;  // the view that the finger on the node moves
    bool dragging_ = false;
};

// Brings one of its children into the middle of the scroll view around it. At the end of each drag
// it takes the child that is nearest to the middle.
class CentreOnChild : public Component {
public:
    Event<Ref<Node>> centring, finished;

    const Ref<Node>& centred() const { return centred_; }
    void recenter();
    void centreOn(const Ref<Node>& child);

protected:
    void onStart() override;

private:
    void arrived();

    Ref<Node> centred_;
};

}
