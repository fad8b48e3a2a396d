/*
 * Keeps the server's red point numbers in mInterClient->mRedPointDic under their window ids.
 * askForRedPoints empties it and requests the numbers, takeRedPoints stores a whole list and
 * takeRedPoint a single change. Both then send FRESH_RED_POINT.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/RedPoint.h"
#include "net/inter_client.h"
#include "main_screen/controller/ui_msg_receive.h"

void UIMsgReceive::askForRedPoints()
{
    // takeRedPoints only sets the ids it is given, so an id that is absent from the new list would
    // otherwise keep its old number.
    Global::mInterClient->mRedPointDic.clear();
    Global::mInterClient->LuaMsg("redpoint", 100, "");
}

void UIMsgReceive::takeRedPoints(const Ref<RedPoint::RedPointMsg>& list)
{
    constexpr int32_t forecast = 1305;
    for (const Ref<RedPoint::RedPointInfo>& point : list->pointlist) {
        Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
        if (point->windowid == forecast)
            MsgDispatch::SendMsg("FunctionOfForecast");
        MsgDispatch::SendMsg(LocalMsgType::HUODONG_RED_POINT, point->windowid, true);
    }
    // The -1 stands in place of a window id. It goes out once, after the loop, when the dictionary
    // holds the whole list.
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, -1, true);
}

void UIMsgReceive::takeRedPoint(const Ref<RedPoint::RedPointInfo>& point)
{
    Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, point->windowid, true);
}
