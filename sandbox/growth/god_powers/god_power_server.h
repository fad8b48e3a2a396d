#pragma once

#include "sandbox/server/server_part.h"

namespace GodPowerEquip {
struct C_S_BuyShopGoods;
struct C_S_DressEquip;
struct C_S_EquipUpGrage;
struct C_S_GetGodPowerPanelData;
struct C_S_GodPowerShopPanel;
struct C_S_Strengthen;
}

namespace sandbox {

// What a role has reached with its god powers. Their worn pieces lie among its items, from position
// 18001 on.
struct GodPowers {
    std::map<int32_t, int32_t> levels;  // levels of strength, by the position of the piece
    std::map<int32_t, int32_t> bought;  // how many were bought in the shops, by the id of the goods
};

// Lets players wear, strengthen and raise pieces of god powers, and keeps the shops for them. The
// more a role has of them, the more god powers are open to it. Bosses drop the pieces.
class GodPowerServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;

    static bool hasWork(const Role& role);
    static int32_t powerOf(const Role& role);  // of all pieces that the role wears

private:
    void tellTotals(Session& session, const GodPowerEquip::C_S_GetGodPowerPanelData& wish);
    void strengthen(Session& session, const GodPowerEquip::C_S_Strengthen& wish);
    void raise(Session& session, const GodPowerEquip::C_S_EquipUpGrage& wish);
    void wear(Session& session, const GodPowerEquip::C_S_DressEquip& wish);
    void tellShop(Session& session, const GodPowerEquip::C_S_GodPowerShopPanel& wish);
    void buy(Session& session, const GodPowerEquip::C_S_BuyShopGoods& wish);

    void tellPower(Session& session);
    void tellStrength(Session& session);
};

}
