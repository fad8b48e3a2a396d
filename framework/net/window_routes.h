#pragma once

#include "engine/names.h"

// Who hears a reply of the feature channel: a method of a logic object, both by name. It gets the
// message in the type that it declares, or the payload itself as a Stream.
struct WindowRoute {
    int32_t window;
    int32_t talk;
    const char* logicClass;
    const char* method;

    void deliver(const Ref<Stream>& payload) const;

    // In the order of their turns.
    static std::span<const WindowRoute> of(int32_t window, int32_t talk);
    static std::span<const WindowRoute> all();
    static bool knows(int32_t window);
    // Whether a view hears it in the place of a logic object: after the scripts, as that would.
    static bool isForView(int32_t window, int32_t talk);
};
