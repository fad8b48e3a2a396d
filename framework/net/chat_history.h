#pragma once

#include "protocol/records/chat.h"

// Returns the newest lines of a channel, the oldest of them first, or an empty list if the channel
// has no tab.
List<Ref<ChatItemParam>> chatLinesOf(int32_t channel);

// Adds a line to a channel's list, so that the channel's tab shows it. A full list loses its oldest
// line. If the voice messages of this channel are playing one after the other, the position of the
// next one moves with it.
void keepChatLine(NewChatType channel, const Ref<ChatItemParam>& line);
