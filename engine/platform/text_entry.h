#pragma once

#include "engine/base/containers.h"
#include "engine/base/math.h"

#include <optional>

namespace engine {

// What the system's input method has made of the player's keys while he can still choose otherwise;
// empty when there is nothing.
struct Composition {
    Text text;
    int caret = 0;  // characters before it
    bool operator==(const Composition&) const = default;
};

// How text comes to a line but by plain keys. The characters that he has chosen are typed.
namespace TextEntry {

// Keys that change the line or move its caret come among the characters, as these.
constexpr char deleteBefore = '\b', deleteBehind = '\x7f', toLeft = '\x1c', toRight = '\x1d';

// Keys go through the input method, whose choices open beside the caret, and a phone shows its
// keyboard. Without a caret keys are only keys. In pixels from the lower left corner.
void awaitText(std::optional<Rect> caret);
std::optional<Rect> awaitedAt();

const Composition& composition();
void compose(const Composition& composition);  // from the window's system, and from a test
void drop();                                   // the input method forgets it too

Text clipboard();  // without a window, what the program itself has put there
void setClipboard(const Text& text);

}

}
