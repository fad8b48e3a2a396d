#pragma once

#include "engine/render/renderer.h"

namespace engine {

// What a camera sees at this moment. The static functions keep the enabled renderers, among which
// it looks.
class Sight {
public:
    struct Seen {
        const Renderer* renderer;
        float depth;  // that of the middle of its bounds
    };

    static void add(Renderer& renderer);
    static void remove(Renderer& renderer);
    static void updateVisibility();  // tells the nodes that come into view or leave it

    explicit Sight(const Camera& camera);
    std::vector<Seen> renderers() const;
    bool has(const Renderer& renderer) const;
    // Returns the depth of the box's middle, or none if the box is out of view.
    std::optional<float> depthOf(const Bounds& box) const;

    const Transform& eye() const { return eye_; }
    const Transform& toEye() const { return toEye_; }
    Vec2 half() const { return half_; }  // half the size of the view, in perspective at depth 1
    float farthest() const { return farthest_; }

private:
    static void tellOf(const Ref<Node>& node);
    bool canShow(const Renderer& renderer) const;  // whether it would be seen if it were in view

    const Camera& camera_;
    Transform eye_, toEye_;
    Vec2 half_;
    float farthest_;
};

}
