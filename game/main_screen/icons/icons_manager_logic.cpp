#include "main_screen/icons/icons_manager_logic.h"

#include "core/global.h"
#include "messages/PushPanelNamespace.h"
#include "protocol/inter_protocol.h"

namespace LogicLibrary {

IconsManagerLogic::IconsManagerLogic() : ViewLogic("IconsManagerData_Awake") {}

void IconsManagerLogic::bind()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &IconsManagerLogic::CommonLuaMsg);
}

void IconsManagerLogic::CommonLuaMsg(const ValueMap& reply)
{
    constexpr int32_t firstRecharge = 10003;
    if (!Data || reply.at("windowid") != Value(67) || reply.at("talkid") != Value(3))
        return;
    const auto push =
        Global::ProtoDeserialize<PushPanelNamespace::PushPanel>(reply.at("msg").to<Ref<Stream>>());
    if (!push || push->nId != firstRecharge)
        return;
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", true, true);
    Data->startRoutine(WaitNeedShow());
}

Routine IconsManagerLogic::WaitNeedShow()
{
    co_await seconds(1);
    NeedShow = true;
}

}
