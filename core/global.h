#pragma once

#include "engine/names.h"

// The state and services that everything reaches. Each function is defined in the folder whose
// things it handles.
class Global {
public:
    // The text of a key in the player's language, with the arguments in the places of {0}, {1} and
    // so on; empty for an unknown key.
    static Text GetTip(const Text& key, const ValueList& args);
    template<class... Args>
    static Text GetTip(const Text& key, const Args&... args)
    {
        return GetTip(key, ValueList{Value(args)...});
    }
};
