#include "ui/kit/long_rows.h"

#include "core/global.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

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
    if (!view_) {
        const auto grid = node()->component<Grid>();
        grid->setEnabled(false);
        height_ = grid->cellHeight;
        view_ = node()->above<Panel>();
        view_->clipMoved.add({this, &LongRows::follow});
        room_ = Node::create("room", node())->add<Widget>();
        room_->setPivot(Pivot::Top);
        room_->node()->setLocalPosition({0, height_ / 2});
    }
    room_->setSize(1, int(height_ * float(count_)));

    if (std::exchange(blueprint_, blueprint) != blueprint)
        for (const Row& row : std::exchange(rows_, {}))
            destroy(row.node);
    const auto inView = size_t(view_->finalClipRegion().w / height_) + 2;
    const size_t needed = std::min(inView, size_t(count_));
    for (size_t i = needed; i < rows_.size(); ++i)
        destroy(rows_[i].node);
    rows_.resize(needed);
    for (Row& row : rows_) {
        if (!row.node)
            row.node = Global::AddWidget(node(), blueprint);
        row.node->setActive(true);
        row.index = -1;
    }
}

// A row that leaves the view comes back at its other end.
void LongRows::follow()
{
    const Vec4 view = view_->finalClipRegion();
    const Vec3 top = view_->node()->toWorld({view.x, view.y + view.w / 2});
    const auto above = int32_t(std::floor(0.5f - node()->toLocal(top).y / height_));
    const auto shown = int32_t(rows_.size());
    const int32_t first = std::clamp(above, 0, count_ - shown);
    for (int32_t index = first; index < first + shown; ++index)
        fillRow(index);
}

void LongRows::fillRow(int32_t index)
{
    Row& row = rows_[size_t(index) % rows_.size()];
    if (std::exchange(row.index, index) == index)
        return;
    row.node->setLocalPosition({0, -height_ * float(index)});
    guard("a row of " + blueprint_->name(), [&] { fill_(row.node, index); });
}
