#pragma once

#include "engine/names.h"

// The channels of the chat, each with a tab of the chat panel but for the last.
enum class NewChatType {
    None = -1,
    Normal,  // general: every line
    WORLD,
    GUILD,
    TEAM,
    FUJIN,  // nearby
    ZHUBO,  // anchor
    SYSTEM,
    HORN,  // to all servers; shown among the world's lines
};

// A line of the chat.
struct ChatItemParam : Object {
    bool isRight = false;            // the own character's
    int32_t type = 0, itemType = 0;  // the channel, twice
    Text msg;                        // with its markup
    Text name;
    int64_t roleid = 0;
    int32_t job = 0, title = 0, level = 0;
    Text soundKey;            // the file of a voice line
    int32_t soundTime = 0;    // its length in seconds
    bool isNewSound = false;  // nobody has played it yet
    int32_t vipLv = 0, eqid = 0;
    List<int32_t> showTypes;  // the tabs that show it
    int32_t sex = 200;
    int32_t headBackgroundID = 0, chatBubbleID = 0, headIconID = 0;
};
