/*
 * Sends the server the requests for reward states and for claims. The states come back as a
 * message of their own, so callers get no direct result.
 */
#include "settings/preview/function_preview_proxy.h"

#include "core/global.h"
#include "messages/Misc.h"

void FunctionPreviewProxy::RequestFunctionPreviewInfos()
{
    Global::SendLuaMsg("misc", 105, nullptr);
}

void FunctionPreviewProxy::RequestGetAwards(int32_t configId)
{
    const auto claim = make<Misc::Msg_C_S_Get_SystemOpen_Award>();
    claim->id = configId;
    Global::SendLuaMsg("misc", 106, claim);
}

void FunctionPreviewProxy::RegisterProxy()
{
    listen(2009, 9, &FunctionPreviewProxy::ReceiveFunctionPreviewInfos);
}

void FunctionPreviewProxy::DisposeProxy()
{
    unlistenAll();
}

void FunctionPreviewProxy::ReceiveFunctionPreviewInfos(
    const Ref<Misc::Msg_S_C_SystemOpen_Award_State>& states)
{
    // Passed on as it came; the panel and the preview on the main screen both listen for it.
    MsgDispatch::SendMsg(refreshEvent, states->stateList);
}
