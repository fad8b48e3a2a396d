#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"

// The server's clock, and times that the server has told.
class TimerManager {
public:
    static LocalTime serverNowTime();
    static int32_t GetCurrentTime();  // of this device, in seconds since 1970
    static uint32_t getTime();        // milliseconds since the program started

    static inline int32_t mServerTimeDiff = 0;  // seconds by which the server is ahead
    static inline int32_t serverOpenDates = 0;  // days since this server opened
    static inline int64_t LoginTime = 0;  // when the first map was entered, in steps of 100 ns
    static inline int32_t LXGJTime = 0;   // seconds that the last offline auto-combat lasted
};

class Utils {
public:
    static int32_t GetUnixTimeStamp();
};

// Real time, which the game's time scale doesn't change.
class RealTime {
public:
    static float time();
    static float deltaTime();
};

// Tells whether the next interval has passed.
class TimeInterval : public Object {
public:
    void StartTime();
    // Returns whether so many milliseconds have passed. If so, the next interval begins.
    bool IsUpdateTime(int32_t interval_time);
    void ResetTime();
    int32_t GetTime() const;  // milliseconds since StartTime

private:
    int64_t mStartTime = 0, mOrgTime = 0;  // in steps of 100 ns
};

// Logs how long its scope took.
class SSTimer {
public:
    explicit SSTimer(Text tag);
    SSTimer(const SSTimer&) = delete;
    ~SSTimer();

private:
    Text _tag;
    double started_;
};

// Waits that routines use everywhere, named after their seconds of game time: 05 is 0.5, 1_5 is
// 1.5.
struct LullCache {
    static const Wait Lull_001, Lull_002, Lull_005, Lull_01, Lull_015, Lull_018, Lull_02, Lull_03,
        Lull_04, Lull_05, Lull_08, Lull_1, Lull_1_5, Lull_2, Lull_3, Lull_4, Lull_4_1, Lull_5,
        Lull_6, Lull_7, Lull_8, Lull_9, Lull_10, Lull_60, Lull_180;
};
