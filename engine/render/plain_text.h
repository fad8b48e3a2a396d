#pragma once

#include "engine/render/painter.h"

namespace engine {

// A line of text without markup, for what the engine itself writes on the screen.
int plainTextWidth(const Text& text, int size);
// The place is the line's upper left corner, in pixels from that of the screen.
void paintPlainText(Painter& painter, const Text& text, Vec2 place, int size, Color color);

}
