#pragma once

#include "engine/names.h"
#include "engine/widgets/list.h"

// A grid whose children come to rest far to the left of their cells. Those with a position tween
// slide there from their cells, one after another.
class StorylineCustomGrid : public Grid {
public:
    void CustomReposition();

protected:
    void settle(const Ref<Node>& child, int index, Vec3 cell) override;
};
