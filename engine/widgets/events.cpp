/*
 * Turns touches and the mouse into events for nodes. In the events stage of a frame,
 * followPointers gives each finger its Pointer, which finds a node on press, holds it until
 * release and sends what happens through tell. A Pointer that is up stays in the map until its tap
 * memory is over, so that repeated taps can be recognised. The struct ui holds the touch and
 * camera of the current event and is set before handlers run, since widgets such as Slider read
 * them through Ui.
 */
#include "engine/widgets/events.h"

#include "engine/platform/input.h"
#include "engine/reflection/registry.h"
#include "engine/scene/camera.h"
#include "engine/scene/scene.h"
#include "engine/templates/binding.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/tap_memory.h"
#include "engine/widgets/touch_target.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

constexpr int mouse = -1;  // the mouse's number among the fingers

struct {
    Touch touch;
    Ref<Camera> camera;
    int mask = -1;
    // The empty default lets a click call this without a test, so setAfterClick needs a real
    // function, not null.
    void (*afterClick)(const Ref<Node>& clicked) = [](const Ref<Node>&) {};
    bool isTap = false;  // true while a click is being handed out
} ui;

template<class... Args>
void tell(const Ref<Node>& node, const char* event, const Text& method,
          Callback<Ref<Node>, Args...> NodeEvents::* callback, Args... args)
{
    if (!node)
        return;
    const std::array<Value, sizeof...(Args)> values{Value(args)...};
    for (const Ref<Component>& component : node->components())
        if (component && Registry::has(*component, method))
            guard(method, [&] { Registry::call(*component, method, values); });
    // Bindings and NodeEvents get the node in front of the arguments, {node, true} for a press,
    // while methods of components get {true} alone.
    const std::array<Value, sizeof...(Args) + 1> withNode{Value(node), Value(args)...};
    EventBinding::tell(node, event, withNode);
    // The handlers above may have changed the node or the reference to it, so it is tested again.
    if (node && node->hasEvents())
        guard(event, [&] { (node->events().*callback)(node, args...); });
}

// Stops the lists that roll under a finger which has just landed, and returns whether there were
// any. The finger then means no row. On a slow list the player can aim at a row, so that one
// doesn't count. The rolling list may also be one around the list under the finger.
bool stopsRolling(const Ref<Node>& pressed)
{
    constexpr float slowEnoughToAim = 120;  // units a second
    bool hasStopped = false;
    // The search goes on after the first hit, so nested lists that roll fast all stop.
    for (Ref<Node> node = pressed; node; node = node->parent())
        if (const auto view = node->component<ScrollView>();
            view && length(view->speed()) > slowEnoughToAim) {
            view->stop();
            hasStopped = true;
        }
    return hasStopped;
}

// One finger, or the mouse, from its press to its release.
class Pointer {
public:
    void passFrame() { taps_.passFrame(); }
    void follow(const Touch& touch)
    {
        ui.touch = touch;
        // Several fingers take turns within a frame, so each one puts back the camera of its own
        // press.
        if (camera_)
            ui.camera = camera_;
        if (touch.phase == Phase::Began)
            press(touch.position);
        else if (touch.position != at_)
            move(touch.position);
        // An end at a new place has gone through move first, so release judges the final position.
        if (touch.phase == Phase::Ended || touch.phase == Phase::Canceled)
            release(touch.phase == Phase::Ended);
    }
    void letGo(int finger)
    {
        // The position is the last one known, so nothing is dragged, and a canceled touch never
        // clicks.
        if (isDown_)
            follow({finger, Phase::Canceled, at_, {}});
    }
    bool isIdle() const { return !isDown_ && taps_.isOver(); }
    bool isRepeated() const { return taps_.isRepeated(); }

private:
    void press(Vec2 position)
    {
        at_ = start_ = position;
        isDown_ = true;
        dragging_ = outside_ = false;
        const TouchTarget target = touchTargetAt(position);
        pressed_ = target.node;
        camera_ = target.camera;
        taps_.press(position, pressed_);
        if (camera_)
            ui.camera = camera_;
        hasStopped_ = stopsRolling(pressed_);
        TextInput::select(pressed_ ? pressed_->component<TextInput>() : nullptr);
        tell(pressed_, "press", "onPress", &NodeEvents::press, true);
        // A node that hears drags itself takes no list along.
        if (pressed_ && !hearsDrags(pressed_))
            ScrollView::pass(view_, pressed_->above<ScrollView>());
    }

    void move(Vec2 position)
    {
        const bool begins = !dragging_ && length(position - start_) > longestTremble;
        if (begins) {
            dragging_ = true;
            tell(pressed_, "dragStart", "onDragStart", &NodeEvents::dragStart);
        }
        // The first drag counts from the press, so the way held back as trembling isn't lost: if
        // the finger is at 0, 3 and 12 and the drag begins at 12, the way is 12 and not 9.
        const Vec2 way = position - (begins ? start_ : at_);
        at_ = position;
        if (!dragging_)
            return;
        tell(pressed_, "drag", "onDrag", &NodeEvents::drag, way);
        if (begins && view_ && pressed_)
            ScrollView::pass(view_, listMovedAt(pressed_, way));
        if (view_)
            view_->drag(way);
        // This is told once for a press, as outside_ stays set even if the finger comes back.
        if (!outside_ && Ui::nodeAt(position) != pressed_) {
            outside_ = true;
            tell(pressed_, "dragOut", "onDragOut", &NodeEvents::dragOut);
        }
    }

