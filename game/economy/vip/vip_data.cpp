#include "economy/vip/vip_data.h"

#include "core/time/timers.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

int32_t VIPData::timeLeft()
{
    constexpr int64_t ticksPerSecond = 10'000'000;
    const int64_t played = (Clock::utcTicks() - TimerManager::LoginTime) / ticksPerSecond;
    return int32_t(std::clamp<int64_t>(VIPTIMELIMIT - played - world::self()->mLoadtime, INT32_MIN,
                                       INT32_MAX));
}
