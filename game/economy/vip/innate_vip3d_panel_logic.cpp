#include "economy/vip/innate_vip3d_panel_logic.h"

#include "messages/Vipwindow.h"

namespace LogicLibrary {

void InnateVIP3DPanelLogic::UpdateInnateVip3DInfo(
    const Ref<Vipwindow::s_c_vip_level_info_res>& info)
{
    MsgDispatch::SendMsg(INFO, info);
}

void InnateVIP3DPanelLogic::UpdateUpgradeResult(
    const Ref<Vipwindow::s_c_vip_grade_award_Info_res>& awards)
{
    MsgDispatch::SendMsg(UPGRADE_RESULT, awards);
}

void InnateVIP3DPanelLogic::UpdateFreeVipGradeInfo(
    const Ref<Vipwindow::S_C_Free_vip_Grade_Info>& loan)
{
    MsgDispatch::SendMsg(FREEVIP_GRADE_INFO, loan);
}

}
