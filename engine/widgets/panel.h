#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

#include <array>

namespace engine {

class DrawCall;

enum class Clipping { None = 0, Soft = 3 };
enum class QueueMode { Automatic, Explicit };

// A layer of the interface: its widgets are drawn together, by their depth, and may be clipped.
class Panel : public Component {
public:
    float alpha() const { return alpha_; }
    void setAlpha(float alpha) { alpha_ = alpha; }
    int depth() const { return depth_; }  // among all panels
    void setDepth(int depth) { depth_ = depth; }
    int sortingOrder() const { return sortingOrder_; }  // counts before the depth
    void setSortingOrder(int order) { sortingOrder_ = order; }

    // Regions are centre x and y, width and height, around the panel's node.
    Clipping clipping() const { return clipping_; }
    void setClipping(Clipping clipping) { clipping_ = clipping; }
    Vec4 baseClipRegion() const { return baseClipRegion_; }
    void setBaseClipRegion(Vec4 region);
    Vec2 clipOffset() const { return clipOffset_; }  // how far a scroll view has moved the region
    void setClipOffset(Vec2 offset);
    // The base region, moved by the offset. Without clipping it is the whole screen.
    Vec4 finalClipRegion() const;
    Vec2 clipSoftness() const { return clipSoftness_; }
    void setClipSoftness(Vec2 softness) { clipSoftness_ = softness; }

    // How the panel's draw calls are numbered. Automatic numbers follow those of the panel drawn
    // before, explicit ones begin with `startQueue`.
    QueueMode queueMode() const { return queueMode_; }
    void setQueueMode(QueueMode mode) { queueMode_ = mode; }
    int startQueue() const { return startQueue_; }
    void setStartQueue(int queue) { startQueue_ = queue; }

    Event<> refreshRenderQueue;  // each frame, once this panel's draw calls have their numbers
    Event<> clipMoved;

    // Returns the corners of the final clip region in the world, clockwise from the lower left one.
    std::array<Vec3, 4> worldCorners() const;
    // Returns whether a point lies inside the panel's clip, and those of all panels above.
    bool shows(Vec3 worldPoint) const;

protected:
    void onEnable() override;
    void onDisable() override;

private:
    friend class DrawList;

    float alpha_ = 1;
    int depth_ = 0, sortingOrder_ = 0;
    Clipping clipping_ = Clipping::None;
    Vec4 baseClipRegion_{0, 0, 300, 200};
    Vec2 clipOffset_, clipSoftness_{4, 4};
    QueueMode queueMode_ = QueueMode::Automatic;
    int startQueue_ = 3000;
    Fresh<List<Ref<DrawCall>>> drawCalls_;
};

// The root of the interface. It makes `manualHeight` interface units as high as the screen.
class Root : public Component {
public:
    int manualHeight = 720;
    int activeHeight() const { return manualHeight; }
    static float pixelsPerUnit();  // 1 without an interface

protected:
    void onCreate() override;
    void onLateFrame() override { scaleNode(); }

private:
    void scaleNode();

    static inline Ref<Root> instance_;
};

enum class Side { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Centre };

// Keeps its node at a side of the screen.
class ScreenAnchor : public Component {
public:
    Side side = Side::Centre;
    Vec2 offset;  // interface units

    void place();

protected:
    void onEnable() override { place(); }
    int frameOrder() const override { return 100; }
    void onLateFrame() override { place(); }
};

}
