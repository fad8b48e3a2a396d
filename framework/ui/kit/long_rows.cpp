/*
 * Shows a long list with just enough row nodes to cover the view and two lines more. show() takes
 * the count and the fill function, spread() measures the cells and fits the number of rows, and
 * follow() places and fills them. After that, `clipMoved` calls follow() whenever the view moves.
 */
#include "ui/kit/long_rows.h"

#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/row_places.h"

void LongRows::show(const Ref<Node>& parent, const Ref<Node>& blueprint, int32_t count,
                    RowKeeper::Fill fill)
{
    auto list = parent->component<LongRows>();
    if (!list)
        list = parent->add<LongRows>();
    list->count_ = count;
    list->fill_ = std::move(fill);
    list->spread(blueprint);
    list->follow();

    const auto scroll = parent->above<ScrollView>();
    scroll->confine(true);
    scroll->updateBars();
}

void LongRows::spread(const Ref<Node>& blueprint)
{
    // Done once for each parent. The grid only lends its measures and is switched off, since
    // fillRow() places the rows itself.
    if (!view_) {
        const auto grid = node()->component<Grid>();
        grid->setEnabled(false);
        cell_ = {grid->cellWidth, grid->cellHeight};
        if (grid->arrangement == Grid::Arrangement::Horizontal)
            perLine_ = std::max(grid->perLine, 1);
        view_ = node()->above<Panel>();
        view_->clipMoved.add({this, &LongRows::follow});
        room_ = Node::create("room", node())->add<Widget>();
        room_->setPivot(Pivot::Top);
        // Row 0 has its centre at y 0, so the list begins half a cell higher.
        room_->node()->setLocalPosition({0, cell_.y / 2});
    }
    // Rounds up: 10 items with 3 in a line need (10 + 2) / 3 = 4 lines.
    const int32_t lines = (count_ + perLine_ - 1) / perLine_;
    room_->setSize(1, int(cell_.y * float(lines)));

    if (std::exchange(blueprint_, blueprint) != blueprint)
        for (const Row& row : std::exchange(rows_, {}))
            destroy(row.node);
    // A view 600 high with cells of 100 gets 6 + 2 = 8 lines, which also covers lines cut off at
    // either edge.
    const auto inView = (size_t(view_->finalClipRegion().w / cell_.y) + 2) * size_t(perLine_);
    const size_t needed = std::min(inView, size_t(count_));
    for (size_t i = needed; i < rows_.size(); ++i)
        destroy(rows_[i].node);
    rows_.resize(needed);
    for (Row& row : rows_) {
        if (!row.node)
            row.node = addRow(node(), blueprint);
        row.node->setActive(true);
        // Makes fillRow() fill the row again even at the same place, as the items may have
        // changed.
        row.index = -1;
    }
}

// Fills the rows in view. A row that leaves the view comes back at the other end.
void LongRows::follow()
{
    const Vec4 view = view_->finalClipRegion();
    const Vec3 top = view_->node()->toWorld({view.x, view.y + view.w / 2});
    const auto above = int32_t(std::floor(0.5f - node()->toLocal(top).y / cell_.y));
    const auto shown = int32_t(rows_.size());
    // There are never more rows than items, so the upper limit isn't negative. For an empty list
    // the loop doesn't run, and fillRow() never divides by 0.
    const int32_t first = std::clamp(above * perLine_, 0, count_ - shown);
    for (int32_t index = first; index < first + shown; ++index)
        fillRow(index);
}

void LongRows::fillRow(int32_t index)
{
    // With 8 rows, moving from items 0-7 to 1-8 gives item 8 the row of item 0; the other seven
    // keep theirs and aren't filled again.
    Row& row = rows_[size_t(index) % rows_.size()];
    if (std::exchange(row.index, index) == index)
        return;
    row.node->setLocalPosition(
        {cell_.x * float(index % perLine_), -cell_.y * float(index / perLine_)});
    guard("a row of " + blueprint_->name(), [&] { fill_(row.node, index); });
}
