/*
 * Sends the request for the address and passes the reply on to its listeners as a local message.
 */
#include "settings/outside_link/outside_link_logic.h"

#include "core/global.h"
#include "messages/Misc.h"
#include "net/inter_client.h"

namespace LogicLibrary {

void ThirdPartSkipAddrPanelLogic::Request_ThirdPartSkipAddrInfo()
{
    if (Global::mInterClient)
        Global::SendLuaMsg(ProtoName, 102);
}

void ThirdPartSkipAddrPanelLogic::UpdateThirdPartSkipAddr(const Ref<Stream>& stream)
{
    const auto page = stream && !stream->bytes.empty()
                          ? Global::ProtoDeserialize<Misc::Msg_S_C_Third_Part_Skip_addr>(stream)
                          : nullptr;
    // Sent even with a null page, so that the waiting panel still closes.
    MsgDispatch::SendMsg(UpdateThird_Part_Skip_addr, page);
}

}
