#pragma once

#include "engine/base/callback.h"
#include "engine/widgets/list.h"
#include "ui/kit/any_node.h"

// How a long list is filled: so many rows in each frame, the first ones at once.
struct RowPace {
    int32_t perFrame = 0;  // 0: all rows at once
    Callback<> done;       // runs when all rows are filled, unless a newer run has ended this one
};

// Belongs to the parent of rows, and keeps the rows to use them again.
class RowKeeper : public Component {
public:
    using Fill = std::function<void(const Ref<Node>& row, int32_t index)>;

    static void show(const Ref<Node>& parent, const Ref<Node>& blueprint, int32_t count, Fill fill,
                     const RowPace& pace);
    static List<Ref<Node>> shownBelow(const Ref<Node>& parent);

protected:
    void onFrame() override;

private:
    struct Run {
        int32_t count, next;
        Fill fill;
        RowPace pace;
    };

    void use(const Ref<Node>& blueprint);
    void advance();
    Ref<Node> rowAt(int32_t index);

    Ref<Node> blueprint_;
    List<Ref<Node>> rows_;
    int32_t count_ = 0;
    std::shared_ptr<Run> run_;
};

namespace rowKinds {

// The class of a row: the one that the caller names, or else that of the method that fills the row,
// or else that of the blueprint.
template<class Asked, class Blueprint, class Fill>
struct Of : std::conditional<std::is_void_v<Asked>, Blueprint, Asked> {};
template<class Blueprint, class Method, class Class>
struct Of<void, Blueprint, Method Class::*> : std::type_identity<Class> {};

template<class Row>
Ref<Row> on(const Ref<Node>& node)
{
    if constexpr (std::same_as<Row, Node>)
        return node;
    else
        return node->component<Row>();
}

}

// The rows that the parent shows, in their order.
template<class Row = Node>
List<Ref<Row>> shownRows(const AnyNode& parent)
{
    List<Ref<Row>> rows;
    for (const Ref<Node>& node : RowKeeper::shownBelow(parent))
        rows.add(rowKinds::on<Row>(node));
    return rows;
}

// Shows one row for each item, in their order. Earlier rows are used again, missing ones are copied
// from the blueprint, the rest is hidden, and the parent's grid or table lays them out. `fill` is a
// method of the row or a function of a `Row&`; it gets the item and, if it takes two parameters,
// the index.
template<class Asked = void, class Blueprint, class Item, class Fill>
void showRows(const AnyNode& parent, const Ref<Blueprint>& blueprint, const List<Item>& items,
              Fill fill, const RowPace& pace = {})
{
    using Row = typename rowKinds::Of<Asked, Blueprint, Fill>::type;
    const auto fillOne = [fill, items = pace.perFrame > 0 ? items.clone() : items](
                             const Ref<Node>& node, int32_t index) {
        Row& row = *rowKinds::on<Row>(node);
        if constexpr (std::invocable<const Fill&, Row&, Item&, int32_t>)
            std::invoke(fill, row, items[index], index);
        else
            std::invoke(fill, row, items[index]);
    };
    RowKeeper::show(parent, AnyNode(blueprint), items.size(), fillOne, pace);
}

// Shows so many rows, and returns them for the caller to fill.
template<class Asked = void, class Blueprint>
auto showRows(const AnyNode& parent, const Ref<Blueprint>& blueprint, int32_t count)
{
    RowKeeper::show(parent, AnyNode(blueprint), count, nullptr, {});
    return shownRows<typename rowKinds::Of<Asked, Blueprint, void>::type>(parent);
}
