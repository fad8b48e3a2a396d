#pragma once

#include "engine/names.h"

// A text for the screens before the tables have loaded; it comes with the channel's assets. Empty
// when they have none under the key.
Text preloadText(const Text& key);
