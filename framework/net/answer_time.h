#pragma once

#include <cstdint>

// How long the game server lets this player wait, by its answers to the pings.
struct AnswerTime {
    static void notePing();
    static void noteAnswer();
    static void noteRequest();

    static double seconds();                   // 0 on a line where nobody notices it
    static bool hasAskedSince(int64_t frame);  // of the clock, or in it

private:
    static inline double before = 0, last = 0, askedAt = 0;
    static inline int64_t askedIn = 0, lastRequest = -1;  // frames
    static inline bool isAwaited = false;
};
