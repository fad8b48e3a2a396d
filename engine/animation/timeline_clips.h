#pragma once

#include "engine/animation/timeline.h"
#include "engine/base/math.h"

namespace engine {

// Plays an animation clip on the model that is bound to its track.
class PoseClip : public ClipAsset {
public:
    Text clip;
    Ref<Node> clips;  // the model file that has the clip; none means the bound model itself
    bool loop = false;

    Ref<ClipBehaviour> createBehaviour() override;
};

// Moves the node that is bound to its track, within that node's parent.
class MoveClip : public ClipAsset {
public:
    Vec3 from, to;
    Vec3 lookAt;  // the place that the node faces on its way; all 0 leaves it turned as it is
    bool smooth = true;  // starts and stops gently

    Ref<ClipBehaviour> createBehaviour() override;
};

}
