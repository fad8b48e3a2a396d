#pragma once

#include "engine/names.h"

namespace sandbox {

// The buttons of the main screen that leave the screen or cover one another; empty when none does.
Text findCrowding();

}
