#pragma once

#include "engine/names.h"

// What the client holds at this moment, for tests that play something again and again.
struct Holdings {
    static Holdings now();
    static size_t allocatedBytes();  // of the whole program, with its graphics driver

    std::map<Text, int64_t> counts;  // of nodes, components, listeners, textures
    double megabytes = 0;            // the allocated memory
};
