/*
 * Takes the seconds left of two offers from the server's messages and passes them on to listeners;
 * only the super fashion is counted down here.
 */
#include "economy/fashion/super_fashion_logic.h"

#include "messages/Misc.h"

namespace LogicLibrary {

void ChaoJiShiZhuangLogic::Result_PanelData(const Ref<Misc::S_C_OnlineSuperFashionCountDown>& offer)
{
    // A negative count becomes 0, so -5 stops the countdown just as 0 does.
    timer = std::max<int32_t>(offer->nCountDown, 0);
    if (timer > 0)
        timeLeft.start(timer, {this, &ChaoJiShiZhuangLogic::tick});
    else
        timeLeft.stop();
    MsgDispatch::SendMsg(ChaoJiShiZhuangPanelData, offer);
}

// With the last second the offer's icon disappears, whether the panel is open or not.
void ChaoJiShiZhuangLogic::tick(int32_t left)
{
    timer = left;
    if (left == 0)
        MsgDispatch::SendMsg(ChaoJiShiZhuangPanelData);
}

void ChaoJiShiZhuangLogic::Result_FirstChargePanelData(const Ref<Misc::FirstRechargePrompt>& prompt)
{
    FirstTimer = prompt->nCountDown;
    MsgDispatch::SendMsg(FirstChargeTimerPanel_Tips, prompt);
}

void ChaoJiShiZhuangLogic::Dipsose()
{
    // The countdown stops first, so that no later tick writes to the cleared timer.
    timeLeft.stop();
    timer = 0;
    ModelBase::Dipsose();
}

}
