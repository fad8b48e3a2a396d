/*
 * Adds rows to lists and scrolls lists back.
 */
#include "ui/kit/row_places.h"

#include "core/global.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

Ref<Node> addRow(const Ref<Node>& parent, const Ref<Node>& blueprint)
{
    const Ref<Node> row = Global::AddWidget(parent, blueprint);
    // With the surrounding panel at depth 10, a list at 3 rises to 11 and one at 15 stays.
    if (const auto around = parent->above<Panel>())
        for (const Ref<Panel>& list : row->allBelow<Panel>(true))
            list->setDepth(std::max(list->depth(), around->depth() + 1));
    return row;
}

void returnToStart(const AnyNode& grid)
{
    const auto view = grid->above<ScrollView>();
    // Ends a scroll that is still going on before the view is moved.
    view->stop();
    view->moveBy(view->node()->component<Panel>()->clipOffset());
}
