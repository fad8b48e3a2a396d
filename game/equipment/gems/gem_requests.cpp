/*
 * Builds the requests of the gem pages and sends them under the stone inlay system. The `about`
 * templates fill in the position, and the hole where one is needed, so a function adds only what
 * is its own. Composing a single gem differs: it goes to the fusion system, as the item type in
 * plain text.
 */
#include "equipment/gems/gem_requests.h"

#include "core/global.h"
#include "messages/StoneInlay.h"
#include "net/inter_client.h"

namespace gemRequests {

using namespace StoneInlay;

// The message type must have an nPos field, or the call does not compile.
template<class Request>
static Ref<Request> about(int32_t position)
{
    const auto request = make<Request>();
    request->nPos = position;
    return request;
}

template<class Request>
static Ref<Request> about(int32_t position, int32_t hole)
{
    const auto request = about<Request>(position);
    request->nStonePos = hole;
    return request;
}

void inlay(int32_t position, int32_t hole, int32_t bagPosition)
{
    const auto request = about<Msg_C2S_StoneInlay_Notify_Inlay>(position, hole);
    request->nBagStonePos = bagPosition;
    Global::SendLuaMsg(system, Inlay, request);
}

void extract(int32_t position, int32_t hole)
{
    Global::SendLuaMsg(system, Extract, about<Msg_C2S_StoneInlay_Notify_Extract>(position, hole));
}

void levelUp(int32_t position, int32_t hole)
{
    Global::SendLuaMsg(system, LevelUp, about<Msg_C2S_StoneInlay_Notify_LvUp>(position, hole));
}

void compose(int32_t typeId)
{
    Global::SendLuaMsg("fusion", 100, std::to_string(typeId));
}

void composeAll(int32_t position)
{
    Global::SendLuaMsg(system, ComposeAll, about<Msg_C2S_StoneInlay_Notify_Auto_Fusion>(position));
}

void preview(int32_t position)
{
    Global::SendLuaMsg(system, Preview,
                       about<Msg_C2S_StoneInlay_Notify_Dummy_Auto_Fusion>(position));
}

}
