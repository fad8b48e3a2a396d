#pragma once

#include "engine/scene/node.h"
#include "engine/widgets/widget.h"

namespace engine {

// Places the children of its node, in their order.
class ChildLayout : public Component {
public:
    enum class Sorting {
        ChildOrder,
        Name,    // character by character, so numbers need zeros before them: "0007_1300"
        Custom,  // as sortCells does it
    };

    Sorting sorting = Sorting::ChildOrder;
    Pivot pivot = Pivot::TopLeft;  // the point of the whole layout that stands on the node
    bool keepInPanel = false;
    bool hideInactive = true;  // hidden children take no cell

    Event<> repositioned;

    void reposition();
    void repositionLater();  // before this frame is drawn
    List<Ref<Node>> cells();
    int indexOf(const Ref<Node>& child) { return cells().indexOf(child); }

protected:
    virtual void place(const List<Ref<Node>>& cells) = 0;
    virtual void sortCells(List<Ref<Node>>& cells) {}
    void onStart() override { reposition(); }

    // Moves all children from an area to the right of the node and below it, so that the pivot of
    // this area stands on the node.
    void alignToPivot(Vec2 size);

private:
    bool requested_ = false;
};

// Places the children in cells of one size.
class Grid : public ChildLayout {
public:
    enum class Arrangement {
        Horizontal,   // line by line
        Vertical,     // column by column
        SnapToCells,  // each child to the cell nearest to it
    };

    Arrangement arrangement = Arrangement::Horizontal;
    int perLine = 0;  // 0: any number
    // With more cells than this, all are drawn smaller. 0 means any number, and -1 that the layout
    // doesn't say.
    int room = -1;
    float cellWidth = 200, cellHeight = 200;
    bool rowsUp = false;
    bool smooth = false;  // children glide to their cells

protected:
    void place(const List<Ref<Node>>& cells) override;
    // Brings one child to its cell.
    virtual void settle(const Ref<Node>& child, int index, Vec3 cell);

private:
    Vec3 cellAt(int along, int line, Vec3 present) const;
    void fit(int shown);

    float fitted_ = 1;  // the part of the node's scale that fit() has set
};

// Places the children in rows and columns that are as large as what they hold.
class Table : public ChildLayout {
public:
    int columns = 0;  // 0: all in one row
    bool upwards = false;
    Vec2 padding;  // on each side of a cell
    Pivot cellAlignment = Pivot::TopLeft;

protected:
    void place(const List<Ref<Node>>& cells) override;
};

// A list of any length that needs nodes for a few rows only. A row that leaves the view comes back
// at the other end, where `bind` fills it anew. Its index follows from its place: 0 at the node,
// more above it or to its right, and -1, -2 and so on below it.
class WrapList : public Component {
public:
    int itemSize = 100;
    int minIndex = 0, maxIndex = 0;      // the limits of the index; equal ones mean none
    bool hideInactive = false;           // hidden children are no rows
    Callback<Ref<Node>, int, int> bind;  // row, its place among the rows, its index

    int indexOf(const Node& row) const;
    bool limited() const { return minIndex != maxIndex; }
    // Returns the box around all rows of the list, in the space of a node above. It includes the
    // rows that have no node at the moment.
    Bounds wholeRange(const Ref<Node>& relativeTo) const;

protected:
    void onStart() override;
    virtual void gather();    // collects the rows in their order
    virtual void placeAll();  // places the rows side by side and binds each

    void followView();
    void wrap();
    // Places a row and binds it, or hides it if it is beyond the limits.
    void putRow(int place, int index);

    List<Ref<Node>> rows_;

private:
    bool within(int index) const { return !limited() || (index >= minIndex && index <= maxIndex); }
    bool horizontal() const;
    float along(Vec3 position) const { return horizontal() ? position.x : position.y; }
};

}
