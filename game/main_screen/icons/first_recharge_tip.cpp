/*
 * Shows the first-recharge tip window beside its icon and takes it away again. A push for that
 * function sets the flag after one second, while opening the recharge, closing the tip or leaving
 * the map clears it. The changes go through setNeedShow, which touches the window only when the
 * flag really flips.
 */
#include "core/global.h"
#include "economy/recharge/first_recharge_bubble.h"
#include "economy/recharge/open_recharge.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "messages/PushPanelNamespace.h"
#include "settings/functions/function_id.h"

namespace LogicLibrary {

void IconsManagerLogic::announceFirstRecharge(const Ref<PushPanelNamespace::PushPanel>& push)
{
    if (push->nId != FunctionId::firstRecharge)
        return;
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", true, true);
    if (isViewShown())
        Data->startRoutine(WaitNeedShow());
}

Routine IconsManagerLogic::WaitNeedShow()
{
    co_await seconds(1);
    setNeedShow(true);
}

bool IconsManagerLogic::NeedShow() const
{
    return _needShow;
}

void IconsManagerLogic::setNeedShow(bool show)
{
    if (std::exchange(_needShow, show) != show)
        PlayAnim();
}

void IconsManagerLogic::PlayAnim()
{
    Data->firstRechargeWindow->setActive(_needShow);
    if (!_needShow)
        return;
    Data->firstRechargeWindow->component<ShouChongTipData>()->InitObj();
    placeTipWindow();
}

void IconsManagerLogic::placeTipWindow()
{
    const Vec3 icon = Data->node()->toLocal(Data->btnShouChong->node()->position());
    // Reposition() calls this again while the window is active, as a new layout may have moved the
    // icon.
    Data->firstRechargeWindow->setLocalPosition(icon + Vec3{28, -280});
}

void IconsManagerLogic::OpenShouChong()
{
    setNeedShow(false);
    openRecharge();
}

void IconsManagerLogic::CloseShouChong()
{
    setNeedShow(false);
}

void IconsManagerLogic::cNotifyMapLeave()
{
    setNeedShow(false);
}

}
