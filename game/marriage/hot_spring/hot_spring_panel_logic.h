#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace Sauna {
struct Msg_S2C_Sauna_Be_Notify_Love;
struct Msg_S2C_Sauna_Send_Can_Love_List;
struct Msg_S2C_Sauna_Update_Exp_Info;
struct Msg_S2C_Sauna_Update_Main_Info;
struct Msg_S2C_Send_BossRefreshTime;
}

namespace LogicLibrary {

// Passes on what the server tells of the hot spring, and shows invitations to share a boat.
class HotSpringPanelLogic : public ModelBase {
public:
    static constexpr const char* protoFileName = "sauna";
    // Events. The side panel hears the first three.
    static constexpr const char* HotSpringLeftPanelData_UpdateMainInfo =
        "HotSpringLeftPanelData_UpdateMainInfo";
    static constexpr const char* HotSpringLeftPanelData_UpdateExpInfo =
        "HotSpringLeftPanelData_UpdateExpInfo";
    static constexpr const char* HotSpringLeftPanelData_UpdateBossTimeInfo =
        "HotSpringLeftPanelData_UpdateBossTimeInfo";
    static constexpr const char* HotSpringCloseBoatData_UpdateBoatInfo =
        "HotSpringCloseBoatData_UpdateBoatInfo";
    static constexpr const char* HotSpringSelectPlayerPnaelData_UpdateSelectPlayerInfo =
        "HotSpringSelectPlayerPnaelData_UpdateSelectPlayerInfo";

    void UpdateMainInfo(const Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>& info);
    void UpdateExpInfo(const Ref<Sauna::Msg_S2C_Sauna_Update_Exp_Info>& info);
    void UpdateBossTimeInfo(const Ref<Sauna::Msg_S2C_Send_BossRefreshTime>& time);
    void UpdateSelectPlayerInfo(const Ref<Sauna::Msg_S2C_Sauna_Send_Can_Love_List>& players);
    void ShowInvitedWindow(const Ref<Sauna::Msg_S2C_Sauna_Be_Notify_Love>& invitation);
    void SetPlayerBoatMsg();  // closes the list of boats

    DeedSlot buyingBoat;  // kept here, as the list of boats closes before the answer

    // For scripts. The bits of boatMsg tell which boats a character has, from boat 1 on.
    bool CheckHasBoat(int32_t boatMsg, int32_t boatId) const;
    bool CheckHasAllBoat(int32_t boatMsg) const;
};

}
