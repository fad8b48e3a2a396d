#pragma once

#include "engine/base/math.h"

namespace engine {

// What a text is read against.
enum class Ground { Any, Paper, Dark };

// The ground that a text's own colour was chosen for; colours between the two don't tell.
Ground groundFor(Color ink);

// The colour, if it can be read there. Else its likeness that can: whites and browns are plain
// text, so they become that ground's; others keep their hue.
Color inkOn(Ground ground, Color color);

}
