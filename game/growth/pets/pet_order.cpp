#include "config/json_db.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"

namespace LogicLibrary {

template<class Key>
static int32_t compare(const Key& left, const Key& right)
{
    return left < right ? -1 : right < left ? 1 : 0;
}

// Puts the pets that can be hatched now first, then those that the player has, and then the rest.
// Among the rest, pets of which he has an egg come first.
static auto placeOf(const PetData& pet)
{
    enum Group { Hatchable, Owned, Missing };
    const pet_baseDB& row = *pet.pet_baseDB;
    if (pet.isOwned()) {
        const Slave::sSlaveExtraData& state = pet.state();
        return std::tuple(Owned, -state.nState, -row._quality, -state.nCE, row._id);
    }
    const int32_t hasEgg = InterMsg::InterItemDef::GetItemNumInBag(row._egg_id) > 0;
    return std::tuple(petRules::hasEggs(row) ? Hatchable : Missing, -hasEgg, -row._quality,
                      int64_t(0), row._id);
}

int32_t PetSystemLogic::SortedPetInfoFunc(const Ref<PetData>& left, const Ref<PetData>& right)
{
    return compare(placeOf(*left), placeOf(*right));
}

static auto placeOf(const InterMsg::InterItem& piece)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(piece.mTypeID);
    return std::tuple(-piece.mPetUpgradeCount, row ? -row->_quality : 0, row ? -row->_sub_type : 0);
}

int32_t PetSystemLogic::SortedPetBagFunc(const Ref<InterMsg::InterItem>& left,
                                         const Ref<InterMsg::InterItem>& right)
{
    return compare(placeOf(*left), placeOf(*right));
}

}
