#pragma once

#include "engine/names.h"

namespace engine {
class Renderer;
}

// Sets the order in which the renderer is drawn, whatever its position is.
class PirrowSortingObject : public Component {
public:
    bool isAllowCustom = false;
    int32_t sortIndex = 0;
    int32_t curIndex = 0;
    bool isChild = false;
    Ref<Renderer> r;  // if none is given, the one on its own node

protected:
    void onStart() override;
};
