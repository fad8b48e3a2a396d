#pragma once

#include "engine/names.h"

namespace sandbox {

// What starts the built client from a shell.
Text clientCommand(const std::vector<Text>& arguments);

}
