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

// Where frames are drawn. Without a window the program runs all the same, and draws a picture when
// it is asked for one. A hidden or minimised window draws nothing and has few frames.
namespace Window {

// False, with a log line, where there is no display; a Fault where one offers no OpenGL ES 3.
bool open(const Text& title);
bool isOpen();
void close();
void leaveFullScreen();

// The present frame. These fail, with a log line, where there is no OpenGL ES 3.
std::shared_ptr<Pixels> picture();
bool savePicture(const Text& path);  // as a PNG file
DrawCounts drawUnseen();             // as for the window, and to its end: for those who measure

}

}
