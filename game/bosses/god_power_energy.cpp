/*
 * Checks the energy data of the model and row 1 of the public table, then either says that the
 * purchases are used up or asks the player and sends one request to buy. Without the data or the
 * row it does nothing.
 */
#include "bosses/god_power_energy.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "messages/GodPowerEquip.h"
#include "net/inter_client.h"
#include "tables/GodPowerEquipPublicDB.h"
#include "ui/kit/questions.h"

void offerGodPowerEnergy()
{
    constexpr int32_t onlyRow = 1;
    const auto logic = ModelManager::Get<LogicLibrary::GodPowerEquipPanelLogic>();
    const auto state = logic->godPowerEquipData;
    const Ref<GodPowerEquipPublicDB> rules = JsonDB::Get_GodPowerEquipPublicDB(onlyRow);
    if (!state || !rules)
        return;
    if (state->nRemainBuyEnergyCnt < 1)
        return Global::Alert("P&M_B_P&5", true);
    // Price and remaining purchases are read when this is called, not when it is made.
    const auto question = [state, rules] {
        return Question{Global::GetTip("P&M_B_P&6", state->nBuyEnergyPrice, rules->_buyGetEnergy),
                        {state->nBuyEnergyPrice, state->nRemainBuyEnergyCnt}};
    };
    // Even after a yes, nothing is sent unless `buyingEnergy.ask()` agrees.
    ask(question, [logic] {
        if (logic->buyingEnergy.ask())
            Global::mInterClient->LuaMsg("GodPowerEquip", 105, "");
    });
}
