#include "engine/widgets/events.h"

#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/reflection/registry.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/scene/scene.h"
#include "engine/templates/binding.h"
#include "engine/widgets/clear_group.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/scroll.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

constexpr int mouse = -1;   // as a finger
constexpr float slip = 30;  // units by which a quick finger misses its place

struct {
    Touch touch;
    Ref<Camera> camera;
    int mask = -1;
    void (*afterClick)() = [] {};
    bool isSpent = false;  // the click that is being handed out
    bool isTap = false;    // it is being handed out
    int questions = 0;     // that have come up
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
    const std::array<Value, sizeof...(Args) + 1> withNode{Value(node), Value(args)...};
    EventBinding::tell(node, event, withNode);
    if (node && node->hasEvents())
        guard(event, [&] { (node->events().*callback)(node, args...); });
}

// Whether `tell` would reach anybody.
bool hears(const Ref<Node>& node, const char* event, const Text& method, auto callback)
{
    for (const Ref<Component>& component : node->components())
        if (component && Registry::has(*component, method))
            return true;
    return EventBinding::has(*node, event) || (node->hasEvents() && node->events().*callback);
}

bool hearsDrags(const Ref<Node>& node)
{
    return hears(node, "drag", "onDrag", &NodeEvents::drag) ||
           hears(node, "dragStart", "onDragStart", &NodeEvents::dragStart);
}

bool hearsDoubleClicks(const Ref<Node>& node)
{
    return hears(node, "doubleClick", "onDoubleClick", &NodeEvents::doubleClick);
}

bool hearsTouches(const Ref<Node>& node)
{
    return hears(node, "click", "onClick", &NodeEvents::click) ||
           hears(node, "press", "onPress", &NodeEvents::press) || hearsDoubleClicks(node) ||
           hearsDrags(node);
}

// Whether each tap counts, though the one before has sent a request.
bool takesQuickTaps(const Ref<Node>& node)
{
    return node->component<QuickTaps>() || hearsDoubleClicks(node);
}

// Where a node lies among all others, as they are drawn.
using DrawingRank = std::tuple<int, int, int, std::vector<int>>;

DrawingRank drawingRank(const Ref<Node>& node, const Panel& panel)
{
    int depth = std::numeric_limits<int>::max();
    if (const auto widget = node->component<Widget>())
        depth = widget->depth();
    else
        for (const Ref<Widget>& below : node->allBelow<Widget>())
            depth = std::min(depth, below->depth());

    std::vector<int> path;
    for (Ref<Node> step = node; step; step = step->parent())
        path.insert(path.begin(), step->index());
    return {panel.sortingOrder(), panel.depth(), depth, path};
}

// A coin or a red point on a button belongs to it, unless it hears of touches itself. What stands
// on a panel of its own doesn't.
Ref<Node> buttonAround(const Ref<Node>& hit)
{
    for (Ref<Node> node = hit; node && !node->component<Panel>(); node = node->parent())
        if (const auto area = node->component<Collider>();
            area && area->enabled() && hearsTouches(node))
            return node;
    return hit;
}

// A finger that lands on a rolling list only stops it; where one can aim at a row, it means the
// row. The list may be one around the list that it lands on.
bool stopsRolling(const Ref<Node>& pressed)
{
    constexpr float slowEnoughToAim = 120;  // units a second
    bool hasStopped = false;
    for (Ref<Node> node = pressed; node; node = node->parent())
        if (const auto view = node->component<ScrollView>();
            view && length(view->speed()) > slowEnoughToAim) {
            view->stop();
            hasStopped = true;
        }
    return hasStopped;
}

// Whom an event at that place reaches, and the camera that sees it there.
std::pair<Ref<Node>, Ref<Camera>> hitAt(Vec2 pixel)
{
    const List<Ref<Camera>> cameras = Camera::all();
    for (int i = cameras.size(); i-- > 0;) {
        const uint32_t layers = cameras[i]->cullingMask & uint32_t(ui.mask);
        std::pair<DrawingRank, Ref<Node>> top;
        for (const Hit& hit : raycastAll(cameras[i]->screenRay(pixel), 1e9f, layers)) {
            const auto panel = hit.node->above<Panel>();
            if (!panel || !panel->shows(hit.point) || isInClearGroup(*hit.node))
                continue;
            DrawingRank rank = drawingRank(hit.node, *panel);
            if (!top.second || rank > top.first)
                top = {std::move(rank), hit.node};
        }
        if (top.second)
            return {buttonAround(top.second), cameras[i]};
    }
    return {};
}

