/*
 * Fills a row's reward grid and ties its scroll view to the list around it.
 */
#include "items/recycle/row_rewards.h"

#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

void showRewardsInRow(const AnyNode& grid, const Rewards& rewards, const IconLook& look)
{
    const Ref<ScrollView> own = grid->above<ScrollView>();
    const Ref<ScrollView> list = own->node()->parent()->above<ScrollView>();
    showRewards(grid, rewards, [&](ItemParam& icon) {
        icon.secondScrollView = list;
        if (look)
            look(icon);
    });
    // One above the list: a list at depth 5 puts the rewards at 6.
    if (list)
        own->node()->component<Panel>()->setDepth(list->node()->component<Panel>()->depth() + 1);
}
