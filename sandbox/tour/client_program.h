#pragma once

#include "engine/names.h"

namespace sandbox {

// The built client, run to its end as a program of its own, with a screen of the same size and
// the same delay. All that it writes is kept.
struct ClientProgram {
    explicit ClientProgram(const std::vector<Text>& arguments, bool headless = true);

    Text output;
    int status;  // -1 for a crash
};

// Does the work for each name, on as many threads as there are processors.
void sideBySide(std::span<const Text> names, const std::function<void(const Text&)>& work);

}
