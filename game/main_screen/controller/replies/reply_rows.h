#pragma once

#include "core/global.h"

#include <span>

// What the in-game controller does with the reply of one window and talk.
struct ReplyRow {
    int32_t window, talk;
    void (*take)(const Ref<Stream>& payload);
};

// Hands a function the payload as the message that it declares.
template<auto take>
void decoded(const Ref<Stream>& payload)
{
    [&]<class Message>(void (*)(const Ref<Message>&)) {
        const Ref<Message> message = Global::ProtoDeserialize<Message>(payload);
        if (!message)
            throw Fault("the reply is unreadable");
        take(message);
    }(take);
}

std::span<const ReplyRow> stateReplies();
std::span<const ReplyRow> auctionReplies();
std::span<const ReplyRow> dungeonReplies();
std::span<const ReplyRow> panelReplies();
std::span<const ReplyRow> travelReplies();
