#pragma once

#include "ui/kit/show_rows.h"

namespace engine {
class Panel;
}

// Belongs to the parent of a long list, and makes rows only for what is in view.
class LongRows : public Component {
public:
    static void show(const Ref<Node>& parent, const Ref<Node>& blueprint, int32_t count,
                     RowKeeper::Fill fill);

private:
    void spread(const Ref<Node>& blueprint);
    void follow();
    void fillRow(int32_t index);

    struct Row {
        Ref<Node> node;
        int32_t index = -1;  // the place in the list of the item that the row shows
    };
    std::vector<Row> rows_;
    Ref<Node> blueprint_;
    Ref<Panel> view_;
    Ref<Widget> room_;  // as high as all rows would be, for the scroll view
    Vec2 cell_;
    int32_t perLine_ = 1;
    int32_t count_ = 0;
    RowKeeper::Fill fill_;
};

// Shows a list of hundreds. It works like showRows, but only the rows in view exist, and each is
// filled when it comes into view. The parent stands in a scroll view, and its grid says how many
// rows stand in a line. The reader keeps his place in the list.
template<class Row, class Item, class Fill>
void showLongRows(const AnyNode& parent, const Ref<Row>& blueprint, const List<Item>& items,
                  Fill fill)
{
    LongRows::show(parent, AnyNode(blueprint), items.size(),
                   [fill, items = items.clone()](const Ref<Node>& row, int32_t index) {
                       if constexpr (std::invocable<const Fill&, Row&, Item&, int32_t>)
                           std::invoke(fill, *rowKinds::on<Row>(row), items[index], index);
                       else
                           std::invoke(fill, *rowKinds::on<Row>(row), items[index]);
                   });
}
