#pragma once

#include "engine/names.h"
#include "engine/render/projection.h"
#include "engine/scene/node.h"

namespace engine {
class Panel;
}

// The view of the scene's and the interface's camera in this frame.
class HeadView {
public:
    HeadView(const Camera& scene, const Camera& interface);
    static std::optional<HeadView> now();  // none while the scene's camera is off

    // Returns the place of a head in the world of the interface, with the distance from the camera
    // as z. Returns none if the head is out of view.
    std::optional<Vec3> placeOf(Vec3 head) const;

private:
    Projection scene, interface;
    Vec3 eye, forward;
    float cameraFrontViewAngle;  // the cosine of half the angle of view
};

// A small panel that stays over the head of something on the map. The panels of nearer objects are
// in front.
class HeadFollower : public Component {
public:
    // The panel waits here while its object is out of view.
    static constexpr Vec3 farPos{10000, 10000, 0};

    // The id of the panel's object; 0 while the panel lies in the pool.
    uint32_t currentUserTempID = 0;
    Ref<Node> followTarget;
    Vec3 nameOffset;
    Ref<Panel> selfPanel;

protected:
    // Moves the panel over its object. Without a view, the scene's camera is off. With `fixedY` the
    // panel only moves sideways.
    void follow(const HeadView* view, std::optional<float> fixedY = {});

private:
    void moveTo(Vec3 place);
};
