#pragma once

#include "engine/names.h"

namespace sandbox {

// Returns the buttons of the main screen that leave the screen or cover one another, or an empty
// text if there are none.
Text findCrowding();

}
