/*
 * Places the children of a node, either once per request or continually as a view scrolls.
 * ChildLayout::reposition() collects the cells, lets Grid or Table place them, brings a scroll
 * view above up to date and then raises `repositioned`; repositionLater() queues this for the
 * frame's layout stage. WrapList works apart from that: it reuses a few rows, moving them by whole
 * rounds whenever the panel's clip region moves, and binds a row anew at its new index.
 */
#include "engine/widgets/list.h"

#include "engine/scene/scene.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/tweener.h"

#include <algorithm>

namespace engine {

namespace {

std::vector<Ref<ChildLayout>> requestedLayouts;

void layOutRequested()
{
    // The queue is emptied before the loop, so a request made while a layout runs goes into a new
    // queue instead of changing the one being walked.
    for (const Ref<ChildLayout>& layout : std::exchange(requestedLayouts, {}))
        if (layout)
            guard("a requested layout", [&] { layout->reposition(); });
}

// Initialising this constant registers the function for the frame's layout stage; the value itself
// carries nothing.
const bool laysOutInFrame = (App::addToFrame(App::Stage::Layout, layOutRequested), true);

float roundTo(float value, float step)
{
    // A step of 0 would divide by zero, so it leaves the value alone. With a step of 100, 130
    // becomes 100 and 170 becomes 200.
    return step > 0 ? std::nearbyint(value / step) * step : value;
}

}

List<Ref<Node>> ChildLayout::cells()
{
    List<Ref<Node>> cells = node()->children();
    if (hideInactive)
        cells.removeIf([](const Ref<Node>& child) { return !child->active(); });
    if (sorting == Sorting::Name)
        cells.sort([](const auto& a, const auto& b) { return a->name() < b->name(); });
    else if (sorting == Sorting::Custom)
        sortCells(cells);
    return cells;
}

void ChildLayout::reposition()
{
    // Cleared even if the layout is disabled. Otherwise repositionLater() would take it for queued
    // and ignore later requests.
    requested_ = false;
    if (!enabled())
        return;
    place(cells());
    if (const auto view = node()->above<ScrollView>()) {
        if (keepInPanel)
            view->confine(true);
        view->updateBars();
    }
    repositioned();
}

void ChildLayout::repositionLater()
{
    // The flag keeps repeated requests before the next reposition() from queueing the layout
    // again.
    if (!std::exchange(requested_, true))
        requestedLayouts.emplace_back(this);
}

// Expects positions that place() has just set, since each call shifts them further. A centred
// pivot and a size of 400 by 200 give a shift of -200 and +100.
void ChildLayout::alignToPivot(Vec2 size)
{
    const Vec2 offset = pivotOffset(pivot);
    const Vec3 shift{-size.x * offset.x, size.y * (1 - offset.y)};
    if (shift == Vec3())
        return;
    // A running spring gets its target moved; moving the child instead would let the spring pull
    // it back to the unshifted place.
    for (const Ref<Node>& child : node()->children())
        if (const auto spring = child->component<SpringMove>(); spring && spring->enabled())
            spring->target += shift;
        else
            child->setLocalPosition(child->localPosition() + shift);
}

void Grid::place(const List<Ref<Node>>& cells)
{
    int along = 0, line = 0, longest = 0, lines = 0;
    for (int i = 0; i < cells.size(); ++i) {
        settle(cells[i], i, cellAt(along, line, cells[i]->localPosition()));
        // These are the highest indices, not counts, so the size handed to alignToPivot() reaches
        // from the first cell's origin to the last one's. Five cells with three per line give 2
        // and 1.
        longest = std::max(longest, along);
        lines = std::max(lines, line);
        if (++along >= perLine && perLine > 0) {
            along = 0;
            line += rowsUp ? -1 : 1;
        }
    }
    const bool vertical = arrangement != Arrangement::Horizontal;
    alignToPivot({cellWidth * float(vertical ? lines : longest),
                  cellHeight * float(vertical ? longest : lines)});
    if (room > 0)
        fit(cells.size());
}

// Makes all cells smaller if there are more than `room`. The middle of the first cell stays where
// it is.
void Grid::fit(int shown)
{
    // Measures from the middle of the first cell to the far edge of the last, hence the half less.
    // If perLine is set, it counts lines, rounded up: 10 cells in threes make 4 lines, or 3.5.
    const auto span = [this](int cells) {
        return float(perLine > 0 ? (cells + perLine - 1) / perLine : cells) - 0.5f;
    };
    const float size = span(room) / span(std::max(shown, room));
    // Dividing by the factor set last time keeps repeated layouts from shrinking the node further.
    // With room for 5 and 9 shown the factor is 4.5 / 8.5 = 0.53; back at 5 it is 1 again.
    node()->setLocalScale(node()->localScale() * (size / std::exchange(fitted_, size)));
}

Vec3 Grid::cellAt(int along, int line, Vec3 present) const
{
    if (arrangement == Arrangement::SnapToCells)
        return {roundTo(present.x, cellWidth), roundTo(present.y, cellHeight), present.z};
    const bool vertical = arrangement == Arrangement::Vertical;
    return {cellWidth * float(vertical ? line : along),
            -cellHeight * float(vertical ? along : line), present.z};
}

void Grid::settle(const Ref<Node>& child, int, Vec3 cell)
{
    constexpr float strength = 15, near = 0.01f;
    // With another pivot, alignToPivot() still has to move the target, so the distance to the cell
    // says nothing yet about the way left to go.
    if (smooth && (pivot != Pivot::TopLeft || distance(child->localPosition(), cell) >= near))
        SpringMove::begin(child, cell, strength);
    else
        child->setLocalPosition(cell);
}

void Table::place(const List<Ref<Node>>& cells)
{
    // At least 1, because the column is found by a division with remainder.
    const size_t perRow = size_t(columns > 0 ? columns : std::max(cells.size(), 1));
    std::vector<Bounds> boxes, columnBoxes(perRow), rowBoxes;
    for (const Ref<Node>& cell : cells) {
        // The box is measured in the cell's own space, so the cell's scale has to be applied by
        // hand.
        Bounds box = widgetBounds(cell, cell, !hideInactive);
        box.least = box.least * cell->localScale();
        box.most = box.most * cell->localScale();
        const size_t column = boxes.size() % perRow;
        if (column == 0)
            rowBoxes.emplace_back();
        rowBoxes.back().include(box);
        columnBoxes[column].include(box);
        boxes.push_back(box);
    }

    const Vec2 align = pivotOffset(cellAlignment);
    Vec2 corner, whole;
    for (size_t i = 0; i < boxes.size(); ++i) {
        const Bounds& box = boxes[i];
        const Vec3 room{columnBoxes[i % perRow].size().x, rowBoxes[i / perRow].size().y};
        const Vec3 slack = room - box.size();
        // Subtracting the box's least x puts its left edge, not the node's origin, in place. A
        // cell 60 wide in a column of 100, aligned to the middle, moves 20 to the right.
        const float x = corner.x + padding.x + slack.x * align.x - box.least.x;
        const float y = upwards ? corner.y + padding.y + slack.y * align.y - box.least.y
                                : -corner.y - padding.y - slack.y * (1 - align.y) - box.most.y;
        const Ref<Node>& cell = cells[int(i)];
        cell->setLocalPosition({x, y, cell->localPosition().z});

        corner.x += room.x + 2 * padding.x;
        // Updated at each cell, so that a last row that isn't full still adds its height.
        whole = {std::max(whole.x, corner.x), corner.y + room.y + 2 * padding.y};
        if ((i + 1) % perRow == 0)
            corner = {0, whole.y};
    }
    alignToPivot(whole);
}

bool WrapList::horizontal() const
{
    const auto view = node()->above<ScrollView>();
    return view && view->movement == ScrollView::Movement::Horizontal;
}

int WrapList::indexOf(const Node& row) const
{
    // Rounded, so small errors in the position don't change the index: -299.9 with items of 100 is
    // -3.
    return int(std::lround(along(row.localPosition()) / float(itemSize)));
}

void WrapList::onStart()
{
    // The order matters: rows must be gathered before they are placed, and wrap() reads their
    // positions. It is called once here because clipMoved reports later moves only.
    gather();
    placeAll();
    followView();
    wrap();
}

void WrapList::gather()
{
    rows_ = node()->children();
    if (hideInactive)
        rows_.removeIf([](const Ref<Node>& row) { return !row->active(); });
}

void WrapList::placeAll()
{
    const int step = horizontal() ? 1 : -1;
    for (int i = 0; i < rows_.size(); ++i)
        putRow(i, i * step);
}

void WrapList::followView()
{
    if (const auto view = node()->above<ScrollView>())
        view->setList(this);
    if (const auto panel = node()->above<Panel>())
        panel->clipMoved.add({this, &WrapList::wrap});
}

void WrapList::wrap()
{
    const auto panel = node()->above<Panel>();
    if (!panel || rows_.empty())
        return;
    const Vec4 region = panel->finalClipRegion();
    const float middle = along(node()->toLocal(panel->node()->toWorld({region.x, region.y})));
    const int count = rows_.size();
    for (int i = 0; i < count; ++i) {
        const float fromMiddle = along(rows_[i]->localPosition()) - middle;
        // A row more than half the rows' total length from the middle of the view moves by that
        // whole length. With 10 rows of 100, one at 640 goes to -360. The rows together must be
        // longer than the view, or they would jump in sight.
        const int rounds = int(std::nearbyint(fromMiddle / float(itemSize * count)));
        const int index = indexOf(*rows_[i]) - rounds * count;
        // A row whose new index lies beyond the limits stays where it is, so the list ends there.
        if (rounds != 0 && within(index))
            putRow(i, index);
    }
}

void WrapList::putRow(int place, int index)
{
    const Ref<Node>& row = rows_[place];
    Vec3 position = row->localPosition();
    (horizontal() ? position.x : position.y) = float(index * itemSize);
    row->setLocalPosition(position);
    // A hidden row remains in rows_, so wrap() can bring it back later with an index inside the
    // limits.
    row->setActive(within(index));
    if (row->active())
        guard("a list's row", [&] { bind(row, place, index); });
}

Bounds WrapList::wholeRange(const Ref<Node>& relativeTo) const
{
    Bounds range;
    if (!limited() || rows_.empty())
        return range;
    // Takes the first row's box as the size of each row and moves it to both limits. From index
    // -2, limits of -9 and 0 with items of 100 mean moves of -700 and +200.
    const Bounds row = widgetBounds(relativeTo, rows_[0], true);
    const int here = indexOf(*rows_[0]);
    for (const int index : {minIndex, maxIndex}) {
        const float away = float((index - here) * itemSize);
        const Vec3 way = horizontal() ? Vec3(away, 0) : Vec3(0, away);
        Bounds moved = row;
        moved.least += way;
        moved.most += way;
        range.include(moved);
    }
    return range;
}

}
