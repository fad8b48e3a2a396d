/*
 * Chooses a tab by running the click handler of its button, so the same things happen as on a tap.
 */
#include "ui/kit/choice_tabs.h"

void chooseTab(const AnyNode& grid, int32_t place)
{
    const auto tabs = shownRows<PageTab>(grid);
    if (place < 0 || place >= tabs.size())
        return;
    const Ref<Node> button = tabs[place]->ground_btn->node();
    button->events().click(button);
}
