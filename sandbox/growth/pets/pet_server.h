#pragma once

#include "sandbox/server/server_part.h"

namespace Slave {
struct C_S_ReqChangeBattleSkillState;
struct C_S_ReqSlaveFeed;
struct C_S_ReqSlaveFollow;
struct C_S_ReqSlaveRegain;
struct C_S_ReqSlaveUpLevel;
struct C_S_Slave_Active;
struct S_C_SendActSlaveInfo;
struct sSlaveAttrInfo;
struct sSlaveInfo;
}
struct pet_baseDB;

namespace sandbox {

// A role's pets.
struct Kennel {
    struct Pet {
        int32_t level = 1, experience = 0;
        int32_t stars = 0, training = 0;
    };
    std::map<int32_t, Pet> pets;  // by id
    // The pet that is out, and the one that lends its skill; 0 for none.
    int32_t out = 0, lendsSkill = 0;
};

// The attributes of one pet, by their source.
struct PetStrength {
    using Attributes = std::map<int32_t, int64_t>;

    PetStrength(const Role& role, int32_t pet);
    Attributes all() const;
    int64_t power() const;

    Attributes fromLevel, fromTraining, fromEquipment;
};

// Gives a role its first pet, hatches others, and lets them grow. PetCompanionServer moves the pet
// that is out.
class PetServer : public ServerPart {
public:
    static constexpr int32_t firstPet = 1, firstPetLevel = 5;  // given at this level of the player

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    void tellStrength(Session& session, int32_t pet);  // after the pet's attributes have changed
    static Ref<Slave::S_C_SendActSlaveInfo> describeAll(const Role& role);
    static Text openHoles(const Role& role, int32_t pet);
    static std::map<int32_t, int32_t> marksOf(const Role& role);  // red points, by page
    static List<Ref<Slave::sSlaveAttrInfo>> attributesAsTold(const PetStrength::Attributes& values);

private:
    void giveFirst(Session& session);
    void tellAll(Session& session);
    void hatch(Session& session, const Slave::C_S_Slave_Active& wish);
    void level(Session& session, const Slave::C_S_ReqSlaveUpLevel& food);
    void train(Session& session, const Slave::C_S_ReqSlaveFeed& food);
    void sendOut(Session& session, const Slave::C_S_ReqSlaveFollow& wish);
    void callBack(Session& session, const Slave::C_S_ReqSlaveRegain& wish);
    void lendSkill(Session& session, const Slave::C_S_ReqChangeBattleSkillState& wish);

    void setOut(Session& session, int32_t pet);
    void teachLent(Session& session);
    void tellSkillState(Session& session, int32_t pet);
    static Ref<Slave::sSlaveInfo> describe(const Role& role, int32_t pet);
};

}
