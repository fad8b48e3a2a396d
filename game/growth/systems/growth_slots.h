#pragma once

#include "core/time/answer_slot.h"
#include "equipment/growth/growth_rows.h"
#include "growth/systems/growth_part.h"

namespace engine {
class Grid;
}
struct ChangedItem;

// One of the six slots on a page. It shows the worn piece, and whether the bag has a better one.
class GrowthPageSlot : public GrowthWornSlot {
public:
    void show(int32_t position, PubItemUIType panel, const Ref<InterMsg::InterItem>& best);
    void WearBest();
    void FindSource();

    Ref<Node> better_go;  // shown if the bag has a better piece than the worn one

private:
    DeedSlot wearing;
};

// The equipment of a growth system, beside its model.
class GrowthSlots : public GrowthPart {
public:
    void FourSystemEquipRefresh();
    void DressEquip(int32_t position);  // puts on the best piece from the bag
    void ClickEquipEmpty();             // shows where pieces come from
    void ZBClick();                     // opens the system's equipment
    bool hasRedPoint() const;

    Ref<Grid> slot_grid;
    Ref<GrowthPageSlot> slot_pref;

protected:
    void onCreate() override;

private:
    void Process_Item_Change(const ChangedItem& change);
    // place: a map with "tag" and "clickpos" for the equipment panel, or nothing.
    void ShowFourSystemEquipPanel(const Value& place);
    Ref<InterMsg::InterItem> bestFor(int32_t position) const;

    RefreshSlot refresh{this, &GrowthSlots::FourSystemEquipRefresh};
};
