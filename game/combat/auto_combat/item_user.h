#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}

// Uses items of the bag for the hero.
class ItemUser : public Object {
public:
    static void UseItem(const Ref<InterMsg::InterItem>& it, int32_t useCount, int32_t systemID);
};
