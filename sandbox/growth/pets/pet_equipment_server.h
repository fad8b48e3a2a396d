#pragma once

#include "sandbox/items/belongings_server.h"

namespace Slave {
struct C_S_DressSlaveEquip;
struct C_S_ReqSlaveEquipLockOrUnlock;
struct C_S_SlaveEquipEvolution;
struct C_S_UndressSlaveEquip;
}

namespace sandbox {

// What a piece of pets' equipment has beside its type. The client forgets what a message leaves
// out, so each change sends all of it.
struct PetPiece {
    explicit PetPiece(const item::SingleItemData& item);
    void enter(const item::SingleItemData& item) const;

    bool isLocked;
    int32_t upgrades, experience;
};

// Lets pets wear pieces from their bag, and trains the worn ones.
class PetEquipmentServer : public ServerPart {
public:
    void onOpen() override;
    // Returns what all worn pieces add to the pet.
    static std::map<int32_t, int64_t> attributesOf(const Role& role, int32_t pet);
    static bool wearsAny(const Role& role);
    // Returns whether the bag has enough pieces to train a worn one with.
    static bool isWorthTraining(const Role& role);
    static bool canDress(const Role& role);  // whether a pet could wear a piece from the pets' bag

private:
    void dress(Session& session, const Slave::C_S_DressSlaveEquip& wish);
    void undress(Session& session, const Slave::C_S_UndressSlaveEquip& wish);
    void lock(Session& session, const Slave::C_S_ReqSlaveEquipLockOrUnlock& wish);
    void train(Session& session, const Slave::C_S_SlaveEquipEvolution& wish);
};

}
