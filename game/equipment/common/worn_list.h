#pragma once

#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/window/equip_system_item_data.h"

// The list at the left of the forge's pages: what the hero wears, then his empty slots. A page has
// the field `Ref<WornList> wornList`, the layout `wornList: {style: wornList}`, and hears of a tap
// by "EquipSystem_Select_Equip", an EquipChoice.
class WornList : public Component {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Test = std::function<bool(const Item&)>;
    using Fill = std::function<void(EquipSystemItemData& row, const Item& item)>;

    // Also after a change. `fill` writes the row of a worn piece, which has its name already.
    void show(const List<int32_t>& positions, const Fill& fill = {});
    // What a page selects when it opens, in this order: the first piece, and the first one that
    // can be worked on if that is another.
    List<Item> firstChoices(const Test& hasRedPoint) const;

    bool holds(const Ref<EquipSystemItemData>& row) const;  // another page's doesn't
    // After a tap: works on the piece of its row, or marks the empty slot and clears the bench.
    void follow(const EquipChoice& choice, const std::function<void(const Item&)>& work,
                const std::function<void()>& clear);
    void mark(int32_t position);  // as the chosen one
    bool isMarked(int32_t position) const { return position == marked; }
    void SetPage(int32_t position);  // scrolls its row into view
    void showRedPoints(const Test& hasRedPoint);

    Ref<ScrollView> mScrollView;
    Ref<Grid> mGrid;
    Ref<EquipSystemItemData> rowBlueprint;

    Map<int32_t, Ref<EquipSystemItemData>> AllEquip;  // the rows of worn pieces, by position
    List<int32_t> NoWearEquip;

private:
    int32_t marked = EquipPos::none;
};
