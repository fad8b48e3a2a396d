#pragma once

#include "engine/names.h"

// Announces an artifact that the player has just made, with a line in the chat and with the unlock
// panel.
class ArtifactNews {
public:
    void hear(int32_t typeId);
    void tellChat();  // writes the line once; pages also call it when they close early
    // Shows the unlock panel with two buttons. One leads to the artifact's own page, the other
    // stays here and has `stayKey` as its caption.
    void announce(const Text& stayKey);
    static void display(int32_t typeId);  // shows the unlock panel with its usual button

private:
    int32_t untold_ = 0, typeId_ = 0;
};
