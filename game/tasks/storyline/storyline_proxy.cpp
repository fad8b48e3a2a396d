/*
 * Carries the storyline's traffic with the server in both directions. Requests are packed into a
 * message and sent under a window name and a number, without waiting for an answer. Answers of all
 * kinds arrive together in CommonLuaMsg, which recognises them by window and number and passes
 * them on, mostly as events that the manager or a panel listens to. Requesting a chapter also
 * leaves a note in the manager, which it needs to interpret the reply.
 */
#include "tasks/storyline/storyline_proxy.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "messages/Misc.h"
#include "messages/copy_checkpoint.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "tasks/storyline/storyline_manager.h"

void StorylineProxy::RegisterProxy()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &StorylineProxy::CommonLuaMsg);
}

void StorylineProxy::DisposeProxy()
{
    unlistenAll();
}

void StorylineProxy::RequestChapterInfo(int32_t chapter)
{
    // Noted before sending, so the manager knows the requested chapter when the reply arrives.
    // Without a manager the request is still sent.
    if (const Ref<StorylineManager> manager = StorylineManager::current())
        manager->SetReqChapter(chapter);
    const auto request = make<copy_checkpoint::C_S_Get_Chapter_Info>();
    // Negative chapters are sent as 0, although the manager keeps the number as it was given.
    request->chapter = std::max(chapter, 0);
    Global::SendLuaMsg("copy_checkpoint", 100, request);
}

void StorylineProxy::RequestChallenge(int32_t sectionIndex)
{
    // Numbers below 1 are logged and never reach the server.
    if (sectionIndex < 1)
        return LoggerHelper::Error("关卡ID必须大于0");
    const auto request = make<copy_checkpoint::C_S_Challenge>();
    request->copyId = sectionIndex;
    Global::SendLuaMsg("copy_checkpoint", 101, request);
}

void StorylineProxy::RequestBuyChallengeTimes()
{
    Global::SendLuaMsg("copy_checkpoint", 102, make<copy_checkpoint::C_S_Buy_Challenge_Num>());
}

void StorylineProxy::RequestSweepChapter(int32_t copyId, int32_t num)
{
    const auto request = make<copy_checkpoint::C_S_Sweep>();
    request->copyId = copyId;
    request->num = num;
    Global::SendLuaMsg("copy_checkpoint", 103, request);
}

void StorylineProxy::RequestGetChapterRewards(int32_t chapter, int32_t index)
{
    const auto request = make<copy_checkpoint::C_S_Get_Star_Award>();
    request->chapter = chapter;
    request->index = index;
    Global::SendLuaMsg("copy_checkpoint", 104, request);
}

void StorylineProxy::RequestGetMeal()
{
    Global::SendLuaMsg("misc", 107, nullptr);
}

void StorylineProxy::CommonLuaMsg(const ValueMap& news)
{
    const WindowReply reply = WindowReply::fromValue(news);
    using namespace copy_checkpoint;
    constexpr int32_t window = 2022;
    // Meals come under a window of their own and go straight to the manager's static method, which
    // sends the event itself.
    if (const auto meal = reply.as<Misc::Msg_S_C_Send_Meal>(2009, 10))
        StorylineManager::OnGetMeal(meal);
    else if (const auto chapter = reply.as<S_C_Chapter_Info>(window, 1))
        MsgDispatch::SendMsg(StorylineMsg::STORYLINE_CHAPTERINFO_UPDADE, chapter, true);
    else if (const auto purchase = reply.as<S_C_Buy_Challenge_Num_Res>(window, 2))
        MsgDispatch::SendMsg(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES, purchase);
    else if (const auto sweep = reply.as<S_C_Sweep_Res>(window, 3)) {
        // A sweep uses up challenges, so its counts are wrapped as a purchase reply and take the
        // same way into the manager. They go out ahead of the sweep's result.
        const auto counts = make<S_C_Buy_Challenge_Num_Res>();
        counts->param = sweep->param;
        MsgDispatch::SendMsg(StorylineMsg::STORYLINE_BUY_CHALLENG_TIMES, counts);
        MsgDispatch::SendMsg(StorylineMsg::STORYLINE_SWEEP_RESULT, sweep->list);
    } else if (const auto chests = reply.as<S_C_Get_Star_Award_Res>(window, 4))
        MsgDispatch::SendMsg(StorylineMsg::STORYLINE_CHAPTER_REWARDS_STATE_CHANGE, chests);
}
