/*
 * Keeps the widgets and panels of the scene by node and works out each frame which of them show,
 * in which order and with which draw calls. Arrange gathers the nodes into spots when the scene
 * has changed, looks at each spot, and only if something differs sorts the widgets into layers and
 * numbers them. Paint then goes through the layers once for every camera that draws to the screen.
 * Spots refer to the one above by index, and layers point into the spots, so the layers can't
 * outlive them.
 */
#include "engine/render/draw_list.h"

#include "engine/platform/device.h"
#include "engine/render/gl/canvas.h"
#include "engine/render/projection.h"
#include "engine/render/sight.h"
#include "engine/render/world_painter.h"
#include "engine/scene/lifecycle.h"

namespace engine {

static constexpr int firstQueue = 3000;

// The first call makes the list and thereby enters arrange into the frame.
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
    // Only noted here: the next arrange does the work, however many widgets come and go before it.
    hasNews_ = true;
    std::vector<Ref<Widget>>& widgets = nodes_[widget.node().get()].widgets;
    if (std::ranges::find(widgets, Ref<Widget>(&widget)) == widgets.end())
        widgets.emplace_back(&widget);
}

void DrawList::remove(Widget& widget)
{
    hasNews_ = true;
    *widget.drawCall_ = nullptr;
    // The node's entry may be left empty; forgetDead clears it away.
    if (const auto found = nodes_.find(widget.node().get()); found != nodes_.end())
        std::erase(found->second.widgets, Ref<Widget>(&widget));
}

void DrawList::add(Panel& panel)
{
    hasNews_ = true;
    nodes_[panel.node().get()].panel = &panel;
}

void DrawList::remove(Panel& panel)
{
    hasNews_ = true;
    *panel.drawCalls_ = {};
    if (const auto found = nodes_.find(panel.node().get()); found != nodes_.end())
        found->second.panel = nullptr;
}

void DrawList::arrange()
{
    Sight::updateVisibility();
    const List<Ref<Camera>> cameras = Camera::all();
    // Without a camera every layer counts as seen; otherwise a layer does if at least one camera
    // shows it.
    seenLayers_ = cameras.empty() ? ~0u : 0;
    for (const Ref<Camera>& camera : cameras)
        seenLayers_ |= camera->cullingMask;

    if (hasNews_ || moves_ != Lifecycle::moves)
        findSpots();
    // Looking happens in every frame, since depth, opacity or place can change without any news.
    // Numbers stay as they are if all looks are the same.
    if (look()) {
        fillLayers();
        int queue = firstQueue, place = 0;
        for (const Layer& layer : layers_)
            number(layer, queue, place);
    }
    // Runs after the numbering and in every frame, even if nothing was numbered anew.
    for (const Layer& layer : layers_)
        if (layer.panel && !layer.panel->refreshRenderQueue.empty())
            layer.panel->refreshRenderQueue();
}

void DrawList::forgetDead()
{
    for (auto at = nodes_.begin(); at != nodes_.end();) {
        OnNode& on = at->second;
        // An entry goes once neither widgets nor a panel are left. This must happen before the
        // nodes are walked, as the keys are bare pointers that findSpots follows.
        std::erase(on.widgets, nullptr);
        at = on.widgets.empty() && !on.panel ? nodes_.erase(at) : std::next(at);
    }
}

// Most nodes of a scene are the bones of figures, so only those nodes are walked that lead to a
// widget or a panel.
void DrawList::findSpots()
{
    hasNews_ = false;
    moves_ = Lifecycle::moves;
    forgetDead();
    ways_.clear();
    for (const auto& [node, on] : nodes_)
        for (const Node* way = node; way && ways_.insert(way).second;)
            way = way->parent().get();
    // Layers point at the widgets in the spots and have to go with them. Their absence also makes
    // look report a change, which forces a new numbering.
    layers_.clear();
    spots_.clear();
    for (const Ref<Node>& top : Lifecycle::roots())
        findSpots(top, -1);
}

void DrawList::findSpots(const Ref<Node>& node, int above)
{
    // Whatever lies below an inactive node is left out with it.
    if (!node->active() || !ways_.contains(node.get()))
        return;
    if (const auto found = nodes_.find(node.get()); found != nodes_.end()) {
        Spot& spot = spots_.emplace_back(node.get(), above, found->second.panel);
        for (const Ref<Widget>& widget : found->second.widgets)
            spot.widgets.emplace_back(widget);
        // From here on this spot is the nearest one above. Nodes without widgets or panel pass on
        // what they were given: with a panel at spot 0, an empty node and a widget below, the
        // widget's spot has 0 above it. A spot always comes after the one above it.
        above = int(spots_.size()) - 1;
    }
    for (int i = 0; i < node->childCount(); ++i)
        findSpots(node->child(i), above);
}

