#include "tasks/storyline/storyline_proxy.h"

#include "core/global.h"
#include "messages/Misc.h"
#include "messages/copy_checkpoint.h"
#include "protocol/inter_protocol.h"
#include "tasks/storyline/storyline_manager.h"

void StorylineProxy::RegisterProxy()
{
    StorylineManager::OnGetMeal(nullptr);  // it was another character's
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &StorylineProxy::CommonLuaMsg);
}

void StorylineProxy::DisposeProxy()
{
    unlistenAll();
}

void StorylineProxy::RequestChapterInfo(int32_t chapter)
{
    const auto request = make<copy_checkpoint::C_S_Get_Chapter_Info>();
    request->chapter = std::max(chapter, 0);
    Global::SendLuaMsg("copy_checkpoint", 100, request);
}

void StorylineProxy::RequestGetMeal()
{
    Global::SendLuaMsg("misc", 107, nullptr);
}

void StorylineProxy::CommonLuaMsg(const ValueMap& reply)
{
    if (reply.at("windowid") != Value(2009) || reply.at("talkid") != Value(10))
        return;
    if (const auto payload = reply.at("msg").to<Ref<Stream>>())
        StorylineManager::OnGetMeal(Global::ProtoDeserialize<Misc::Msg_S_C_Send_Meal>(payload));
}
