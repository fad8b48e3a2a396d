#pragma once

#include "engine/base/containers.h"

namespace engine {

// Where frames are drawn. Without a window the program runs all the same, and draws a picture when
// it is asked for one.
namespace Window {

bool open(const Text& title);  // false, with a log line, where there is no display
bool isOpen();
void close();

bool savePicture(const Text& path);  // the present frame, as a PNG file

}

}
