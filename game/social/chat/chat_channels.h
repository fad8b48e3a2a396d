#pragma once

#include "engine/names.h"

namespace chat {

// The names and marks of a channel. What a channel doesn't have is empty.
struct Channel {
    // The tick and the device's setting that show the channel in the chat box of the main screen.
    const char *check = "", *setting = "";
    const char *colour = "", *prefixKey = "";  // the prefix of its lines in that box
    // The caption of the tick that plays the channel's voice messages one after the other.
    const char* titleKey = "";
    const char *tagSprite = "", *tagKey = "";  // the tag on its rows in the chat panel
};
const Channel& channel(int32_t number);
bool isShownInBox(int32_t number);

}
