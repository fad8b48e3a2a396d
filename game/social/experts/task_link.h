#pragma once

#include "engine/names.h"

// Leads to where a task of an expert is done: to a channel of the chat, with words to say there, or
// from 1000 on to a function. False for a task that is done nowhere.
bool followTaskLink(int32_t link, const Text& words = {});
