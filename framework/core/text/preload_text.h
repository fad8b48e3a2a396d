#pragma once

#include "engine/names.h"

// Returns a text for the screens that show before the tables have loaded. It comes with the
// channel's assets, and is empty if they have none under this key.
Text preloadText(const Text& key);
