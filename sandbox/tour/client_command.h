#pragma once

#include "engine/names.h"

namespace sandbox {

// Returns the shell command that starts the built client with these arguments.
Text clientCommand(const std::vector<Text>& arguments);

}
