/*
 * Finds the function for a server reply by its window and talk numbers in the five reply tables
 * and runs it on the payload, logging exceptions so that one bad reply doesn't reach the caller.
 */
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "main_screen/controller/replies/reply_rows.h"
#include "main_screen/controller/ui_msg_receive.h"

#include <fmt/format.h>

static const ReplyRow* findReplyRow(int32_t window, int32_t talk)
{
    // The returned pointer outlives the loop's spans only if the rows themselves do, so the tables
    // must be static. The first match wins.
    for (const auto rows :
         {stateReplies(), auctionReplies(), dungeonReplies(), panelReplies(), travelReplies()})
        for (const ReplyRow& row : rows)
            if (row.window == window && row.talk == talk)
                return &row;
    return nullptr;
}

void UIMsgReceive::CommonLuaMsg(const ValueMap& reply)
{
    constexpr int32_t auction = 86;
    const auto window = reply.at("windowid").to<int32_t>(), talk = reply.at("talkid").to<int32_t>();
    const auto payload = reply.at("msg").to<Ref<Stream>>();
    if (!payload || !Global::mInterClient)  // the session may have ended while the event waited
        return;
    try {
        if (const ReplyRow* row = findReplyRow(window, talk))
            row->take(payload);
        // The event follows the row's function, so listeners find the auction stores already
        // updated. It is also sent for talks without a row, but not after an exception.
        if (window == auction)
            MsgDispatch::SendMsg("AuctionLogic_CommonLuaMsg", reply, true);
    } catch (const std::exception& problem) {
        LoggerHelper::Error(fmt::format("{} {} {}", window, talk, problem.what()));
    }
}