// One finger, or the mouse, from its press to its release.
class Pointer {
public:
    void passFrame()
    {
        sinceTap_.passFrame();
        sinceClick_.passFrame();
    }
    void follow(const Touch& touch)
    {
        ui.touch = touch;
        if (camera_)
            ui.camera = camera_;
        if (touch.phase == Phase::Began)
            press(touch.position);
        else if (touch.position != at_)
            move(touch.position);
        if (touch.phase == Phase::Ended || touch.phase == Phase::Canceled)
            release(touch.phase == Phase::Ended);
    }
    void letGo(int finger)
    {
        if (isDown_)
            follow({finger, Phase::Canceled, at_, {}});
    }
    // Holds nothing, and its next click would be a first one.
    bool isIdle() const { return !isDown_ && !sinceTap_.isShort() && !sinceClick_.isShort(); }
    bool isRepeated() const { return isRepeated_; }

private:
    void press(Vec2 position)
    {
        at_ = start_ = position;
        isDown_ = true;
        dragging_ = outside_ = false;
        isQuick_ = sinceTap_.isShort();
        isRepeated_ = isQuick_ && length(position - tappedPlace_) <= slip * Root::pixelsPerUnit() &&
                      !staysWhereTapped();
        std::tie(pressed_, camera_) = hitAt(position);
        if (!isRepeated_)
            hasMissed_ = !pressed_;
        if (camera_)
            ui.camera = camera_;
        hasStopped_ = stopsRolling(pressed_);
        TextInput::select(pressed_ ? pressed_->component<TextInput>() : nullptr);
        tell(pressed_, "press", "onPress", &NodeEvents::press, true);
        view_ = pressed_ && !hearsDrags(pressed_) ? pressed_->above<ScrollView>() : nullptr;
        if (view_)
            view_->press(true);
    }

    void move(Vec2 position)
    {
        const bool begins = !dragging_ && length(position - start_) > longestTremble;
        if (begins) {
            dragging_ = true;
            tell(pressed_, "dragStart", "onDragStart", &NodeEvents::dragStart);
        }
        const Vec2 way = position - (begins ? start_ : at_);
        at_ = position;
        if (!dragging_)
            return;
        tell(pressed_, "drag", "onDrag", &NodeEvents::drag, way);
        if (view_)
            view_->drag(way);
        if (!outside_ && Ui::nodeAt(position) != pressed_) {
            outside_ = true;
            tell(pressed_, "dragOut", "onDragOut", &NodeEvents::dragOut);
        }
    }

    void release(bool mayClick)
    {
        const bool isTap = mayClick && !hasStopped_ && (!dragging_ || hasOnlySlipped());
        const bool clicks = isTap && pressed_ && Ui::nodeAt(at_) == pressed_;
        if (dragging_)
            tell(pressed_, "dragEnd", "onDragEnd", &NodeEvents::dragEnd);
        tell(pressed_, "press", "onPress", &NodeEvents::press, false);
        if (view_)
            view_->press(false);
        if (clicks && pressed_) {
            ui.isTap = true;
            click();
            ui.isTap = false;
        }
        if (isTap) {
            sinceTap_.begin();
            tappedPlace_ = at_;
        }
        pressed_ = nullptr;
        view_ = nullptr;
        isDown_ = false;
    }

    // A tap in haste, where nothing follows the finger.
    bool hasOnlySlipped() const
    {
        return pressed_ && !view_ && !hearsDrags(pressed_) &&
               length(at_ - start_) <= slip * Root::pixelsPerUnit();
    }

    void click()
    {
        const Ref<Node> node = pressed_;
        if (comesTooSoon(node))
            return;
        isSecond_ = sinceClick_.isShort() && clicked_ == node && !isSecond_;
        sinceClick_.begin();
        clicked_ = node;
        const int questions = ui.questions;
        const bool isHeard =
            EventBinding::has(*node, "click") || (node->hasEvents() && node->events().click);
        const bool isOneOfMany = takesQuickTaps(node);
        ui.isSpent = false;
        tell(node, "click", "onClick", &NodeEvents::click);
        hasSent_ = ui.isSpent && !isOneOfMany;
        questions_ = node && node->activeInTree() ? questions : -1;
        if (isHeard)
            ui.afterClick();
        if (isSecond_)
            tell(node, "doubleClick", "onDoubleClick", &NodeEvents::doubleClick);
    }

