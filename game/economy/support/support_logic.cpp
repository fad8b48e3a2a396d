/*
 * Links the panels to the server for two groups of messages, the pavilion's and the infinite
 * gifts'. A request goes out under the name of its group and a number, so 200 orders a good in one
 * group and claims a gift's daily award in the other. A reply is sent on unchanged as an event to
 * the panels that listen. No reply is stored here, and nPlayerStar is set by the pavilion panel.
 */
#include "core/global.h"
#include "economy/support/support_pavilion.h"
#include "messages/InfiniteResourse.h"
#include "messages/SupporResPavilion.h"

namespace LogicLibrary {

void SupportResourceGePanelLogic::RequestOpenPanel()
{
    Global::SendLuaMsg("SupporResPavilion", 100, nullptr);
}

void SupportResourceGePanelLogic::RequestBuyItem(int32_t id, int32_t buyNum)
{
    const auto order = make<SupporResPavilion::C_S_BuyItem>();
    order->nId = id;
    order->nNum = buyNum;
    Global::SendLuaMsg("SupporResPavilion", 200, order);
}

void SupportResourceGePanelLogic::ReceiveOpenPanel(
    const Ref<SupporResPavilion::S_C_OpenPanel>& pavilion)
{
    MsgDispatch::SendMsg(SupportResourceGePanelLogic_ReceiveOpenPanel, pavilion);
}

void SupportResourceGePanelLogic::ReceiveBuyItem(const Ref<SupporResPavilion::S_C_BuyItem>& bought)
{
    MsgDispatch::SendMsg(SupportResourceGePanelLogic_ReceiveBuyItem, bought);
}

void SupportResourceGePanelLogic::RequestOpenInfiniteResoursePanel()
{
    Global::SendLuaMsg("InfiniteResourse", 100, nullptr);
}

void SupportResourceGePanelLogic::RequestGetInfiniteResourseEveryAward(int32_t id)
{
    const auto request = make<InfiniteResourse::ReceiveDailyReward>();
    request->nId = id;
    Global::SendLuaMsg("InfiniteResourse", 200, request);
}

void SupportResourceGePanelLogic::RequestGetInfiniteResourseFreeActive()
{
    // The request names no gift, so the choice of the one to activate is left to the server.
    Global::SendLuaMsg("InfiniteResourse", 300, nullptr);
}

void SupportResourceGePanelLogic::ReceiveOpenInfiniteResoursePanel(
    const Ref<InfiniteResourse::OpenPanel>& gifts)
{
    MsgDispatch::SendMsg(InfiniteResoursePanel_OpenPanel, gifts);
}

void SupportResourceGePanelLogic::ReceiveInfiniteResourseUpdateSiglePanel(
    const Ref<InfiniteResourse::UpdateSiglePanel>& gift)
{
    // The pavilion panel listens to this event too, and then asks for its goods again.
    MsgDispatch::SendMsg(InfiniteResoursePanel_UpdateSiglePanel, gift);
}

}
