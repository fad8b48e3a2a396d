#pragma once

#include "engine/names.h"

// A line of a private chat. A voice message reads "soundKey#seconds#key#", and words may follow.
struct FriendChatParam : Object {
    Text msg;
    bool right = false;  // the player himself has written it
    int32_t type = 0;
    Text job;                 // the sender's job
    bool isNewSound = false;  // a voice message that hasn't been played
    int32_t soundTime = 0;    // seconds
    Text soundKey;
    int32_t iBecomeFriendTm = -1;
};
