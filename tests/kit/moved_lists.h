#pragma once

#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

// Returns how far the lists around these grids are moved from their starts.
inline std::vector<Vec2> waysOf(const List<Ref<Grid>>& grids)
{
    std::vector<Vec2> ways;
    for (const Ref<Grid>& grid : grids)
        ways.push_back(grid->node()->above<Panel>()->clipOffset());
    return ways;
}

inline void moveLists(const List<Ref<Grid>>& grids)
{
    for (const Ref<Grid>& grid : grids)
        grid->node()->above<ScrollView>()->moveBy({-50, 50});
}
