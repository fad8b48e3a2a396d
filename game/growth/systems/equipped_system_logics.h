#pragma once

#include "growth/systems/growth_system_logic.h"

namespace InterMsg {
struct InterItem;
}
namespace upgrade {
struct upgraderesult;
}

namespace LogicLibrary {

// The base of the logics of systems without skills. Their pages ask growthEquipment about pieces;
// the functions here are for scripts.
class EquippedSystemLogic : public GrowthSystemLogic {
public:
    void OnUpgradeEquipResult(const Ref<upgrade::upgraderesult>& result);

    // Returns the best piece in the bag for a slot, or none if the worn one is as good.
    Ref<InterMsg::InterItem> CheckBetterEquip(int32_t equipPos) const;
    int32_t GetEquipStar(int32_t itemID, int32_t upgradeLevel) const;
    bool CheckEquipPosStatus(int32_t equipPos) const;  // whether a piece is worn there
    bool CheckMaxLevel(int32_t itemID, int32_t upgradeLevel) const;

protected:
    using GrowthSystemLogic::GrowthSystemLogic;
};

class HorseSystemLogic : public EquippedSystemLogic {
public:
    HorseSystemLogic() : EquippedSystemLogic("HorseSystemLogic") {}
    Text GetHorseTitleName(int32_t equipPos) const;  // the name of a slot
};

class JadeSystemLogic : public EquippedSystemLogic {
public:
    JadeSystemLogic() : EquippedSystemLogic("JadeSystemLogic") {}
};

class PifengSystemLogic : public EquippedSystemLogic {
public:
    PifengSystemLogic() : EquippedSystemLogic("PifengSystemLogic") {}
};

class TrumpSystemLogic : public EquippedSystemLogic {
public:
    TrumpSystemLogic() : EquippedSystemLogic("TrumpSystemLogic") {}
};

}
