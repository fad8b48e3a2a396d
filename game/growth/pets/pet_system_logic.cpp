#include "growth/pets/pet_system_logic.h"

#include "config/json_db.h"
#include "messages/Slave.h"
#include "tables/pet_baseDB.h"

namespace LogicLibrary {

const Slave::sSlaveExtraData& PetData::state() const
{
    return *sSlaveInfo->slaveExtraDataList;
}

void PetSystemLogic::Init()
{
    learnRows();
}

// Adds the pets of the table that aren't known yet. This also runs when the server sends all pets,
// since the tables may have been loaded after Init.
void PetSystemLogic::learnRows()
{
    for (const auto& [id, row, _] : JsonDB::pet_baseDBDict)
        if (!petDataDict.has(row->_id)) {
            const auto pet = make<PetData>();
            pet->pet_baseDB = row;
            petDataDict.set(row->_id, pet);
        }
}

void PetSystemLogic::Dipsose()
{
    petDataDict.clear();
}

}
