#pragma once

#include "engine/names.h"

namespace sandbox {

// Runs the built client as a program of its own, and waits for its end. It has a screen of the same
// size and the same delay as this program. `output` keeps all that it writes.
struct ClientProgram {
    explicit ClientProgram(const std::vector<Text>& arguments, bool headless = true);

    Text output;
    int status;  // -1 if the program has crashed
};

// Calls `work` for each name, on as many threads as there are processors.
void sideBySide(std::span<const Text> names, const std::function<void(const Text&)>& work);

}
