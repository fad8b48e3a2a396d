#include "growth/pets/panel/pet_equip_panel_data.h"
#include "growth/pets/panel/pet_growth_page.h"
#include "growth/pets/pet_system_logic.h"
#include "guides/guide_manager_logic.h"
#include "tables/pet_baseDB.h"

using LogicLibrary::GuideManagerLogic;

// The guide to the first pet has it grow once, and then leads back to the list.
void PetEquipPanelData::InitGuide()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(GuideIdentify::GuidePetItemClick) &&
        !guide->CheckLastStepIsOpenPanel(int32_t(GuideIdentify::GuidePanelPet)))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuidePetInLevel), growth->grow_btn->node(),
                             {Ref(this),
                              [this] {
                                  openTab = LevelUp;  // the button trains as well
                                  showTab();
                                  growth->GrowClick();
                                  GuideClose();
                              }},
                             true);
    guide->DoNextGuideStep();
}

void PetEquipPanelData::GuideClose()
{
    const auto guide = ModelManager::Get<GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(GuideIdentify::GuidePetInLevel))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuidePetEquipInClose), close_btn,
                             {Ref(this),
                              [this] {
                                  ClosePanel();
                                  MsgDispatch::SendMsg(
                                      LogicLibrary::PetSystemLogic::GUIDE_GuidePetEquipInClose_END);
                              }},
                             false);
}
