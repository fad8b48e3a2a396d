#pragma once

#include "growth/systems/growth_system_logic.h"

namespace InterMsg {
struct InterItem;
}
namespace upgrade {
struct upgraderesult;
}

namespace LogicLibrary {

// The receivers of systems without skills. Their pages leave the equipment to growthEquipment;
// what is asked here serves scripts.
class EquippedSystemLogic : public GrowthSystemLogic {
public:
    void OnUpgradeEquipResult(const Ref<upgrade::upgraderesult>& result);

    Ref<InterMsg::InterItem> CheckBetterEquip(int32_t equipPos) const;  // none for none
    int32_t GetEquipStar(int32_t itemID, int32_t upgradeLevel) const;
    bool CheckEquipPosStatus(int32_t equipPos) const;  // whether something is worn there
    bool CheckMaxLevel(int32_t itemID, int32_t upgradeLevel) const;

protected:
    using GrowthSystemLogic::GrowthSystemLogic;
};

class HorseSystemLogic : public EquippedSystemLogic {
public:
    HorseSystemLogic() : EquippedSystemLogic("HorseSystemLogic") {}
    Text GetHorseTitleName(int32_t equipPos) const;  // of a slot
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
