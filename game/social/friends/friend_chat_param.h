#pragma once

#include "engine/names.h"

// One line of a private chat. A voice line reads "soundKey#seconds#key#", maybe with words behind.
struct FriendChatParam : Object {
    Text msg;
    bool right = false;  // the player's own
    int32_t type = 0;
    Text job;                 // the sender's
    bool isNewSound = false;  // a voice line that hasn't been played
    int32_t soundTime = 0;    // seconds
    Text soundKey;
    int32_t iBecomeFriendTm = -1;
};
