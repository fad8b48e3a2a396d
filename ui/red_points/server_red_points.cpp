/*
 * Asks the server for the red points and announces what it answers. The request goes out when a
 * character has loaded; an answer is either the full list or a single point, told apart by `talk`,
 * and is passed on as local events.
 */
#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/global.h"
#include "messages/RedPoint.h"
#include "net/inter_client.h"
#include "ui/ui_msg_receive.h"

void UIMsgReceive::askForRedPoints()
{
    // Emptied before asking, so that points absent from the new list do not linger.
    Global::mInterClient->mRedPointDic.clear();
    Global::mInterClient->LuaMsg("redpoint", 100, "");
}

void UIMsgReceive::takeRedPoints(int32_t talk, const Ref<Stream>& payload)
{
    enum { All = 1, One };
    constexpr int32_t forecast = 1305;
    const Map<int32_t, int32_t> states = Global::mInterClient->mRedPointDic;
    if (talk == One) {
        const auto point = Global::ProtoDeserialize<RedPoint::RedPointInfo>(payload);
        states.set(point->windowid, point->redpointnum);
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, point->windowid, true);
    } else if (talk == All) {
        const auto list = Global::ProtoDeserialize<RedPoint::RedPointMsg>(payload);
        for (const Ref<RedPoint::RedPointInfo>& point : list->pointlist) {
            states.set(point->windowid, point->redpointnum);
            if (point->windowid == forecast)
                MsgDispatch::SendMsg("FunctionOfForecast");
            MsgDispatch::SendMsg(LocalMsgType::HUODONG_RED_POINT, point->windowid, true);
        }
        // Sent once, after the whole list is stored; -1 stands in place of a single window id.
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, -1, true);
    }
}
