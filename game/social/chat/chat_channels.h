#pragma once

#include "engine/names.h"

namespace chat {

// How a channel is named and marked. What it doesn't have is empty.
struct Channel {
    const char *check = "", *setting = "";     // whether the main screen's box shows it
    const char *colour = "", *prefixKey = "";  // before its lines there
    const char* titleKey = "";                 // of its tab
    const char *tagSprite = "", *tagKey = "";  // on its rows
};
const Channel& channel(int32_t number);
bool isShownInBox(int32_t number);

}
