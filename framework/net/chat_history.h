#pragma once

#include "protocol/records/chat.h"

// The newest lines of a channel, the oldest first; an empty list for a number that has no tab.
List<Ref<ChatItemParam>> chatLinesOf(int32_t channel);

// Adds the line to a channel's list, and lets that tab show it. A full list loses its oldest line,
// and the position of the voices that play in a row stays with its own.
void keepChatLine(NewChatType channel, const Ref<ChatItemParam>& line);
