#pragma once

#include "engine/names.h"

// A flag is stored as 1 or 0, and a share as a float from 0 to 1. A value that is missing or of
// another kind reads as `otherwise`.
bool storedFlag(const Text& key, bool otherwise = false);
void storeFlag(const Text& key, bool flag);
float storedShare(const Text& key, float otherwise);

// An option to hide something, as the store loads it and the display page shows it.
struct HidingOption {
    const char* key;
    bool* field;
    int32_t shownFrom;  // from this quality on, the preset doesn't hide it
};
std::span<const HidingOption> hidingOptions();

// A tick of the auto-combat page. If an option has no field, the features that need it read it from
// the device.
struct HookOption {
    const char* word;
    bool usual;
    bool* field = nullptr;

    Text key() const;
};
std::span<const HookOption> hookOptions();
Text hookKey(const char* word);
