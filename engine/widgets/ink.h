#pragma once

#include "engine/base/math.h"

namespace engine {

// The kind of background on which a text stands.
enum class Ground { Any, Paper, Dark };

// Returns the ground for which a text's colour was chosen: paper for dark colours, a dark ground
// for light ones. A colour in between doesn't tell and gives Any.
Ground groundFor(Color ink);

// Returns the colour if it can be read on that ground, otherwise a similar one that can. Whites,
// browns and navies are colours of plain text and become the usual ink of the ground. Other colours
// keep their hue.
Color inkOn(Ground ground, Color color);

}
