#pragma once

#include "engine/names.h"

// Keeps what the player has typed on a panel while he is led home. A guild can be founded or get a
// notice only on his own server. From another server he is led there, and finds his text on the
// panel again.
class WordsForHome {
public:
    static void keep(const Text& panel, const Text& words);  // does nothing on his own server
    static Text take(const Text& panel);

private:
    static inline Map<Text, Text> kept;  // by role and panel
};
