#pragma once

#include "core/time/answer_slot.h"
#include "equipment/growth/growth_rows.h"

// One of the six places around the mount. What its mark offers, a tap wears.
class MountWornSlot : public GrowthWornSlot {
public:
    void show(int32_t position, int32_t mountLevel);
    void WearOffered();
    void FindSource();  // of pieces, while it is empty

    Ref<Node> better_go, red_go;

private:
    void wear();

    Ref<InterMsg::InterItem> offered;
    DeedSlot wearing;
};
