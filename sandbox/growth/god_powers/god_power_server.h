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

// What a role has made of its god powers, beside the pieces that it wears from position 18001 on.
struct GodPowers {
    std::map<int32_t, int32_t> levels;  // of strengthening, by those positions
    std::map<int32_t, int32_t> bought;  // by the shops' goods
};

// Dresses, strengthens and raises the pieces of god powers, and keeps their shops. The more of them
// a role has, the more powers are open to it. Bosses leave the pieces.
class GodPowerServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;

    static bool hasWork(const Role& role);
    static int32_t powerOf(const Role& role);  // of all pieces that it wears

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