bool DrawList::look()
{
    bool hasChanged = layers_.empty();
    // Every spot has to be looked at, even after a change was found, because this also brings its
    // opacity and clip up to date for the spots below.
    for (int i = 0; i < int(spots_.size()); ++i)
        hasChanged |= look(spots_[size_t(i)], i);
    return hasChanged;
}

bool DrawList::look(Spot& spot, int index)
{
    const Spot* const above = spot.above < 0 ? nullptr : &spots_[size_t(spot.above)];
    spot.alpha = above ? above->alpha : 1;
    spot.clip = above ? above->clip : -1;
    bool hasChanged = false;
    if (spot.panel) {
        const Panel& panel = *spot.panel;
        // Taken before the panel's own opacity is applied, so a panel counts as shown if what lies
        // above it is visible.
        Rank rank{spot.alpha > 0, panel.sortingOrder(), panel.depth(), {}};
        if (panel.queueMode() == QueueMode::Explicit)
            rank.startQueue = panel.startQueue();
        hasChanged = std::exchange(spot.rank, rank) != rank;
        spot.alpha *= panel.alpha();
        if (panel.clipping() != Clipping::None) {
            // The panel clips the widgets on its own node too. The way into its space is needed
            // before they are looked at.
            spot.clip = index;
            spot.toPanel = spot.node->world().inverse();
        }
    }
    // Widgets on the same node don't fade one another, but all of them fade what lies below: under
    // a panel of 0.5, a widget of 0.5 is drawn with 0.5 inherited, and its children inherit 0.25.
    const float inherited = spot.alpha;
    for (Shown& shown : spot.widgets) {
        // Not part of the look, so that fading alone needs no new numbering.
        shown.alpha = inherited;
        Look look = shown.widget ? lookOf(*shown.widget, spot, inherited) : Look();
        if (shown.look != look) {
            shown.look = std::move(look);
            hasChanged = true;
        }
        if (shown.widget)
            spot.alpha *= shown.widget->alpha();
    }
    return hasChanged;
}

DrawList::Look DrawList::lookOf(const Widget& widget, const Spot& spot, float inherited) const
{
    // All hidden widgets share the empty look, so changes to them cause no numbering until they
    // show.
    if (!widget.enabled() || inherited * widget.alpha() <= 0 ||
        !(seenLayers_ >> spot.node->layer() & 1))
        return {};
    Ref<Asset> source = widget.drawnFrom();
    if (!source || !isInClip(widget, spot.clip))
        return {};
    return {true, widget.depth(), std::move(source), widget.material()};
}

bool DrawList::isInClip(const Widget& widget, int clip) const
{
    if (clip < 0)
        return true;
    const std::array<Vec3, 4> corners = widget.worldCorners();
    while (clip >= 0) {
        const Spot& spot = spots_[size_t(clip)];
        Bounds box;
        // The box around the turned corners may be larger than the widget, so one near a corner of
        // the region can count as inside.
        for (const Vec3 corner : corners)
            box.include(spot.toPanel.point(corner));
        const Vec4 region = spot.panel->finalClipRegion();
        const Vec3 middle = box.centre(), half = box.size() / 2;
        // The region holds its middle in x and y and its size in z and w. With a middle of 0 and a
        // width of 200, a widget 20 wide is out from 110 on, where the two just touch.
        if (std::abs(middle.x - region.x) >= half.x + region.z / 2 ||
            std::abs(middle.y - region.y) >= half.y + region.w / 2)
            return false;
        // Clips are nested: the widget must touch the region of each clipping panel further up as
        // well.
        clip = spot.above < 0 ? -1 : spots_[size_t(spot.above)].clip;
    }
    return true;
}

