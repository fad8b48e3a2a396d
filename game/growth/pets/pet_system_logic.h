#pragma once

#include "core/model_manager.h"

namespace InterMsg {
struct InterItem;
}
struct pet_equip_main_attrDB;

namespace LogicLibrary {

// Of pets, so far only what their equipment gives.
class PetSystemLogic : public ModelBase {
public:
    // At so many upgrades, or for -1 at the piece's own.
    Ref<pet_equip_main_attrDB> Get_pet_equip_main_attrDB(const Ref<InterMsg::InterItem>& item,
                                                         int32_t upgradeCount);
};

}
