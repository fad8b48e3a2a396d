#pragma once

#include <cstdint>
#include <deque>

// Measures how long the game server takes to answer, by its answers to the pings. These come in the
// order in which the pings were sent.
struct AnswerTime {
    static void beginLine();  // forgets the pings of the last connection, whose answers won't come
    static void notePing();
    static void noteAnswer();
    static void noteRequest();

    static double seconds();     // the usual wait, or 0 if it is too short to be noticed
    static double ofLastPing();  // the last wait, however short
    static bool hasAskedSince(int64_t frame);  // whether a request was sent in this frame or later

private:
    struct Ping {
        double sentAt;
        int64_t sentIn;  // the number of the frame
    };
    static inline std::deque<Ping> awaited;  // pings without an answer yet, the oldest first
    static inline double before = 0, last = 0, measured = 0;
    static inline int64_t lastRequest = -1;  // the number of the frame
};
