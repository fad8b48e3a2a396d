#pragma once

#include "engine/names.h"

// The channels of the chat. Each has a tab in the chat panel, except HORN.
enum class NewChatType {
    None = -1,
    Normal,  // 综合, which shows lines of the other channels
    WORLD,
    GUILD,
    TEAM,
    FUJIN,  // players nearby
    ZHUBO,  // 主播, live hosts
    SYSTEM,
    HORN,  // heard on all servers, and shown among the world's lines
};

// A line of the chat.
struct ChatItemParam : Object {
    bool isRight = false;            // the player himself has said it
    int32_t type = 0, itemType = 0;  // the channel, in both
    Text msg;                        // with its markup
    Text name;
    int64_t roleid = 0;
    int32_t job = 0, title = 0, level = 0;
    Text soundKey;            // the file of a voice message
    int32_t soundTime = 0;    // the message's length in seconds
    bool isNewSound = false;  // the player hasn't heard it yet
    int32_t vipLv = 0, eqid = 0;
    List<int32_t> showTypes;  // the channels whose tabs show it
    int32_t sex = 200;
    int32_t headBackgroundID = 0, chatBubbleID = 0, headIconID = 0;
};
