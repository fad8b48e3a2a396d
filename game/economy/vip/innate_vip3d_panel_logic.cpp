#include "economy/vip/innate_vip3d_panel_logic.h"

#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/Vipwindow.h"
#include "ui/panels/ui_manager.h"

namespace LogicLibrary {

void InnateVIP3DPanelLogic::UpdateInnateVip3DInfo(
    const Ref<Vipwindow::s_c_vip_level_info_res>& info)
{
    for (const auto& level : info->levelList) {
        int32_t& days = daysLeft[int32_t(level->nType)];
        if (std::exchange(days, level->nRemainDay) != 0 && days == 0)
            offering.start(offerRenewal());
    }
    MsgDispatch::SendMsg(INFO, info);
}

// Asks the player to renew a membership that has run out. That may have happened while he was away,
// so the question waits until he has entered the game.
Routine InnateVIP3DPanelLogic::offerRenewal()
{
    while (Global::uiMsgReceive->isLoading())
        co_await realSeconds(0.1);
    UIManager::Open("vipalertpanel");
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

void InnateVIP3DPanelLogic::Dipsose()
{
    offering.stop();
    ModelBase::Dipsose();
}

}
