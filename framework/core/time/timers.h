#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"

// The server's clock and what it tells of its days.
class TimerManager {
public:
    static LocalTime serverNowTime();
    static int32_t GetCurrentTime();  // of this device, in seconds since 1970
    static uint32_t getTime();        // milliseconds since the start

    static inline int32_t mServerTimeDiff = 0;  // seconds by which the server is ahead
    static inline int32_t serverOpenDates = 0;  // days since this server opened
    static inline int64_t LoginTime = 0;  // when the first map was entered, in universal ticks
    static inline int32_t LXGJTime = 0;   // seconds that the last offline auto-combat lasted
};

class Utils {
public:
    static int32_t GetUnixTimeStamp();
};

// Time that goes on whatever the game's time scale is.
class RealTime {
public:
    static float time();
    static float deltaTime();
};

// Says when so many milliseconds have passed again.
class TimeInterval : public Object {
public:
    void StartTime();
    bool IsUpdateTime(int32_t interval_time);  // when true, the next interval begins
    void ResetTime();
    int32_t GetTime() const;  // since StartTime

private:
    int64_t mStartTime = 0, mOrgTime = 0;  // in steps of 100 ns
};

// Writes how long its scope took.
class SSTimer {
public:
    explicit SSTimer(Text tag);
    SSTimer(const SSTimer&) = delete;
    ~SSTimer();

private:
    Text _tag;
    double started_;
};

// Waits that routines use everywhere, by their seconds of game time: 05 is 0.5, 1_5 is 1.5.
struct LullCache {
    static const Wait Lull_001, Lull_002, Lull_005, Lull_01, Lull_015, Lull_018, Lull_02, Lull_03,
        Lull_04, Lull_05, Lull_08, Lull_1, Lull_1_5, Lull_2, Lull_3, Lull_4, Lull_4_1, Lull_5,
        Lull_6, Lull_7, Lull_8, Lull_9, Lull_10, Lull_60, Lull_180;
};
