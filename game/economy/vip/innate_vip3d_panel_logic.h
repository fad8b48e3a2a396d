#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"

namespace Vipwindow {
struct S_C_Free_vip_Grade_Info;
struct s_c_vip_grade_award_Info_res;
struct s_c_vip_level_info_res;
}

namespace LogicLibrary {

// Passes on to the VIP pages what the server says of grades, memberships and awards. When a
// membership has run out, it asks the player to renew it.
class InnateVIP3DPanelLogic : public ModelBase {
public:
    static constexpr const char* INFO = "SERVER_INNATEVIP3D_INFO";
    static constexpr const char* UPGRADE_RESULT = "SERVER_INNATEVIP3D_UPGRADE_RESULT";
    static constexpr const char* FREEVIP_GRADE_INFO = "SERVER_INNATEVIP3D_FREEVIP_GRADE_INFO";

    void UpdateInnateVip3DInfo(const Ref<Vipwindow::s_c_vip_level_info_res>& info);
    void UpdateUpgradeResult(const Ref<Vipwindow::s_c_vip_grade_award_Info_res>& awards);
    void UpdateFreeVipGradeInfo(const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& loan);
    void Dipsose() override;

private:
    Routine offerRenewal();

    std::map<int32_t, int32_t> daysLeft;  // by kind of membership, as the server last told it
    RoutineSlot offering{this};
};

}
