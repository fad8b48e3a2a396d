#include "engine/render/draw_list.h"

#include "engine/platform/device.h"
#include "engine/render/gl/canvas.h"
#include "engine/render/projection.h"
#include "engine/render/sight.h"
#include "engine/render/world_painter.h"
#include "engine/scene/lifecycle.h"

#include <numeric>

namespace engine {

static constexpr int firstQueue = 3000;

DrawList& DrawList::current()
{
    static DrawList list;
    return list;
}

DrawList::DrawList()
{
    App::addToFrame(App::Stage::Layout, [this] { arrange(); });
}

void DrawList::add(Widget& widget)
{
    std::vector<Ref<Widget>>& widgets = nodes_[widget.node().get()].widgets;
    if (std::ranges::find(widgets, Ref<Widget>(&widget)) == widgets.end())
        widgets.emplace_back(&widget);
}

void DrawList::remove(Widget& widget)
{
    *widget.drawCall_ = nullptr;
    if (const auto found = nodes_.find(widget.node().get()); found != nodes_.end())
        std::erase(found->second.widgets, Ref<Widget>(&widget));
}

void DrawList::add(Panel& panel)
{
    nodes_[panel.node().get()].panel = &panel;
}

void DrawList::remove(Panel& panel)
{
    *panel.drawCalls_ = {};
    if (const auto found = nodes_.find(panel.node().get()); found != nodes_.end())
        found->second.panel = nullptr;
}

void DrawList::forgetDead()
{
    for (auto at = nodes_.begin(); at != nodes_.end();) {
        OnNode& on = at->second;
        std::erase(on.widgets, nullptr);
        at = on.widgets.empty() && !on.panel ? nodes_.erase(at) : std::next(at);
    }
}

// Most nodes of a scene are the bones of figures, in trees without a widget: those aren't walked.
void DrawList::findTops()
{
    tops_.clear();
    for (auto& [node, on] : nodes_) {
        const Node* top = std::exchange(on.top, nullptr);
        if (!top)
            for (top = node; top->parent();)
                top = top->parent().get();
        if (std::ranges::find(tops_, top) == tops_.end())
            tops_.push_back(top);
    }
}

void DrawList::arrange()
{
    forgetDead();
    findTops();
    for (const auto& [node, on] : nodes_)
        for (const Ref<Widget>& widget : on.widgets)
            *widget->drawCall_ = nullptr;
    const List<Ref<Camera>> cameras = Camera::all();
    seenLayers_ = cameras.empty() ? ~0u : 0;
    for (const Ref<Camera>& camera : cameras)
        seenLayers_ |= camera->cullingMask;
    Sight::updateVisibility();

    for (; !layers_.empty(); layers_.pop_back())
        spare_.push_back(std::move(layers_.back().widgets));
    addLayer(nullptr, -1);
    for (const Ref<Node>& top : Lifecycle::roots())
        if (top->active() && std::ranges::find(tops_, top_ = top.get()) != tops_.end())
            gather(top, 0, 1);

    order_.resize(layers_.size());
    std::iota(order_.begin(), order_.end(), 0);
    std::stable_sort(order_.begin() + 1, order_.end(), [this](int a, int b) {
        const Panel &first = *layers_[size_t(a)].panel, &second = *layers_[size_t(b)].panel;
        return std::pair(first.sortingOrder(), first.depth()) <
               std::pair(second.sortingOrder(), second.depth());
    });
    int queue = firstQueue, place = 0;
    for (const int layer : order_)
        number(layers_[size_t(layer)], queue, place);
}

int DrawList::addLayer(const Ref<Panel>& panel, int above)
{
    layers_.push_back({panel, above, {}});
    if (!spare_.empty()) {
        spare_.back().clear();
        layers_.back().widgets = std::move(spare_.back());
        spare_.pop_back();
    }
    return int(layers_.size()) - 1;
}

void DrawList::gather(const Ref<Node>& node, int layer, float alpha)
{
    if (const auto found = nodes_.find(node.get()); found != nodes_.end()) {
        OnNode& on = found->second;
        on.top = top_;
        if (on.panel) {
            alpha *= on.panel->alpha();
            layer = addLayer(on.panel, layer);
        }
        const float inherited = alpha;
        for (const Ref<Widget>& widget : on.widgets) {
            if (widget->enabled() && inherited * widget->alpha() > 0 &&
                seenLayers_ >> node->layer() & 1 && widget->drawnFrom() && isInClip(*widget, layer))
                layers_[size_t(layer)].widgets.push_back({widget, inherited});
            alpha *= widget->alpha();
        }
    }
    if (alpha > 0)
        for (int i = 0; i < node->childCount(); ++i)
            if (const Ref<Node> child = node->child(i); child->active())
                gather(child, layer, alpha);
}

bool DrawList::isInClip(const Widget& widget, int layer) const
{
    for (; layer >= 0; layer = layers_[size_t(layer)].above) {
        const Ref<Panel>& panel = layers_[size_t(layer)].panel;
        if (!panel || panel->clipping() == Clipping::None)
            continue;
        const Transform toPanel = panel->node()->world().inverse();
        Bounds box;
        for (const Vec3 corner : widget.worldCorners())
            box.include(toPanel.point(corner));
        const Vec4 region = panel->finalClipRegion();
        const Vec3 middle = box.centre(), half = box.size() / 2;
        if (std::abs(middle.x - region.x) >= half.x + region.z / 2 ||
            std::abs(middle.y - region.y) >= half.y + region.w / 2)
            return false;
    }
    return true;
}

// Neighbours with the same source and material share a draw call.
void DrawList::number(Layer& layer, int& queue, int& place)
{
    std::stable_sort(
        layer.widgets.begin(), layer.widgets.end(),
        [](const Shown& a, const Shown& b) { return a.widget->depth() < b.widget->depth(); });
    const bool ownNumbers = layer.panel && layer.panel->queueMode() == QueueMode::Explicit;
    int next = ownNumbers ? layer.panel->startQueue() : queue;
    const List<Ref<DrawCall>>& calls = layer.panel ? *layer.panel->drawCalls_ : looseCalls_;
    Ref<DrawCall> call;
    int used = 0;
    for (const Shown& shown : layer.widgets) {
        const Widget& widget = *shown.widget;
        const Ref<Asset> source = widget.drawnFrom();
        if (!call || call->source_ != source || call->material_ != widget.material()) {
            if (used == calls.size())
                calls.add(make<DrawCall>());
            call = calls[used++];
            call->source_ = source;
            call->material_ = widget.material();
            call->renderQueue_ = next++;
        }
        *shown.widget->drawCall_ = call;
        *shown.widget->drawOrder_ = place++;
    }
    while (calls.size() > used)
        calls.removeAt(calls.size() - 1);
    if (!ownNumbers)
        queue = next;
    if (layer.panel)
        layer.panel->refreshRenderQueue();
}

void DrawList::paint(Canvas& canvas) const
{
    bool isLowest = true;
    for (const Ref<Camera>& camera : Camera::all())
        if (!camera->target && camera->cullingMask != 0)
            paint(canvas, *camera, std::exchange(isLowest, false));
}

static SDL_Rect wholeScreen()
{
    return {0, 0, Device::screenWidth(), Device::screenHeight()};
}

static SDL_Rect clipOn(const Panel& panel, const Projection& projection)
{
    const std::array<Vec3, 4> corners = panel.worldCorners();
    Bounds box;
    for (const Vec3 corner : corners)
        box.include(projection.toScreen(corner));
    const int left = int(std::lround(box.least.x)), right = int(std::lround(box.most.x));
    const int bottom = int(std::lround(box.least.y)), top = int(std::lround(box.most.y));
    return {left, Device::screenHeight() - top, right - left, top - bottom};
}

SDL_Rect DrawList::clipAround(Ref<Node> node, const Projection& projection)
{
    SDL_Rect clip = wholeScreen();
    for (; node; node = node->parent())
        if (const Ref<Panel> panel = node->component<Panel>();
            panel && panel->enabled() && panel->clipping() != Clipping::None) {
            const SDL_Rect own = clipOn(*panel, projection);
            if (!SDL_IntersectRect(&clip, &own, &clip))
                return {};
        }
    return clip;
}

void DrawList::paint(Canvas& canvas, const Camera& camera, bool isLowest) const
{
    Painter& painter = canvas.painter();
    WorldPainter world(canvas, camera);
    if (isLowest && !camera.orthographic)
        world.paintSky();
    const Projection projection(camera);
    const float height = float(Device::screenHeight());
    const auto pixel = [&](Vec3 world) {
        const Vec3 at = projection.toScreen(world);
        return Vec2{at.x, height - at.y};
    };
    for (const int index : order_) {
        const Ref<Panel>& panel = layers_[size_t(index)].panel;
        const SDL_Rect clip = clipAround(panel ? panel->node() : nullptr, projection);
        if (SDL_RectEmpty(&clip))
            continue;
        for (const Shown& shown : layers_[size_t(index)].widgets) {
            const Ref<Node> node = shown.widget ? shown.widget->node() : nullptr;
            if (!node || !camera.sees(node->layer()) ||
                projection.toScreen(node->position()).z < projection.nearClip())
                continue;
            if (const Ref<DrawCall>& call = shown.widget->drawCall())
                world.paintBefore(call->renderQueue());
            const Transform& place = node->world();
            const Vec2 origin = pixel(place.origin);
            painter.place({origin, pixel(place.origin + place.x) - origin,
                           pixel(place.origin + place.y) - origin});
            painter.setClip(clip);
            painter.setAlpha(shown.alpha);
            shown.widget->draw(painter);
        }
    }
    world.paintBefore(std::numeric_limits<int>::max());
}

}
