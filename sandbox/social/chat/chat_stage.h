#pragma once

#include "engine/names.h"

namespace sandbox {

// The main screen with the open chat panel, and no server. Benchmarks and fuzzers use it.
struct ChatStage {
    static void build();
    // Lets the client receive a line that another player says to the world.
    static void hear(const Text& line);
};

}
