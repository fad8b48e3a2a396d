/*
 * Turns clicks into scrolling, and decides in each late frame from the scroll bar which button is
 * shown.
 */
#include "ui/kit/scroll_arrows.h"

#include "core/ask_game.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/scroll.h"

void ScrollArrows::onCreate()
{
    up_btn->events().click = {Ref(this), [this] { scrollBy(-step); }};
    down_btn->events().click = {Ref(this), [this] { scrollBy(step); }};
}

void ScrollArrows::onLateFrame()
{
    const bool isLine = view->movement == ScrollView::Movement::Horizontal;
    const ScrollBar& bar = isLine ? *view->horizontalBar() : *view->verticalBar();
    // A bar size of 1 means that the whole list fits, so both buttons go.
    const bool isLonger = bar.barSize() < 1;
    up_btn->setActive(isLonger && bar.value() > 0.1f);
    down_btn->setActive(isLonger && bar.value() < 0.9f);
}

void ScrollArrows::scrollBy(float units)
{
    if (view->movement != ScrollView::Movement::Horizontal)
        return Game::scrollList(view, units);
    // A horizontal list moves against the sign of `units`, and is then held within its bounds.
    view->moveBy({-units, 0});
    view->confine(true);
}
