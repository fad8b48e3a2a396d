#pragma once

#include "engine/base/containers.h"

#include <memory>

namespace engine {

struct Pixels;

// What a frame took, and what the graphics card holds after it.
struct DrawCounts {
    int calls = 0, triangles = 0;
    int textures = 0, buffers = 0;
};

// The window in which frames are drawn. Without one the program runs all the same, and draws a
// picture when it is asked for one. A hidden or minimised window draws nothing and has few frames.
namespace Window {

// Returns false, with a log line, if there is no display. Throws a Fault if the display offers no
// OpenGL ES 3.
bool open(const Text& title);
bool isOpen();
void close();
void leaveFullScreen();

// These draw the present frame. Without OpenGL ES 3 they fail with a log line.
std::shared_ptr<Pixels> picture();
bool savePicture(const Text& path);  // as a PNG file
DrawCounts drawUnseen();             // draws as for the window and waits for the end, for measuring

}

}
