#include "growth/pets/panel/pet_equip_panel_data.h"
#include "growth/pets/panel/pet_growth_page.h"
#include "growth/pets/pet_system_logic.h"
#include "guides/guide_to.h"
#include "tables/pet_baseDB.h"

// The guide to the first pet lets it grow once, and then leads back to the list.
void PetEquipPanelData::InitGuide()
{
    if (isLedHere(GuideIdentify::GuidePetItemClick, GuideIdentify::GuidePanelPet))
        guideTo(GuideIdentify::GuidePetInLevel, growth->grow_btn,
                {Ref(this),
                 [this] {
                     openTab = LevelUp;  // on the page of stars the same button trains
                     showTab();
                     growth->GrowClick();
                     GuideClose();
                 }},
                After::Pause);
}

void PetEquipPanelData::GuideClose()
{
    if (isLedHere(GuideIdentify::GuidePetInLevel))
        guideTo(GuideIdentify::GuidePetEquipInClose, close_btn,
                {Ref(this),
                 [this] {
                     ClosePanel();
                     MsgDispatch::SendMsg(
                         LogicLibrary::PetSystemLogic::GUIDE_GuidePetEquipInClose_END);
                 }},
                After::Pause);
}
