#pragma once

#include <cstdint>
#include <functional>

namespace engine {

struct LocalTime {
    int year, month, day, hour, minute, second, millisecond;
    int weekDay;  // 0 is Sunday
};

// Where all clocks take their time from. Tests put a source of their own in its place.
struct TimeSource {
    std::function<double()> steadySeconds;  // never steps back
    std::function<int64_t()> unixMicroseconds;
};

namespace Clock {

float frameTime();          // unscaledFrameTime() times the time scale
float unscaledFrameTime();  // real seconds of this frame, at most 1/3
float fixedStep();          // always 0.02 s
float timeScale();
void setTimeScale(float scale);
int targetFrameRate();
void setTargetFrameRate(int rate);

double gameTime();        // sum of all frame times
double realTime();        // seconds since the start, neither scaled nor capped
uint32_t milliseconds();  // realTime() in milliseconds
int64_t frame();          // how many frames have begun
int64_t unixSeconds();
int64_t utcTicks();  // steps of 100 ns since the year 1
LocalTime local();
LocalTime toLocal(int64_t unixSeconds);

TimeSource systemTime();
void use(TimeSource source);

// Begins a frame that takes so many seconds. If less time has really passed, all clocks are moved
// on by the difference, so that tests needn't wait.
void advance(double realSeconds);
bool takeFixedStep();     // whether a fixed step of game time is due; it then counts as taken
double frameStartTime();  // the real time when this frame began
// Returns the real seconds from the beginning of the last frame to that of this one. Whoever counts
// time must add these, because frame times are capped and leave out most of a pause.
double sinceLastFrame();

// A sum of frame times may miss a round number by this much.
inline constexpr double tolerance = 1e-5;

}

namespace Random {

void seed(uint64_t seed);
int index(int count);            // 0 to count - 1
int between(int low, int high);  // both included
float between(float low, float high);

}

}
