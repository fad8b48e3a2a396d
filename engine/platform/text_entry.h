#pragma once

#include "engine/base/containers.h"
#include "engine/base/math.h"

#include <optional>

namespace engine {

// What the system's input method makes of the player's keys before he has chosen his characters.
// Empty when he composes nothing.
struct Composition {
    Text text;
    int caret = 0;  // number of characters before the caret
    bool operator==(const Composition&) const = default;
};

// Text entry by an input method, a phone's keyboard and the clipboard. The characters that the
// player has chosen come as typed ones, in Input::typed().
namespace TextEntry {

// These characters stand among the typed ones for keys that delete a character or move the caret.
constexpr char deleteBefore = '\b', deleteBehind = '\x7f', toLeft = '\x1c', toRight = '\x1d';

// From now on keys go through the input method, which shows its choices beside the caret, and a
// phone shows its keyboard. Without a caret this ends. The caret's place is in pixels from the
// lower left corner.
void awaitText(std::optional<Rect> caret);
std::optional<Rect> awaitedAt();

const Composition& composition();
void compose(const Composition& composition);  // called for the window's events, and by tests
void drop();                                   // ends the composition, in the input method, too

Text clipboard();  // without a window, only what the program itself has copied
void setClipboard(const Text& text);

}

}
