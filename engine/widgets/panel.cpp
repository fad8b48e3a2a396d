/*
 * Defines the visible region of interface panels and fits the interface to the screen. A panel's
 * clip region is its base region moved by an offset; changing either raises clipMoved, which
 * scrolling lists listen to. Root scales its node so that manualHeight units fill a fixed view
 * height, and ScreenAnchor uses the same units to hold a node at a side of the screen.
 */
#include "engine/widgets/panel.h"

#include "engine/platform/device.h"
#include "engine/render/draw_list.h"
#include "engine/scene/camera.h"
#include "engine/scene/node.h"

namespace engine {

void Panel::setBaseClipRegion(Vec4 region)
{
    // An unchanged region raises no event. The new one is stored first, so listeners already read
    // it.
    if (region != baseClipRegion_) {
        baseClipRegion_ = region;
        clipMoved();
    }
}

void Panel::setClipOffset(Vec2 offset)
{
    if (offset != clipOffset_) {
        clipOffset_ = offset;
        clipMoved();
    }
}

Vec4 Panel::finalClipRegion() const
{
    if (clipping_ == Clipping::None) {
        const Ref<Root> root = node()->above<Root>();
        const float height = float(root ? root->activeHeight() : Device::screenHeight());
        // The width follows from the screen's shape: 720 units of height on a 1920 by 1080 screen
        // give 1280. Without a root the height is in pixels.
        return {0, 0, height * float(Device::screenWidth()) / float(Device::screenHeight()),
                height};
    }
    return {baseClipRegion_.x + clipOffset_.x, baseClipRegion_.y + clipOffset_.y, baseClipRegion_.z,
            baseClipRegion_.w};
}

std::array<Vec3, 4> Panel::worldCorners() const
{
    const Vec4 region = finalClipRegion();
    const float left = region.x - region.z / 2, right = region.x + region.z / 2;
    const float bottom = region.y - region.w / 2, top = region.y + region.w / 2;
    const Transform& world = node()->world();
    return {world.point({left, bottom}), world.point({left, top}), world.point({right, top}),
            world.point({right, bottom})};
}

bool Panel::shows(Vec3 worldPoint) const
{
    // Each panel tests the point in its own space. One without clipping lets it pass, but the
    // panels above it still count. A point on the edge is inside.
    for (const Panel* panel = this; panel;) {
        const Vec4 region = panel->finalClipRegion();
        const Vec3 local = panel->node()->toLocal(worldPoint);
        if (panel->clipping_ != Clipping::None && (std::abs(local.x - region.x) > region.z / 2 ||
                                                   std::abs(local.y - region.y) > region.w / 2))
            return false;
        // Going on from the parent keeps the loop from finding the same panel again.
        const Ref<Node> above = panel->node()->parent();
        panel = above ? above->above<Panel>().get() : nullptr;
    }
    return true;
}

void Panel::onEnable()
{
    // The draw list is given the panel itself, so onDisable() has to take it out again.
    DrawList::current().add(*this);
}

void Panel::onDisable()
{
    DrawList::current().remove(*this);
}

// World units that the interface camera sees from bottom to top, at the normal zoom.
static constexpr float normalView = 300;

void Root::onCreate()
{
    // pixelsPerUnit() is static and finds the root through this; the root created last counts.
    instance_ = this;
    scaleNode();
}

float Root::pixelsPerUnit()
{
    // A screen 1080 pixels high and 720 units give 1.5.
    return instance_ ? float(Device::screenHeight()) / float(instance_->activeHeight()) : 1;
}

void Root::scaleNode()
{
    // 720 units give 300 / 720 = 0.417. The lower bound of 1 prevents a division by zero.
    const float scale = normalView / float(std::max(manualHeight, 1));
    if (node()->localScale().x != scale)
        node()->setLocalScale({scale, scale, scale});
}

void ScreenAnchor::place()
{
    const Ref<Root> root = node()->above<Root>();
    if (!root)
        return;
    // How far the side lies from the middle, in halves of the screen.
    static constexpr Vec2 sides[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1},
                                     {1, 0},   {1, -1}, {0, -1}, {0, 0}};
    const Ref<Camera> camera = Camera::forLayer(node()->layer());
    // orthographicSize is half the height seen, so 150 means a zoom of 1, and 300 places the node
    // twice as far out.
    const float zoom =
        camera && camera->orthographic ? 2 * camera->orthographicSize / normalView : 1;
    const float halfHeight = zoom * float(root->activeHeight()) / 2;
    const float halfWidth =
        halfHeight * float(Device::screenWidth()) / float(Device::screenHeight());
    // The table is indexed by the enum's value, so its entries must keep the order of Side.
    const Vec2 at = sides[int(side)];
    const Vec3 place{at.x * halfWidth + offset.x, at.y * halfHeight + offset.y};
    const Vec3 target = root->node()->toWorld(place);
    // Runs each frame, so the node is only touched if it is noticeably off its place.
    if (distance(node()->position(), target) > 1e-4f)
        node()->setPosition(target);
}

}
