#pragma once

#include "core/time/answer_slot.h"

namespace InterMsg {
struct InterItem;
struct InterItemDef;
}

class HookController;

// Uses items of the bag for the hero. For auto-combat it drinks a potion, or buys one.
class ItemUser : public Object {
public:
    using Definitions = List<Ref<InterMsg::InterItemDef>>;

    explicit ItemUser(const Ref<HookController>& owner);
    static void UseItem(const Ref<InterMsg::InterItem>& it, int32_t useCount, int32_t systemID);

    void AutoUseQuickHpItem();  // drinks at most once in five seconds
    void AutoUseQuickMpItem();
    Definitions GetAllHpItem();  // the potions for the highest level first
    Definitions GetAllMpItem();
    static Definitions GetAllSubTypeItemDef(int32_t subType);

private:
    void drinkOrBuy(int32_t subType, uint32_t& lastTime, DeedSlot& ordering,
                    const Definitions& potions);

    Ref<HookController> controller;  // its mNowTime is the clock
    uint32_t mSpecialAutoHPLowTick = 0, mSpecialAutoMPLowTick = 0;
    DeedSlot orderingHealth, orderingMana;
    Definitions cacheHpItemList, cacheMpItemList;
};
