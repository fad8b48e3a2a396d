/*
 * Opens windows of pets with prepared data, so that they can be looked at without playing up to
 * them. Each sample first calls keepPets, which fills the client's PetSystemLogic, and then opens
 * its window with the values that this window expects.
 */
#include "sandbox/growth/pets/pet_samples.h"

#include "core/global.h"
#include "growth/pets/pet_system_logic.h"
#include "net/inter_client.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::PetSystemLogic;

namespace {

// The player is at level 200, and has three pets.
void keepPets()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    // A Role is filled as the server would keep it and described by PetServer itself, so the
    // client gets the same kind of message as in play.
    sandbox::Role keeper;
    keeper.state<sandbox::Kennel>().pets = {{1, {12, 60, 3, 120}}, {2, {6, 20, 1, 40}}, {3, {}}};
    keeper.state<sandbox::Kennel>().out = 1;
    ModelManager::Get<PetSystemLogic>()->InitAllPetData(sandbox::PetServer::describeAll(keeper));
}

}

void PetSamples::petequippanel()
{
    keepPets();
    const auto pets = ModelManager::Get<PetSystemLogic>()->petDataDict;
    UIManager::Open("petequippanel",
                    ValueMap{{"curPetData", pets.at(1)}, {"dataList", pets.values()}});
}

void PetSamples::petequipupphasepanel()
{
    constexpr int32_t fusion = 1301, claws = 150001;
    keepPets();
    const auto told = make<item::s_c_item_list_res>();
    // Three equal pieces in neighbouring slots, as a fusion takes three. They have to reach
    // PetItemDic before the window is opened with the first of them.
    for (int32_t position = sandbox::Belongings::petBag; told->itemList.size() < 3; ++position) {
        told->itemList.add(sandbox::Belongings::makeItem(claws));
        told->itemList.back()->pos = position;
    }
    Global::mInterClient->UpdateItemSystemDate(Global::ProtoSerialize(told));
    SystemOpenUtil::OpenPanel(fusion,
                              Global::mInterClient->PetItemDic.get(sandbox::Belongings::petBag));
}

void PetSamples::pettraintippanel()
{
    constexpr int32_t fruit = 11213;
    keepPets();
    UIManager::Open("pettraintippanel", ValueMap{{"petID", 1},
                                                 {"consumeItemID", fruit},
                                                 {"consumeItemNum", 2},
                                                 {"tipParam", make<TipParam>()}});
}
