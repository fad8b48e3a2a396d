#pragma once

#include "engine/names.h"

namespace engine {
class Renderer;
}

// Draws its renderer before or behind others, whatever their places are.
class PirrowSortingObject : public Component {
public:
    bool isAllowCustom = false;
    int32_t sortIndex = 0;
    int32_t curIndex = 0;
    bool isChild = false;
    Ref<Renderer> r;  // that of its own node where none is given

protected:
    void onStart() override;
};