    void release(bool mayClick)
    {
        // Both answers are worked out before the handlers below run, because those may move or
        // hide nodes, and before the list is let go, since hasOnlySlipped looks at it.
        const bool isTap = mayClick && !hasStopped_ && (!dragging_ || hasOnlySlipped());
        const bool clicks = isTap && pressed_ && Ui::nodeAt(at_) == pressed_;
        if (dragging_)
            tell(pressed_, "dragEnd", "onDragEnd", &NodeEvents::dragEnd);
        tell(pressed_, "press", "onPress", &NodeEvents::press, false);
        ScrollView::pass(view_, nullptr);
        if (clicks && pressed_) {
            ui.isTap = true;
            click();
            ui.isTap = false;
        }
        // A tap is remembered even if it hit no node or its click wasn't allowed.
        if (isTap)
            taps_.lift(at_);
        pressed_ = nullptr;
        isDown_ = false;
    }

    // Returns whether a quick finger has only slipped a little, while nothing followed it. That
    // still counts as a tap.
    bool hasOnlySlipped() const
    {
        const bool isDragged = view_ && view_->hasMore({1, 1});
        // Positions are in pixels, so slip is scaled from units to pixels before the comparison.
        return pressed_ && !isDragged && !hearsDrags(pressed_) &&
               length(at_ - start_) <= TapMemory::slip * Root::pixelsPerUnit();
    }

    void click()
    {
        const Ref<Node> node = pressed_;
        if (!taps_.allowsClick(node))
            return;
        // This is asked before the click is told, because a handler may remove the binding or the
        // callback.
        const bool isHeard =
            EventBinding::has(*node, "click") || (node->hasEvents() && node->events().click);
        const bool takesQuickTaps = node->component<QuickTaps>() || hearsDoubleClicks(node);
        const bool isDouble = taps_.beginClick(node);
        tell(node, "click", "onClick", &NodeEvents::click);
        taps_.endClick(takesQuickTaps);
        if (isHeard)
            guard("the sound of a click", [&] { ui.afterClick(node); });
        // The node hears the second of two quick clicks as a click first, and then as a double
        // click.
        if (isDouble)
            tell(node, "doubleClick", "onDoubleClick", &NodeEvents::doubleClick);
    }

    Vec2 at_, start_;
    Ref<Node> pressed_;
    Ref<Camera> camera_;    // the camera that sees the pressed node
    Ref<ScrollView> view_;  // the list that moves with the finger
    TapMemory taps_;
    bool isDown_ = false, dragging_ = false, outside_ = false;
    bool hasStopped_ = false;  // the press has stopped a rolling list, so it isn't a tap on a row
};

std::map<int, Pointer>& pointers()  // by finger
{
    static std::map<int, Pointer> pointers;
    return pointers;
}

void followPointers()
{
    for (auto& [finger, pointer] : pointers())
        pointer.passFrame();
    // Idle pointers go before new touches are read; a finger that lands later gets a fresh one.
    std::erase_if(pointers(), [](const auto& entry) { return entry.second.isIdle(); });
    const List<Touch> touches = Input::touches();
    // In the frame of its release the button is no longer held, so buttonUp keeps the mouse in use
    // until its end is told. Touches take precedence over the mouse.
    const bool usesMouse = touches.empty() && (Input::buttonHeld(0) || Input::buttonUp(0));
    // A finger that vanished without an end is canceled here, and so is a mouse press once a touch
    // appears. Otherwise the node would stay pressed.
    for (auto& [finger, pointer] : pointers())
        if (finger == mouse ? !usesMouse
                            : !std::ranges::count(touches.view(), finger, &Touch::finger))
            pointer.letGo(finger);
    for (const Touch& touch : touches)
        pointers()[touch.finger].follow(touch);
    if (!usesMouse)
        return;
    // A held mouse at rest also counts as Moved, but follow compares positions and then tells
    // nothing.
    const Phase phase = Input::buttonDown(0) ? Phase::Began
                        : Input::buttonUp(0) ? Phase::Ended
                                             : Phase::Moved;
    pointers()[mouse].follow({mouse, phase, Input::pointer(), {}});
}

// Initialising this constant registers followPointers; the comma makes it true whatever addToFrame
// returns.
const bool inFrame = (App::addToFrame(App::Stage::Events, followPointers), true);

}

const Touch& Ui::currentTouch()
{
    return ui.touch;
}
Ref<Camera> Ui::currentCamera()
{
    return ui.camera ? ui.camera : Camera::forLayer(layerNumber("Quill"));
}
int Ui::eventMask()
{
    return ui.mask;
}
void Ui::setEventMask(int mask)
{
    ui.mask = mask;
}
void Ui::setAfterClick(void (*action)(const Ref<Node>& clicked))
{
    ui.afterClick = action;
}

bool Ui::isRepeatedTap()
{
    const List<Touch> touches = Input::touches();
    // With several fingers only the first in the list counts. The search adds no entry, so a
    // finger without a Pointer gives false.
    const auto pointer = pointers().find(touches.empty() ? mouse : touches[0].finger);
    return pointer != pointers().end() && pointer->second.isRepeated();
}

bool Ui::isTap()
{
    return ui.isTap;
}

Ref<Node> Ui::nodeAt(Vec2 pixel)
{
    return touchTargetAt(pixel).node;
}

void Ui::tap(Vec2 pixel)
{
    // This Pointer stays outside the map and has a tap memory of its own, so it doesn't mix with
    // the mouse's entry there. Both steps use the same place, so no drag arises.
    Pointer finger;
    finger.follow({mouse, Phase::Began, pixel, {}});
    finger.follow({mouse, Phase::Ended, pixel, {}});
}

}
