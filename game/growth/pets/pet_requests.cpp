/*
 * Sends the player's orders about pets to the server and builds the tip for a piece in the pets'
 * bag. Apart from SendPetFetterCmd, each sending method first asks a slot, such as growing or
 * wearing, and sends nothing if it refuses. The orders don't touch the pets' records; those change
 * when the replies arrive. The buttons of the tip lead back into the same sending methods.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "growth/pets/pet_system_logic.h"
#include "items/chosen_piece.h"
#include "items/tips/item_tip.h"
#include "messages/Slave.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "ui/dialog/tip_param.h"
#include "ui/kit/questions.h"

using InterMsg::InterItem;

namespace LogicLibrary {

// The number tells the messages of the "slave" group apart, so it must match the type of the
// request: 100 goes with C_S_ReqSlaveUpLevel, 101 with C_S_ReqSlaveFeed.
static void send(int32_t number, const Ref<Object>& request)
{
    Global::SendLuaMsg("slave", number, request);
}

void PetSystemLogic::SendLevelCmd(int32_t petID, int32_t useNum)
{
    if (!growing.ask())
        return;
    const auto request = make<Slave::C_S_ReqSlaveUpLevel>();
    request->nSlaveID = petID;
    request->nUseNum = useNum;
    send(100, request);
}

void PetSystemLogic::SendTrainCmd(int32_t petID, int32_t useNum)
{
    // This is the slot that SendLevelCmd asks too, and the replies to both orders report to it.
    if (!growing.ask())
        return;
    const auto request = make<Slave::C_S_ReqSlaveFeed>();
    request->nSlaveID = petID;
    request->nFeedNum = useNum;
    send(101, request);
}

void PetSystemLogic::SendFollowCmd(const PetData& pet)
{
    enum State { Resting = 1, Out };
    const int32_t state = pet.state().nState;
    // The state is tested before the slot is asked. The other way round, a state other than 1 or 2
    // would leave the slot asked for an order that is never sent.
    if (!isWithin(state, Resting, Out) || !following.ask())
        return;
    // One call serves both directions: a resting pet is told to follow, and one that is out is
    // called back.
    if (state == Resting) {
        const auto request = make<Slave::C_S_ReqSlaveFollow>();
        request->nSlaveID = pet.pet_baseDB->_id;
        send(102, request);
    } else {
        const auto request = make<Slave::C_S_ReqSlaveRegain>();
        request->nSlaveID = pet.pet_baseDB->_id;
        send(103, request);
    }
}

void PetSystemLogic::SendFightCmd(const PetData& pet)
{
    if (!lending.ask())
        return;
    const auto request = make<Slave::C_S_ReqChangeBattleSkillState>();
    request->nSlaveID = pet.pet_baseDB->_id;
    // Asks for the opposite of the present state: 0 becomes 1, and anything else becomes 0.
    request->nSetState = pet.state().nSkillBattleState == 0;
    send(108, request);
}

void PetSystemLogic::SendActiveCmd(int32_t petID)
{
    if (!hatching.ask())
        return;
    const auto request = make<Slave::C_S_Slave_Active>();
    request->slaveId = petID;
    send(114, request);
}

void PetSystemLogic::SendDressCmd(int32_t petID, const Ref<InterItem>& piece)
{
    // The slot is asked with the position of the piece, so it can tell orders for different pieces
    // apart.
    if (!wearing.ask(piece->mPosition))
        return;
    const auto request = make<Slave::C_S_DressSlaveEquip>();
    request->nPosition = piece->mPosition;
    request->nItemID = piece->mTypeID;
    request->nSlaveID = petID;
    send(105, request);
}

void PetSystemLogic::SendUndressCmd(int32_t petID, const Ref<InterItem>& piece)
{
    if (!wearing.ask(piece->mPosition))
        return;
    const auto request = make<Slave::C_S_UndressSlaveEquip>();
    request->nPosition = piece->mPosition;
    request->nSlaveID = petID;
    send(106, request);
}

// The same request locks and unlocks. It carries only the position and not the wanted state.
void PetSystemLogic::SendLockCmd(const Ref<InterItem>& piece)
{
    if (!locking.ask(piece->mPosition))
        return;
    const auto request = make<Slave::C_S_ReqSlaveEquipLockOrUnlock>();
    request->nPosition = piece->mPosition;
    send(107, request);
}

// This only fetches data and asks no slot, so each call sends a request.
void PetSystemLogic::SendPetFetterCmd(int32_t race) const
{
    const auto request = make<Slave::C_S_Get_Fetter_Race_Data>();
    request->nRaceType = race;
    send(109, request);
}

void PetSystemLogic::SendPetLevelCmd(int32_t raceType, int32_t star)
{
    if (!bonding.ask())
        return;
    const auto request = make<Slave::C_S_Fetter_Upgrade>();
    request->nRaceType = raceType;
    request->nStar = star;
    send(110, request);
}

// Whether the piece can be fused. Locked and trained pieces can't.
static bool canBeFused(const InterItem& piece)
{
    constexpr int32_t ofPets = 300;
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(piece.mTypeID);
    if (!row || piece.mPetLockFlag || piece.mPetUpgradeCount > 0)
        return false;
    // One matching recipe is enough. A condition with x = 3 and y = 4 fits pieces of phase 3 and
    // quality 4; both numbers are cut to whole ones before they are compared.
    return std::ranges::any_of(JsonDB::FusionSystemDBDict.values().view(), [&](const auto& recipe) {
        return recipe->_type == ofPets && int32_t(recipe->_condition.x) == row->_phase &&
               int32_t(recipe->_condition.y) == row->_quality;
    });
}

// Shows the tip of a piece in the pets' bag. The piece may move while the tip is open, so the
// buttons check whether it still lies there.
void PetSystemLogic::ShowPetBagTip(const Ref<InterItem>& bagItem, int32_t petID) const
{
    // This method is const but the sending ones are not, so the buttons reach them through the
    // model. They hold copies of self, piece and petID, because they run after this method has
    // returned.
    const auto self = ModelManager::Get<PetSystemLogic>();
    const ChosenPiece piece(bagItem);
    List<Ref<ButtonParam>> buttons;
    buttons.add(tipButton("p_10167", [=] {
        if (const Ref<InterItem> there = piece.held())
            self->SendDressCmd(petID, there);
    }));
    // This is decided once, when the tip is built, as is the label of the lock button below;
    // neither follows a later change while the tip is open.
    if (canBeFused(*bagItem))
        buttons.add(tipButton("P&P_E_U_P_P_D&2", [bagItem] {
            SystemOpenUtil::OpenPanel(FunctionId::godEquipment, bagItem);
        }));
    buttons.add(tipButton(bagItem->mPetLockFlag ? "L_T_C_4" : "p_10170", [=] {
        if (const Ref<InterItem> there = piece.held())
            self->SendLockCmd(there);
    }));
    ItemTip{.item = bagItem, .buttons = buttons, .petType = petID}.showNext();
}

}
