#pragma once

#include "core/time/answer_slot.h"
#include "equipment/growth/growth_rows.h"

// One of the six places for equipment around the mount. It marks that the bag has a better piece,
// and a tap on the mark puts that on.
class MountWornSlot : public GrowthWornSlot {
public:
    void show(int32_t position, int32_t mountLevel);
    void WearOffered();
    void FindSource();  // shows where to win pieces, if the place is empty

    Ref<Node> better_go, red_go;

private:
    void wear();

    Ref<InterMsg::InterItem> offered;
    DeedSlot wearing;
};
