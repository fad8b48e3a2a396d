#pragma once

#include "engine/render/renderer.h"

namespace engine {

struct DressingMark {
    Ref<Node> bone;
    Vec3 offset;
};

// A component of a model, as the game has them.
class Dressing : public Component {
public:
    List<Ref<Renderer>> renderers;
    List<DressingMark> marks;
};

}
