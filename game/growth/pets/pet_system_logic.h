#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace InterMsg {
struct InterItem;
}
namespace Slave {
struct S_C_Fetter_Race_Data_Res;
struct S_C_Fetter_Upgrade_Res;
struct S_C_ResSlaveEquipHoleOpen;
struct S_C_ResSlaveFeedResult;
struct S_C_ResSlaveStateChange;
struct S_C_ResSlaveUpLevelResult;
struct S_C_SendActSlaveInfo;
struct S_C_SendSingleSlaveInfo;
struct S_C_SendSlaveAttrSum;
struct S_C_SlaveBattleSkillState;
struct S_C_SlaveCEChange;
struct S_C_SlaveEquipAttrChange;
struct S_C_SlaveFeedAttrChange;
struct S_C_SlaveLevelAttrChange;
struct S_C_SlaveSkillChange;
struct sSlaveExtraData;
struct sSlaveInfo;
}
enum class PanelColor;
struct pet_baseDB;
struct pet_equip_evolutionDB;
struct pet_equip_hole_act_cfgDB;
struct pet_equip_main_attrDB;

namespace LogicLibrary {

// A pet of the table, whether the player has it or not. It lasts as long as PetSystemLogic, so
// panels keep it and see every change.
struct PetData : Object {
    bool isOwned() const { return bool(sSlaveInfo); }
    const Slave::sSlaveExtraData& state() const;  // only for a pet that the player has

    Ref<Slave::sSlaveInfo> sSlaveInfo;  // the server's record; none unless the player has the pet
    Ref<::pet_baseDB> pet_baseDB;       // the pet's row in the table, never none
};

struct PetAwakeState : Object {
    int32_t slaveID = 0, awakeLevel = 0;
    Text equipState;  // what the pet wears for its awakening, as places and items: "1;5001|2;5002"
};

// Keeps the player's pets as the server told them last. Panels send their requests through this
// class, and hear of an answer after it has been taken over here.
class PetSystemLogic : public ModelBase {
public:
    // Events that carry the server's messages.
    static constexpr const char* UPDATE_LEVEL_DATA = "PetSystemLogic_UPDATE_LEVEL_DATA";
    static constexpr const char* UPDATE_TRAIN_DATA = "PetSystemLogic_UPDATE_TRAIN_DATA";
    static constexpr const char* UPDATE_FOLLOW_STATUS = "PetSystemLogic_UPDATE_FOLLOW_STATUS";
    static constexpr const char* UPDATE_EQUIP_HOLE_STATUS =
        "PetSystemLogic_UPDATE_EQUIP_HOLE_STATUS";
    static constexpr const char* UPDATE_PET_DATA = "PetSystemLogic_UPDATE_PET_DATA";
    static constexpr const char* UPDATE_EQUIP_ATTRI_DATA = "PetSystemLogic_UPDATE_EQUIP_ATTRI_DATA";
    static constexpr const char* UPDATE_SKILL_DATA = "PetSystemLogic_UPDATE_SKILL_DATA";
    static constexpr const char* UPDATE_POWER_DATA = "PetSystemLogic_UPDATE_POWER_DATA";
    static constexpr const char* UPDATE_FIGHT_STATUS = "PetSystemLogic_UPDATE_FIGHT_STATUS";
    static constexpr const char* INIT_PETFETTERDATA = "PetSystemLogic_INIT_PETFETTERDATA";
    static constexpr const char* UPDATE_PETFETTERLV = "PetSystemLogic_UPDATE_PETFETTERLV";
    static constexpr const char* UPDATE_PETALLATTRCHANGE = "PetSystemLogic_UPDATE_PETALLATTRCHANGE";

    // Events without a parameter: all pets have come anew, the panel of a pet has closed, and the
    // guide has closed that panel.
    static constexpr const char* INIT_ALL_PETS = "PetSystemLogic_INIT_ALL_PETS";
    static constexpr const char* FRESH_SYSTEM_REDPOINT = "PetSystemLogic_FRESH_SYSTEM_REDPOINT";
    static constexpr const char* GUIDE_GuidePetEquipInClose_END =
        "PetSystemLogic_GUIDE_GuidePetEquipInClose_END";

    enum PetQuality { Blue = 1, Purple, Orange, Red };

    void Init() override;
    void Dipsose() override;

    // pet_replies.cpp: the server's replies.
    void InitAllPetData(const Ref<Slave::S_C_SendActSlaveInfo>& all);
    void UpdateLevelData(const Ref<Slave::S_C_ResSlaveUpLevelResult>& result);
    void UpdateTrainData(const Ref<Slave::S_C_ResSlaveFeedResult>& result);
    void UpdateFollowStatus(const Ref<Slave::S_C_ResSlaveStateChange>& change);
    void UpdateEquipHoleStatus(const Ref<Slave::S_C_ResSlaveEquipHoleOpen>& change);
    void UpdatePetData(const Ref<Slave::S_C_SendSingleSlaveInfo>& one);
    void UpdatePetLevelAttriData(const Ref<Slave::S_C_SlaveLevelAttrChange>& change);
    void UpdatePetTrainAttriData(const Ref<Slave::S_C_SlaveFeedAttrChange>& change);
    void UpdatePetEquipAttriData(const Ref<Slave::S_C_SlaveEquipAttrChange>& change);
    void UpdatePetSkillData(const Ref<Slave::S_C_SlaveSkillChange>& change);
    void UpdatePowerData(const Ref<Slave::S_C_SlaveCEChange>& change);
    void UpdateFightStatus(const Ref<Slave::S_C_SlaveBattleSkillState>& change);
    void InitPetFetterData(const Ref<Slave::S_C_Fetter_Race_Data_Res>& fetters);
    void UpdatePetFetterLv(const Ref<Slave::S_C_Fetter_Upgrade_Res>& result);
    void UpdatePetAllAttr(const Ref<Slave::S_C_SendSlaveAttrSum>& change);
    void InitPetAwakeState(int32_t slave_id, int32_t level, const Text& equip_state);

