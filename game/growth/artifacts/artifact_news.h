#pragma once

#include "engine/names.h"

// Tells of an artifact that has just been made: one line in the chat, and the unlock display.
class ArtifactNews {
public:
    void hear(int32_t typeId);
    void tellChat();  // unless it has been told; also when the page closes early
    // With the way to the artifact's own page, and that caption on the button beside it.
    void announce(const Text& stayKey);
    static void display(int32_t typeId);  // without buttons that lead on

private:
    int32_t untold_ = 0, typeId_ = 0;
};
