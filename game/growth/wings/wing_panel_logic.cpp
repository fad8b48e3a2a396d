/*
 * Turns the clicks of the wing's page into requests, and passes the server's answer on as an
 * event. The type of a click is kept in curClickType from the sending until the event has been
 * sent, so that listeners can tell what the answer belongs to.
 */
#include "growth/wings/wing_panel_logic.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "messages/Wing.h"
#include "net/inter_client.h"

static std::optional<int32_t> numberToSend(const Value& param)
{
    // The lowest number stands for "not a number", so 0 can still be sent.
    constexpr int32_t none = std::numeric_limits<int32_t>::min();
    const int32_t number = numberIn(param, none);
    return number == none ? std::nullopt : std::optional(number);
}

void WinPanelLogic::SendMsg(int32_t msgId, const Value& param1, const Value& param2)
{
    const std::optional<int32_t> first = numberToSend(param1), second = numberToSend(param2);
    if (msgId == OpenPanel) {
        // The request must hold a message. One with a text asks for the wing's stars.
        Global::SendLuaMsg(systemName, OpenPanel, Ref<Object>());
    } else if (msgId == ClickButton && first && second) {
        curClickType = *first;
        const auto request = make<Wing::C_S_ClickButton>();
        request->nClickType = *first;
        request->bSelectBuy = *second;
        Global::SendLuaMsg(systemName, ClickButton, request);
    } else if (msgId == ClickHide && first) {
        LoggerHelper::Warning("请求隐藏翅膀==" + std::to_string(*first), {}, false);
        const auto request = make<Wing::C_S_ClickHideButton>();
        request->nClickResult = *first;
        Global::SendLuaMsg(systemName, ClickHide, request);
    }
}

void WinPanelLogic::UpdateWinPanelInfo(const Ref<Wing::S_C_OpenPanel>& info)
{
    constexpr float whole = 10000;
    // Comes in ten-thousandths, so 1500 becomes 0.15. It must be stored before the event, since
    // listeners redraw attribute rows that read it through GetWingAddValue.
    wingAddValue = float(info->nWingAdd) / whole;
    MsgDispatch::SendMsg(WinPanel_BackInfo, info, true);
    curClickType = None;
}

float WinPanelLogic::GetWingAddValue() const
{
    return wingAddValue;
}
