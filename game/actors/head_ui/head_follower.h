#pragma once

#include "engine/names.h"
#include "engine/render/projection.h"
#include "engine/scene/node.h"

namespace engine {
class Panel;
}

// How the two cameras stand in this frame: worked out once for all that floats over heads.
class HeadView {
public:
    HeadView(const Camera& scene, const Camera& interface);

    // In the world of the interface, with the distance as z. None outside the cone of the view.
    std::optional<Vec3> placeOf(Vec3 head) const;

private:
    Projection scene, interface;
    Vec3 eye, forward;
    float cameraFrontViewAngle;  // the cosine of half the cone
};

// A small panel that keeps over the head of something on the map, the nearer one in front.
class HeadFollower : public Component {
public:
    static constexpr Vec3 farPos{10000, 10000,
                                 0};  // where it waits while its object is out of view

    uint32_t currentUserTempID = 0;  // of its object; 0 while it lies in the pool
    Ref<Node> followTarget;
    Vec3 nameOffset;
    Ref<Panel> selfPanel;

protected:
    // Without a view the scene camera is off. With `fixedY` it follows from side to side only.
    void follow(const HeadView* view, std::optional<float> fixedY = {});

private:
    void moveTo(Vec3 place);
};