    // A double tap is one tap, and so are five. A button that stays hears the next one after a
    // while; what has come up in its place, be it with the same button, only after a pause.
    bool comesTooSoon(const Ref<Node>& node) const
    {
        if (clicked_ == node && questions_ == ui.questions)
            return hasSent_ && sinceClick_.isShort();
        return isRepeated_ || (isQuick_ && clicked_ == node);
    }

    // Then a tap beside it means its neighbour.
    bool staysWhereTapped() const
    {
        const Ref<Node> there = Ui::nodeAt(tappedPlace_);
        return hasMissed_ ? !there : clicked_ && questions_ == ui.questions && there == clicked_;
    }

    Vec2 at_, start_;
    Ref<Node> pressed_;
    Ref<Camera> camera_;    // sees it
    Ref<ScrollView> view_;  // moves with the finger
    TapPause sinceTap_;     // handed out or not
    Vec2 tappedPlace_;
    bool isQuick_ = false;     // this tap, after another one
    bool isRepeated_ = false;  // and meant for what was there then
    bool hasMissed_ = false;   // the last one that wasn't: nothing was there
    Ref<Node> clicked_;        // by the last tap that was handed out
    TapPause sinceClick_;
    bool isSecond_ = false;  // that click, of two quick ones
    bool hasSent_ = false;   // a request, by that click
    int questions_ = 0;      // by then, or -1 if the click has hidden its button
    bool isDown_ = false, dragging_ = false, outside_ = false;
    bool hasStopped_ = false;  // a rolling list: then it means no row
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
    std::erase_if(pointers(), [](const auto& entry) { return entry.second.isIdle(); });
    const List<Touch> touches = Input::touches();
    const bool usesMouse = touches.empty() && (Input::buttonHeld(0) || Input::buttonUp(0));
    for (auto& [finger, pointer] : pointers())
        if (finger == mouse ? !usesMouse
                            : !std::ranges::count(touches.view(), finger, &Touch::finger))
            pointer.letGo(finger);
    for (const Touch& touch : touches)
        pointers()[touch.finger].follow(touch);
    if (!usesMouse)
        return;
    const Phase phase = Input::buttonDown(0) ? Phase::Began
                        : Input::buttonUp(0) ? Phase::Ended
                                             : Phase::Moved;
    pointers()[mouse].follow({mouse, phase, Input::pointer(), {}});
}

const bool inFrame = (App::addToFrame(App::Stage::Events, followPointers), true);

}

// A widget that is clear by itself is a touch area.
bool isInClearGroup(const Node& node)
{
    for (Ref<Node> group = node.parent(); group; group = group->parent())
        if (const auto widget = group->component<Widget>(); widget && widget->alpha() <= 0)
            return true;
    return false;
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
void Ui::setAfterClick(void (*action)())
{
    ui.afterClick = action;
}

void TapPause::begin()
{
    seconds_ = 0;
    isInItsFrame_ = true;
}

void TapPause::passFrame()
{
    constexpr float longestFrame = 0.1f;
    if (!std::exchange(isInItsFrame_, false))
        seconds_ += std::min(Clock::unscaledFrameTime(), longestFrame);
}

bool TapPause::isShort(double seconds) const
{
    return seconds_ <= seconds;
}

bool Ui::isRepeatedTap()
{
    const List<Touch> touches = Input::touches();
    const auto pointer = pointers().find(touches.empty() ? mouse : touches[0].finger);
    return pointer != pointers().end() && pointer->second.isRepeated();
}

void Ui::spendTap()
{
    ui.isSpent = true;
}

bool Ui::isTap()
{
    return ui.isTap;
}

void Ui::refuseQuickTaps()
{
    ++ui.questions;
}

Ref<Node> Ui::nodeAt(Vec2 pixel)
{
    return hitAt(pixel).first;
}

void Ui::tap(Vec2 pixel)
{
    Pointer finger;
    finger.follow({mouse, Phase::Began, pixel, {}});
    finger.follow({mouse, Phase::Ended, pixel, {}});
}

}
