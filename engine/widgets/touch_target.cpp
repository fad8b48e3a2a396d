#include "engine/widgets/touch_target.h"

#include "engine/reflection/registry.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/templates/binding.h"
#include "engine/widgets/clear_group.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

namespace engine {

namespace {

// Returns whether a component of the node, its template or its owner hears that event.
bool hears(const Ref<Node>& node, const char* event, const Text& method, auto callback)
{
    for (const Ref<Component>& component : node->components())
        if (component && Registry::has(*component, method))
            return true;
    return EventBinding::has(*node, event) || (node->hasEvents() && node->events().*callback);
}

bool hearsTouches(const Ref<Node>& node)
{
    return hearsClicks(node) || hears(node, "press", "onPress", &NodeEvents::press) ||
           hearsDoubleClicks(node) || hearsDrags(node);
}

// The place of a node in the drawing order. A higher one lies above the others.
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

// A touch on a picture that lies on a button, as a coin or a red point, is meant for the button,
// unless the picture hears touches itself. What stands on a panel of its own doesn't belong to the
// button.
Ref<Node> buttonAround(const Ref<Node>& hit)
{
    for (Ref<Node> node = hit; node && !node->component<Panel>(); node = node->parent())
        if (const auto area = node->component<Collider>();
            area && area->enabled() && hearsTouches(node))
            return node;
    return hit;
}

}

bool hearsClicks(const Ref<Node>& node)
{
    return hears(node, "click", "onClick", &NodeEvents::click);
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

Ref<ScrollView> listMovedAt(const Ref<Node>& node, Vec2 way)
{
    for (const Vec2 along : {way, Vec2{1, 1}})
        for (Ref<Node> step = node; step; step = step->parent())
            if (const auto view = step->component<ScrollView>(); view && view->hasMore(along))
                return view;
    return node->above<ScrollView>();
}

TouchTarget touchTargetAt(Vec2 pixel)
{
    const List<Ref<Camera>> cameras = Camera::all();
    for (int i = cameras.size(); i-- > 0;) {
        const uint32_t layers = cameras[i]->cullingMask & uint32_t(Ui::eventMask());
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

}