void DrawList::fillLayers()
{
    // The first layer takes the widgets that have no panel above them.
    layers_.assign(1, {});
    for (Spot& spot : spots_) {
        // These indices hold only until the layers are sorted; the next filling sets them anew.
        spot.layer = spot.above < 0 ? 0 : spots_[size_t(spot.above)].layer;
        if (spot.rank.isShown) {
            spot.layer = int(layers_.size());
            layers_.push_back({spot.panel, spot.rank, {}});
        }
        for (const Shown& shown : spot.widgets)
            if (shown.look.isShown)
                layers_[size_t(spot.layer)].widgets.push_back(&shown);
            else if (shown.widget)
                *shown.widget->drawCall_ = nullptr;
    }
    // The layer without a panel stays in front of the sorting and so comes first. Panels of equal
    // rank keep the order of the scene, as do widgets of equal depth below.
    std::stable_sort(layers_.begin() + 1, layers_.end(), [](const Layer& a, const Layer& b) {
        return std::pair(a.rank.sortingOrder, a.rank.depth) <
               std::pair(b.rank.sortingOrder, b.rank.depth);
    });
    for (Layer& layer : layers_)
        std::ranges::stable_sort(layer.widgets, {},
                                 [](const Shown* shown) { return shown->look.depth; });
}

// Widgets that follow one another with the same source and material share a draw call.
void DrawList::number(const Layer& layer, int& queue, int& place)
{
    // A layer with its own start counts from there and leaves the common count alone.
    int next = layer.rank.startQueue.value_or(queue);
    const List<Ref<DrawCall>>& calls = layer.panel ? *layer.panel->drawCalls_ : looseCalls_;
    Ref<DrawCall> call;
    int used = 0;
    for (const Shown* const shown : layer.widgets) {
        const Look& look = shown->look;
        // Only neighbours share: with the sources A, A, B, A and one material, a queue of 3000
        // gives the calls 3000, 3001 and 3002, and the next layer goes on at 3003. Calls of the
        // last numbering are used again in order.
        if (!call || call->source_ != look.source || call->material_ != look.material) {
            if (used == calls.size())
                calls.add(make<DrawCall>());
            call = calls[used++];
            call->source_ = look.source;
            call->material_ = look.material;
            call->renderQueue_ = next++;
        }
        *shown->widget->drawCall_ = call;
        *shown->widget->drawOrder_ = place++;
    }
    // Calls that this numbering didn't need are dropped from the end.
    while (calls.size() > used)
        calls.removeAt(calls.size() - 1);
    if (!layer.rank.startQueue)
        queue = next;
}

void DrawList::paint(Canvas& canvas) const
{
    bool isLowest = true;
    // Only the first camera that gets to paint counts as the lowest.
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
    // Edges are rounded before sizes are taken, so panels that share an edge leave no gap.
    const int left = int(std::lround(box.least.x)), right = int(std::lround(box.most.x));
    const int bottom = int(std::lround(box.least.y)), top = int(std::lround(box.most.y));
    // Screen points count upwards, SDL downwards: on a screen 720 high, a panel from 100 to 300
    // starts at 420.
    return {left, Device::screenHeight() - top, right - left, top - bottom};
}

SDL_Rect DrawList::clipAround(Ref<Node> node, const Projection& projection)
{
    SDL_Rect clip = wholeScreen();
    // Starts with the panel's own node and narrows the clip at each clipping panel above. Without
    // a node the whole screen remains.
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
    for (const Layer& layer : layers_) {
        const SDL_Rect clip = clipAround(layer.panel ? layer.panel->node() : nullptr, projection);
        if (SDL_RectEmpty(&clip))
            continue;
        for (const Shown* const shown : layer.widgets) {
            // A widget may have gone since the layers were filled.
            const Ref<Node> node = shown->widget ? shown->widget->node() : nullptr;
            if (!node || !camera.sees(node->layer()) ||
                projection.toScreen(node->position()).z < projection.nearClip())
                continue;
            // The world painter gets its turn first, so that what it paints here lies beneath the
            // widget.
            if (const Ref<DrawCall>& call = shown->widget->drawCall())
                world.paintBefore(call->renderQueue());
            const Transform& place = node->world();
            const Vec2 origin = pixel(place.origin);
            // One unit along each of the node's axes becomes a step in pixels, which carries its
            // turn and scale onto the screen.
            painter.place({origin, pixel(place.origin + place.x) - origin,
                           pixel(place.origin + place.y) - origin});
            painter.setClip(clip);
            painter.setAlpha(shown->alpha);
            shown->widget->draw(painter);
        }
    }
    // The largest number lets the world painter finish what is still waiting after the last
    // widget.
    world.paintBefore(std::numeric_limits<int>::max());
}

}
