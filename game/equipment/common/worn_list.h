#pragma once

#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/window/equip_system_item_data.h"

// The list at the left of the forge's pages. It has the pieces that the hero wears, and below them
// his empty slots. A page has the field `Ref<WornList> wornList`, and its layout has a node of that
// name in the style wornList. A tap on a row posts "EquipSystem_Select_Equip" with an EquipChoice.
class WornList : public Component {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Test = std::function<bool(const Item&)>;
    using Fill = std::function<void(EquipSystemItemData& row, const Item& item)>;

    // Shows the rows, also anew after a change. `fill` completes the row of a worn piece, in which
    // the name stands already.
    void show(const List<int32_t>& positions, const Fill& fill = {});
    // Returns the pieces that a page chooses one after the other when it opens: the first one, and
    // then the first one with a red point if that is another.
    List<Item> firstChoices(const Test& hasRedPoint) const;

    // Returns false for a row in the list of another page.
    bool holds(const Ref<EquipSystemItemData>& row) const;
    // Answers a tap on a row: calls `work` with its piece, or marks the empty slot and calls
    // `clear`. Scripts may choose a piece without a row.
    void follow(const EquipChoice& choice, const std::function<void(const Item&)>& work,
                const std::function<void()>& clear);
    void mark(int32_t position);  // shows the row there as the chosen one
    bool isMarked(int32_t position) const { return position == marked; }
    void SetPage(int32_t position);  // scrolls the row of that position into view
    void showRedPoints(const Test& hasRedPoint);

    Ref<ScrollView> mScrollView;
    Ref<Grid> mGrid;
    Ref<EquipSystemItemData> rowBlueprint;

    Map<int32_t, Ref<EquipSystemItemData>> AllEquip;  // the rows of worn pieces, by position
    List<int32_t> NoWearEquip;

private:
    int32_t marked = EquipPos::none;
};
