#pragma once

#include "engine/names.h"

// Leads the player to where a task of an expert is done. A link below 1000 opens that channel of
// the chat, with words to say there. A higher link is the id of a function. Returns false if the
// task is done nowhere.
bool followTaskLink(int32_t link, const Text& words = {});
