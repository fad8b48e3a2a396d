/*
 * Opens the two spirit pet windows with three made-up pets, one in each state. The panel gets them
 * as a server's reply, the overview as a map when it opens.
 */
#include "sandbox/growth/spirit_pets/spirit_pet_samples.h"

#include "messages/spiritPet.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

// Types run against states: type 3 has state 0, type 2 state 1, type 1 state 2. Only the last one
// has time left to show.
static List<Ref<spiritPet::SpiritPetInfo>> threePets()
{
    const List<Ref<spiritPet::SpiritPetInfo>> pets;
    for (int32_t state = 0; state < 3; ++state) {
        pets.add(make<spiritPet::SpiritPetInfo>());
        pets.back()->typeID = 3 - state;
        pets.back()->state = state;
    }
    pets.back()->nTime = 500000;
    return pets;
}

void SpiritPetSamples::lingchongpanel()
{
    constexpr int32_t page = 1175;
    WindowSamples::enterAs(200);
    learnItems();
    SystemOpenUtil::OpenPanel(page);
    const auto all = make<spiritPet::S_C_ActiveSpiritPetList>();
    all->spiritPetList = threePets();
    // Window 96 and talk 1 are what SpiritPetServer uses for its full list.
    tellReply(96, 1, all);
}

void SpiritPetSamples::lingchonginformation()
{
    WindowSamples::enterAs(200);
    const Map<int32_t, Ref<spiritPet::SpiritPetInfo>> known;
    for (const auto& pet : threePets())
        known.set(pet->typeID, pet);
    UIManager::Open("lingchonginformation", known);
}
