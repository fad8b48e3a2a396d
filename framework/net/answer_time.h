#pragma once

#include <cstdint>
#include <deque>

// How long the game server lets this player wait, by its answers to the pings. They come in the
// order of these.
struct AnswerTime {
    static void beginLine();  // what was asked on the last one stays without an answer
    static void notePing();
    static void noteAnswer();
    static void noteRequest();

    static double seconds();                   // 0 on a line where nobody notices it
    static double ofLastPing();                // the same, however short
    static bool hasAskedSince(int64_t frame);  // of the clock, or in it

private:
    struct Ping {
        double sentAt;
        int64_t sentIn;  // frame
    };
    static inline std::deque<Ping> awaited;  // the oldest first
    static inline double before = 0, last = 0, measured = 0;
    static inline int64_t lastRequest = -1;  // frame
};
