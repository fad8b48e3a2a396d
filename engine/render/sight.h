#pragma once

#include "engine/render/renderer.h"

namespace engine {

// What a camera sees at this moment, and the renderers that are there to be seen.
class Sight {
public:
    struct Seen {
        const Renderer* renderer;
        float depth;  // of its middle
    };

    static void add(Renderer& renderer);
    static void remove(Renderer& renderer);
    static void updateVisibility();  // tells those who come into a view or leave it

    explicit Sight(const Camera& camera);
    std::vector<Seen> renderers() const;
    bool has(const Renderer& renderer) const;
    std::optional<float> depthOf(const Bounds& box) const;  // none for what lies out of the view

    const Transform& eye() const { return eye_; }
    const Transform& toEye() const { return toEye_; }
    Vec2 half() const { return half_; }  // of the view; at depth 1 where it is a cone
    float farthest() const { return farthest_; }

private:
    static void tellOf(const Ref<Node>& node);
    bool canShow(const Renderer& renderer) const;  // wherever it is

    const Camera& camera_;
    Transform eye_, toEye_;
    Vec2 half_;
    float farthest_;
};

}
