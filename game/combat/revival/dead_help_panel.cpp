#include "combat/revival/dead_help_panel.h"

#include "core/diagnostics/log.h"
#include "messages/DeadHelpSysSpace.h"

Map<int32_t, Ref<DeadHelpSysSpace::HelpPlayerData>> DeadHelpPanel::msgDic;

void DeadHelpPanel::AddParam(const Ref<DeadHelpSysSpace::DeadHelpData>& data)
{
    const bool isKnown = msgDic.has(data->nIndex);
    msgDic.set(data->nIndex, data->playerInfo);
    MsgDispatch::SendMsg(isKnown ? EventId("DeadHelpPanel_RefreshParam") : "DeadHelpPanel_AddParam",
                         data);
}

void DeadHelpPanel::DeleteParam(int32_t index)
{
    if (!msgDic.remove(index))
        LoggerHelper::Debug("找不到index:" + std::to_string(index));
}
