/*
 * Turns the layout of the base table into a single column and animates the rows that have a
 * position tween. Rows without one are put in place directly.
 */
#include "ui/widgets/table_adapter.h"

#include "engine/widgets/tweener.h"

void UITableAdapter::Reposition()
{
    reposition();
}

// Puts the rows one below the other, whatever number of columns the table has.
void UITableAdapter::place(const List<Ref<Node>>& cells)
{
    // Noted before the base table moves the rows, so that rows with a tween can be put back and
    // don't jump to their targets before sliding.
    List<Vec3> present;
    for (const Ref<Node>& cell : cells)
        present.add(cell->localPosition());
    Table::place(cells);
    for (int i = 0; i < cells.size(); ++i) {
        const Vec3 target{0, cells[i]->localPosition().y};
        const auto tween = cells[i]->component<PositionTween>();
        cells[i]->setLocalPosition(tween ? present[i] : target);
        if (!tween)
            continue;
        tween->from = {};
        tween->to = target;
        tween->playForward();
    }
}

void UITableAdapter::CustomReposition()
{
    for (const Ref<Node>& cell : cells())
        if (const auto tween = cell->component<PositionTween>()) {
            // Stops a tween still running from the last layout and clears its ends; place then
            // sets the new target.
            tween->setEnabled(false);
            tween->from = tween->to = {};
        }
    Reposition();
}

void UITableAdapter::ResetZero()
{
    for (const Ref<Node>& cell : cells())
        if (const auto tween = cell->component<PositionTween>()) {
            tween->from = {};
            tween->playReverse();
        } else
            cell->setLocalPosition({});
}
