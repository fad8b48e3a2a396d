#include "ui/kit/show_rows.h"

#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/row_places.h"

// Moves a scroll view back to the rows. After a longer list it might show nothing now, and rows
// that come into an empty list begin at its start.
static void returnToRows(const Node& parent)
{
    const auto view = parent.parent() ? parent.parent()->component<ScrollView>() : nullptr;
    if (view && view->node()->component<Panel>()->clipOffset() != Vec2())
        view->confine(true);
}

void RowKeeper::show(const Ref<Node>& parent, const Ref<Node>& blueprint, int32_t count, Fill fill,
                     const RowPace& pace)
{
    auto keeper = parent->component<RowKeeper>();
    if (!keeper)
        keeper = parent->add<RowKeeper>();
    keeper->use(blueprint);
    keeper->count_ = std::max(count, 0);
    for (int32_t i = keeper->count_; i < keeper->rows_.size(); ++i)
        keeper->rows_[i]->setActive(false);
    keeper->run_ = std::make_shared<Run>(Run{keeper->count_, 0, std::move(fill), pace});
    keeper->advance();
}

// Rows that are being destroyed are left out, unless the whole window is closing: an answer may
// come in that very frame, when all rows are being destroyed.
List<Ref<Node>> RowKeeper::shownBelow(const Ref<Node>& parent)
{
    List<Ref<Node>> shown;
    const bool isClosing = parent->dying();
    if (const auto keeper = parent->component<RowKeeper>())
        for (int32_t i = 0; i < std::min(keeper->count_, keeper->rows_.size()); ++i)
            if (keeper->rows_[i] && (isClosing || !keeper->rows_[i]->dying()))
                shown.add(keeper->rows_[i]);
    return shown;
}

void RowKeeper::onFrame()
{
    if (run_)
        return advance();
    returnToRows(*node());
    setEnabled(false);
}

// Destroys the rows of another blueprint. Rows that somebody has destroyed or taken away are
// forgotten.
void RowKeeper::use(const Ref<Node>& blueprint)
{
    rows_.removeIf(
        [this](const Ref<Node>& row) { return !row || row->dying() || row->parent() != node(); });
    if (std::exchange(blueprint_, blueprint) == blueprint)
        return;
    for (const Ref<Node>& row : std::exchange(rows_, {}))
        destroy(row);
}

void RowKeeper::advance()
{
    const std::shared_ptr<Run> run = run_;
    for (int32_t left = run->pace.perFrame > 0 ? run->pace.perFrame : run->count;
         left > 0 && run->next < run->count; --left) {
        const int32_t index = run->next++;
        const Ref<Node> row = rowAt(index);
        if (run->fill)
            guard("a row of " + blueprint_->name(), [&] { run->fill(row, index); });
        if (run != run_)  // filling the row has started a newer run
            return;
    }
    if (const auto layout = node()->component<ChildLayout>())
        layout->reposition();
    const bool isDone = run->next == run->count, isShorter = run->count < rows_.size();
    const bool isInSight = node()->activeInTree();
    // A hidden list can't be moved back to its rows yet, so onFrame does it when the list is shown.
    setEnabled(!isDone || (isShorter && !isInSight));
    if (isDone) {
        if (isShorter && isInSight)
            returnToRows(*node());
        run_.reset();
        run->pace.done();
    }
}

Ref<Node> RowKeeper::rowAt(int32_t index)
{
    if (index == rows_.size())
        rows_.add(addRow(node(), blueprint_));
    rows_[index]->setActive(true);
    return rows_[index];
}
