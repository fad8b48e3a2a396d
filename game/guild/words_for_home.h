#pragma once

#include "engine/names.h"

// What the player has written in a panel whose deed is done on his own server only. From another
// one he is led home for it, and finds his words there again.
class WordsForHome {
public:
    static void keep(const Text& panel, const Text& words);  // nothing on his own server
    static Text take(const Text& panel);

private:
    static inline Map<Text, Text> kept;  // by role and panel
};