    // pet_requests.cpp: the requests to the server. Of each kind only one goes at a time. Until its
    // answer has come, another one does nothing.
    void SendLevelCmd(int32_t petID, int32_t useNum);
    void SendTrainCmd(int32_t petID, int32_t useNum);
    void SendFollowCmd(const PetData& pet);  // sends the pet out, or calls it back
    void SendFightCmd(const PetData& pet);   // switches the pet's battle skill on or off
    void SendActiveCmd(int32_t petID);
    void SendDressCmd(int32_t petID, const Ref<InterMsg::InterItem>& piece);
    void SendUndressCmd(int32_t petID, const Ref<InterMsg::InterItem>& piece);
    void SendLockCmd(const Ref<InterMsg::InterItem>& piece);  // locks or unlocks the piece
    void SendPetFetterCmd(int32_t race) const;
    void SendPetLevelCmd(int32_t raceType, int32_t star);  // raises a fetter
    void ShowPetBagTip(const Ref<InterMsg::InterItem>& bagItem, int32_t petID) const;

    // pet_order.cpp: the order of pets and of pieces. Below 0 means that the left one comes first.
    static int32_t SortedPetInfoFunc(const Ref<PetData>& left, const Ref<PetData>& right);
    static int32_t SortedPetBagFunc(const Ref<InterMsg::InterItem>& left,
                                    const Ref<InterMsg::InterItem>& right);

    // pet_equipment.cpp: the equipment of a pet, which has six holes, from 0 on. Functions for a
    // row return none if the table doesn't have it.
    Ref<pet_equip_hole_act_cfgDB> Get_pet_equip_hole_act_cfgDB(int32_t petID,
                                                               int32_t equipHoleID) const;
    // The row for a piece with this many upgrades, or with as many as it has if the count is -1.
    Ref<pet_equip_main_attrDB> Get_pet_equip_main_attrDB(const Ref<InterMsg::InterItem>& item,
                                                         int32_t upgradeCount) const;
    Ref<pet_equip_evolutionDB> Get_pet_equip_evolutionDB(const Ref<InterMsg::InterItem>& item,
                                                         int32_t upgradeCount) const;
    List<int64_t> GetEquipMainAttributeVal(const Ref<InterMsg::InterItem>& item) const;
    bool IsEquipHoleLock(int32_t petID, int32_t equipHoleID) const;
    // Whether the right piece is of the same sort and of a higher quality.
    static bool CompareTwoEquipQuality(const Ref<InterMsg::InterItem>& left,
                                       const Ref<InterMsg::InterItem>& right);
    // Returns the strongest piece in the bag that is stronger than equip_ce, or none.
    Ref<InterMsg::InterItem> CheckBetterEquip(int64_t equip_ce, int32_t sub_type) const;
    bool CheckLowEquip(int32_t petID, const Ref<InterMsg::InterItem>& bagItem) const;
    bool CheckEquipOpenStatus() const;
    bool CheckEquipRedPoint(int32_t petID) const;
    bool CheckEquipTrainRedPoint(int32_t petID) const;
    bool CheckAwakeRedPoint(int32_t key, const Ref<PetData>& petData) const;
    static PanelColor GetPetQualityColor(int32_t petQuality);
    static Ref<InterMsg::InterItem> wornIn(const Ref<pet_equip_hole_act_cfgDB>& hole);
    static int32_t subTypeOf(const Ref<pet_equip_hole_act_cfgDB>& hole);
    static int64_t powerOf(const Ref<InterMsg::InterItem>& piece);

    static constexpr int32_t holes = 6;

    Map<int32_t, Ref<PetData>> petDataDict;  // all pets, by id
    Map<int32_t, int32_t> playerSkillDict;   // the skill that each pet lends to the combat pad
    Map<int32_t, Ref<PetAwakeState>> petAwakeStateDic;
    Map<int32_t, int64_t> AllAtts_dic;  // what all pets of the player give together, by attribute

private:
    void learnRows();
    Ref<Slave::sSlaveInfo> recordOf(int32_t petID) const;  // none unless the player has the pet
    Ref<Slave::sSlaveExtraData> stateOf(int32_t petID) const;
    void UpdatePlayerSkill(int32_t petID, int32_t skillID);
    void sumAttributes();

    DeedSlot growing, following, lending, hatching, wearing, locking, bonding;
};

}
