#pragma once

#include <cstdint>
#include <functional>

namespace engine {

struct LocalTime {
    int year, month, day, hour, minute, second, millisecond;
    int weekDay;  // 0 is Sunday
};

// Where all clocks take their time from; tests put their own in its place.
struct TimeSource {
    std::function<double()> steadySeconds;  // never steps back
    std::function<int64_t()> unixMicroseconds;
};

namespace Clock {

float frameTime();          // game time of this frame, at most 1/3 s
float unscaledFrameTime();  // real time of this frame, at most 1/3 s
float fixedStep();          // 0.02 s
float timeScale();
void setTimeScale(float scale);
int targetFrameRate();
void setTargetFrameRate(int rate);

double gameTime();        // sum of the frame times
double realTime();        // since the start, neither scaled nor capped
uint32_t milliseconds();  // the same in ms
int64_t frame();          // how many frames have begun
int64_t unixSeconds();
int64_t utcTicks();  // steps of 100 ns since the year 1
LocalTime local();
LocalTime toLocal(int64_t unixSeconds);

TimeSource systemTime();
void use(TimeSource source);

// The frame begins with this. A step of more time than has really passed moves all clocks on, so
// that a caller who holds the clock need not wait.
void advance(double realSeconds);
bool takeFixedStep();     // whether another fixed step of game time is due
double frameStartTime();  // real time as this frame began
// From the beginning of the last frame to that of this one: frame times leave most of a pause out,
// but a clock that counts them mustn't.
double sinceLastFrame();

// Sums of frame times hit a round number only nearly.
inline constexpr double tolerance = 1e-5;

}

namespace Random {

void seed(uint64_t seed);
int index(int count);            // 0 to count - 1
int between(int low, int high);  // both included
float between(float low, float high);

}

}
