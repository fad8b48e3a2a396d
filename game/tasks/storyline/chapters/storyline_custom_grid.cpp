/*
 * Puts each child of a grid 1000 units left of its cell, at once or by a tween.
 */
#include "tasks/storyline/chapters/storyline_custom_grid.h"

#include "engine/widgets/tweener.h"

void StorylineCustomGrid::CustomReposition()
{
    reposition();
}

void StorylineCustomGrid::settle(const Ref<Node>& child, int index, Vec3 cell)
{
    constexpr Vec3 way{-1000, 0, 0};
    constexpr float near = 0.01f, secondsApart = 0.2f, slideSeconds = 0.5f;
    // In smooth mode a child that is not yet within 0.01 of its cell is left to the base grid.
    if (smooth && (pivot != Pivot::TopLeft || distance(child->localPosition(), cell) >= near))
        return Grid::settle(child, index, cell);
    const Ref<PositionTween> slide = child->component<PositionTween>();
    if (!slide)
        return child->setLocalPosition(cell + way);
    slide->from = cell;
    slide->to = cell + way;
    // Index 0 starts at once and index 3 after 0.6 seconds.
    slide->delay = secondsApart * float(index);
    slide->duration = slideSeconds;
    slide->toBeginning();
    slide->playForward();
}
