#pragma once

#include "engine/names.h"

namespace sandbox {

// For benchmarks and fuzzers: the main screen with the open chat panel, and no server.
struct ChatStage {
    static void build();
    static void hear(const Text& line);  // from another player in the world's channel, off the wire
};

}
