#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class DropDown;
namespace guildpack {
struct S_C_Depot_Auto_Destroy_Set_Res;
}

// Up to which phase and quality the guild's depot destroys equipment by itself.
class UnionDepotSettingPanelData : public CustomBehavior {
public:
    void ConfirmClick();
    void Close();

    Ref<DropDown> rolePhase, roleQuality, petQuality;

protected:
    void onCreate() override;

private:
    void ReadAutoDestroyConfig();
    void UpdateDepotSettingData(const Ref<guildpack::S_C_Depot_Auto_Destroy_Set_Res>& settings);
    void choosePhase(int32_t phase);
    void chooseRoleQuality(int32_t quality);
    void choosePetQuality(int32_t quality);

    DeedSlot asking;
    bool isKnown = false;  // the server has told the present rules, or the player has chosen
    int32_t currentRolePhase = 0, currentRoleQuality = 0, currentPetQuality = 0;  // 0 for none
};
