/*
 * Takes in the server's replies about pets, writes them into the pets' records and usually tells
 * listeners through MsgDispatch afterwards. Replies to an order first call answered on the slot
 * that the sending method asked. The records are reached through recordOf and stateOf, and when
 * these give null nothing is written, though the message may still go out. AllAtts_dic and
 * playerSkillDict are derived from the records, so a handler that changes their sources must also
 * call sumAttributes or UpdatePlayerSkill.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/events/event_ids.h"
#include "growth/pets/pet_system_logic.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "messages/Slave.h"
#include "settings/unlock/unlock_param.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_feed_unlockDB.h"

namespace LogicLibrary {

// Gives null both for an id that is not in the dictionary and for a pet without a record, so
// callers need just one test.
Ref<Slave::sSlaveInfo> PetSystemLogic::recordOf(int32_t petID) const
{
    const Ref<PetData> pet = petDataDict.get(petID);
    return pet ? pet->sSlaveInfo : nullptr;
}

Ref<Slave::sSlaveExtraData> PetSystemLogic::stateOf(int32_t petID) const
{
    const Ref<Slave::sSlaveInfo> record = recordOf(petID);
    return record ? record->slaveExtraDataList : nullptr;
}

// A record belongs to the pet with the same position in the table. If there are two, the later one
// counts. Records without a state are ignored.
void PetSystemLogic::InitAllPetData(const Ref<Slave::S_C_SendActSlaveInfo>& all)
{
    learnRows();
    for (const auto& [id, pet, _] : petDataDict) {
        // The old record is dropped first, so a pet that is absent from the new list doesn't keep
        // it.
        pet->sSlaveInfo = nullptr;
        for (const Ref<Slave::sSlaveInfo>& record : all->slaveList)
            if (record->nPosition == pet->pet_baseDB->_position && record->slaveExtraDataList)
                pet->sSlaveInfo = record;
        // For a pet that the player doesn't have, 0 removes the skill it may have lent before.
        UpdatePlayerSkill(id, pet->isOwned() ? pet->state().nSkillBattleTypeID : 0);
    }
    // The sum runs over the records of all pets, so it has to wait until the loop has replaced
    // every one.
    sumAttributes();
    MsgDispatch::SendMsg(INIT_ALL_PETS);
}

void PetSystemLogic::UpdateLevelData(const Ref<Slave::S_C_ResSlaveUpLevelResult>& result)
{
    // Levelling and training share this slot, and it is told of the reply even if the pet is
    // unknown.
    growing.answered();
    if (const auto state = stateOf(result->nSlaveID)) {
        state->nExp = result->nCurExp;
        state->nLevel = result->nCurLevel;
    }
    MsgDispatch::SendMsg(UPDATE_LEVEL_DATA, result);
}

void PetSystemLogic::UpdateTrainData(const Ref<Slave::S_C_ResSlaveFeedResult>& result)
{
    growing.answered();
    if (const auto state = stateOf(result->nSlaveID)) {
        const auto unlocked = JsonDB::pet_feed_unlockDBDict.get(
            TableKeys::petFeedUnlock(result->nSlaveID, result->nQuality));
        // This must be compared before nType is overwritten below, or a rise would never be seen.
        // Going from 2 to 3 announces the unlock in the row for 3, if there is one; another reply
        // with 3 announces nothing.
        if (state->nType < result->nQuality && unlocked) {
            MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS);
            announceUnlocked(unlocked->_unlock_id);
        }
        state->nFeedValue = result->nCurFeedValue;
        state->nType = result->nQuality;
    }
    // The message goes out last, so that listeners who look at the pet's state find the new
    // values.
    MsgDispatch::SendMsg(UPDATE_TRAIN_DATA, result);
}

void PetSystemLogic::UpdateFollowStatus(const Ref<Slave::S_C_ResSlaveStateChange>& change)
{
    following.answered();
    if (const auto state = stateOf(change->nSlaveID))
        state->nState = change->nState;
    MsgDispatch::SendMsg(UPDATE_FOLLOW_STATUS, change);
}

void PetSystemLogic::UpdateEquipHoleStatus(const Ref<Slave::S_C_ResSlaveEquipHoleOpen>& change)
{
    if (const auto state = stateOf(change->nSlaveID))
        state->nOpenEquipHoleInfo = change->nOpenEquipHoleInfo;
    MsgDispatch::SendMsg(UPDATE_EQUIP_HOLE_STATUS, change);
}

// This reply comes for a pet that the player has just got.
void PetSystemLogic::UpdatePetData(const Ref<Slave::S_C_SendSingleSlaveInfo>& one)
{
    hatching.answered();
    // Only the first record of the list is used. An empty list, or a record without a state,
    // changes no pet and sends no message.
    const auto record = one->slaveList.empty() ? nullptr : one->slaveList[0];
    if (!record || !record->slaveExtraDataList)
        return;
    const int32_t id = record->slaveExtraDataList->nID;
    if (const Ref<PetData> pet = petDataDict.get(id)) {
        // The record has to be stored first, because the lent skill and the sum of the attributes
        // are read from it.
        pet->sSlaveInfo = record;
        UpdatePlayerSkill(id, pet->state().nSkillBattleTypeID);
        sumAttributes();
        // An _unlock_id of 0 means that the pet unlocks nothing that must be announced.
        if (pet->pet_baseDB->_unlock_id != 0)
            announceUnlocked(pet->pet_baseDB->_unlock_id);
    }
    MsgDispatch::SendMsg(UPDATE_PET_DATA, one);
}

// Like the handler for training below, this stores the list without sending a message, so whoever
// shows it gets the new values when reading it again.
void PetSystemLogic::UpdatePetLevelAttriData(const Ref<Slave::S_C_SlaveLevelAttrChange>& change)
{
    if (const auto record = recordOf(change->nSlaveID))
        record->slaveLevelAttrList = change->slaveLevelAttrList;
}

void PetSystemLogic::UpdatePetTrainAttriData(const Ref<Slave::S_C_SlaveFeedAttrChange>& change)
{
    if (const auto record = recordOf(change->nSlaveID))
        record->slaveFeedAttrList = change->slaveFeedAttrList;
}

void PetSystemLogic::UpdatePetEquipAttriData(const Ref<Slave::S_C_SlaveEquipAttrChange>& change)
{
    if (const auto record = recordOf(change->nSlaveID))
        record->slaveEquipAttrList = change->slaveEquipAttrList;
    MsgDispatch::SendMsg(UPDATE_EQUIP_ATTRI_DATA, change);
}

void PetSystemLogic::UpdatePetSkillData(const Ref<Slave::S_C_SlaveSkillChange>& change)
{
    if (const auto record = recordOf(change->nSlaveID))
        record->slaveSkillList = change->slaveSkillList;
    MsgDispatch::SendMsg(UPDATE_SKILL_DATA, change);
}

void PetSystemLogic::UpdatePowerData(const Ref<Slave::S_C_SlaveCEChange>& change)
{
    if (const auto state = stateOf(change->nSlaveID))
        state->nCE = change->nCE;
    MsgDispatch::SendMsg(UPDATE_POWER_DATA, change);
}

void PetSystemLogic::UpdateFightStatus(const Ref<Slave::S_C_SlaveBattleSkillState>& change)
{
    lending.answered();
    if (const auto state = stateOf(change->nSlaveID)) {
        state->nSkillBattleState = change->nSkillState;
        state->nSkillBattleTypeID = change->nSkillBattleTypeID;
        // The dictionary behind the combat pad must follow the state, or the pad would go on
        // offering the former skill.
        UpdatePlayerSkill(change->nSlaveID, change->nSkillBattleTypeID);
    }
    MsgDispatch::SendMsg(UPDATE_FIGHT_STATUS, change);
}

// The fetters are not kept here; they are passed on to whoever listens.
void PetSystemLogic::InitPetFetterData(const Ref<Slave::S_C_Fetter_Race_Data_Res>& fetters)
{
    MsgDispatch::SendMsg(INIT_PETFETTERDATA, fetters);
}

void PetSystemLogic::UpdatePetFetterLv(const Ref<Slave::S_C_Fetter_Upgrade_Res>& result)
{
    bonding.answered();
    MsgDispatch::SendMsg(UPDATE_PETFETTERLV, result);
}

void PetSystemLogic::UpdatePetAllAttr(const Ref<Slave::S_C_SendSlaveAttrSum>& change)
{
    if (const auto record = recordOf(change->id)) {
        record->slaveAttrAllList = change->slaveAttrAllList;
        // The new list replaces the old one, so the totals over all pets are out of date until
        // they are summed again.
        sumAttributes();
    }
    MsgDispatch::SendMsg(UPDATE_PETALLATTRCHANGE, change);
}

void PetSystemLogic::InitPetAwakeState(int32_t slave_id, int32_t level, const Text& equip_state)
{
    // The entry is made once and then overwritten in place, so a holder of the reference sees the
    // later values too.
    if (!petAwakeStateDic.has(slave_id))
        petAwakeStateDic.set(slave_id, make<PetAwakeState>());
    const Ref<PetAwakeState> state = petAwakeStateDic.at(slave_id);
    state->slaveID = slave_id;
    state->awakeLevel = level;
    state->equipState = equip_state;
}

// Keeps which skill a pet lends to the hero. The combat pad shows these skills behind the hero's
// own soul skills.
void PetSystemLogic::UpdatePlayerSkill(int32_t petID, int32_t skillID)
{
    // An unchanged skill ends here, which spares the combat pad a needless update.
    if (playerSkillDict.get(petID) == skillID)
        return;
    // 0 means that no skill is lent, so the entry is removed instead of being kept with 0.
    if (skillID == 0)
        playerSkillDict.remove(petID);
    else
        playerSkillDict.set(petID, skillID);
    // The pad may not exist at this moment; the dictionary is up to date either way.
    if (const Ref<RotaryContrillers> pad = RotaryContrillers::_instance)
        pad->OnPetSkillsChange();
}

// Builds the totals from nothing instead of adding differences, so repeated calls don't count a
// pet twice. If two owned pets give 100 and 40 for the same key, the total is 140.
void PetSystemLogic::sumAttributes()
{
    AllAtts_dic.clear();
    for (const auto& [id, pet, _] : petDataDict)
        if (pet->isOwned())
            for (const Ref<Slave::sSlaveAttrInfo>& attribute : pet->sSlaveInfo->slaveAttrAllList)
                AllAtts_dic[attribute->nAttrKey] += attribute->nAttrValue;
}

}
