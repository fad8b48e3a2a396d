#pragma once

#include "sandbox/items/belongings_server.h"

namespace Slave {
struct C_S_DressSlaveEquip;
struct C_S_ReqSlaveEquipLockOrUnlock;
struct C_S_SlaveEquipEvolution;
struct C_S_UndressSlaveEquip;
}

namespace sandbox {

// What a piece of pets' equipment has beside its type. The client forgets what it isn't told, so
// all goes with each change.
struct PetPiece {
    explicit PetPiece(const item::SingleItemData& item);
    void enter(const item::SingleItemData& item) const;

    bool isLocked;
    int32_t upgrades, experience;
};

// Dresses pets out of their bag, and trains what they wear.
class PetEquipmentServer : public ServerPart {
public:
    void onOpen() override;
    static std::map<int32_t, int64_t> attributesOf(const Role& role,
                                                   int32_t pet);  // of all it wears
    static bool wearsAny(const Role& role);
    static bool canDress(const Role& role);  // a pet with what lies in their bag

private:
    void dress(Session& session, const Slave::C_S_DressSlaveEquip& wish);
    void undress(Session& session, const Slave::C_S_UndressSlaveEquip& wish);
    void lock(Session& session, const Slave::C_S_ReqSlaveEquipLockOrUnlock& wish);
    void train(Session& session, const Slave::C_S_SlaveEquipEvolution& wish);
};

}
