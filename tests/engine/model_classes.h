#pragma once

#include "engine/render/renderer.h"

namespace engine {

struct DressingMark {
    Ref<Node> bone;
    Vec3 offset;
};

// A component like those that the game has on its models.
class Dressing : public Component {
public:
    List<Ref<Renderer>> renderers;
    List<DressingMark> marks;
};

}
