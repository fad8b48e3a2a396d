#pragma once

#include "engine/names.h"

// Leads a reply of the feature channel to a method of a logic object, both by name. The method gets
// the message in the type that it declares, or the undecoded payload as a Stream.
struct WindowRoute {
    int32_t window;
    int32_t talk;
    const char* logicClass;
    const char* method;

    void deliver(const Ref<Stream>& payload) const;

    // Returns the routes of a reply, in the order in which their methods hear it.
    static std::span<const WindowRoute> of(int32_t window, int32_t talk);
    static std::span<const WindowRoute> all();
    static bool knows(int32_t window);
    // Returns whether the scripts hear this reply before the views do, and may keep it from them.
    static bool isForView(int32_t window, int32_t talk);
};
