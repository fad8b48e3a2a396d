#pragma once

#include "engine/render/painter.h"

namespace engine {

// For text that the engine itself writes on the screen: one line, without markup.
int plainTextWidth(const Text& text, int size);
// `place` is the upper left corner of the line, in pixels from that of the screen.
void paintPlainText(Painter& painter, const Text& text, Vec2 place, int size, Color color);

}
