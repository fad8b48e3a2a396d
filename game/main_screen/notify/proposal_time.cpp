/*
 * Keeps the arrival time of one proposal as text under a single settings key: begin overwrites it,
 * left measures from it and end removes it.
 */
#include "main_screen/notify/proposal_time.h"

#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"

namespace ProposalTime {

static constexpr const char* setting = "proposalTime";

void begin(const Text& came)
{
    Settings::set(setting, came);
}

int32_t left(int32_t patience)
{
    if (!Settings::has(setting))
        return 0;
    const LocalTime came = TimeFormatHelper::StringToDateTime(Settings::getText(setting));
    const int64_t passed = TimeFormatHelper::ConvertDateTimeSecondInt(Clock::local()) -
                           TimeFormatHelper::ConvertDateTimeSecondInt(came);
    // With a patience of 30 and 12 seconds passed, 18 are left. A local clock that was set back
    // can't give more than patience.
    return int32_t(std::clamp<int64_t>(patience - passed, 0, patience));
}

void end()
{
    Settings::remove(setting);
}

}
