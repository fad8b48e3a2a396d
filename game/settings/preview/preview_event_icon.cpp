/*
 * Shows the time left until a big event and opens the event's panel on a tap. Init has to come
 * first, as SetIcon and OnClick go by the uid that it stores.
 */
#include "settings/preview/preview_event_icon.h"

#include "core/diagnostics/log.h"
#include "core/text/time_format.h"
#include "messages/BigEvent.h"
#include "settings/functions/open_feature.h"

#include <fmt/format.h>

static constexpr int32_t guildWar = 1017;

static Text clockWithoutEmptyHours(int32_t seconds)
{
    // Hours are shown from 3600 seconds on; 3599 is still shown without them.
    return TimeFormatHelper::Second2Display(seconds, seconds >= 3600, true, true);
}

void PreviewEventIcon::Init(const Ref<BigEvent::BigEventCountDown>& info)
{
    // Stopped before the check, so that an old countdown doesn't run on when the new info is null
    // or has no time left.
    timeLeft.stop();
    if (!info || info->nCountDown < 1)
        return SetActiveFalse();
    uid = info->nUIID;
    timeLabel->setColor(Color::fromHex(0x00FF0A));
    timeLeft.start(info->nCountDown, timeLabel, {this, &PreviewEventIcon::SetActiveFalse},
                   clockWithoutEmptyHours);
}

void PreviewEventIcon::SetIcon()
{
    if (uid != guildWar)
        LoggerHelper::Error(fmt::format("Set Icon! UID = {}", uid));
    icon->setSpriteName(uid == guildWar ? "2" : "null");
    icon->fitToPixels();
}

void PreviewEventIcon::OnClick()
{
    if (uid == guildWar)
        openFeaturePanel("guildwarpanel");
    else
        LoggerHelper::Error(fmt::format("Icon Clicked! UID = {}", uid));
}

void PreviewEventIcon::SetActiveFalse()
{
    node()->setActive(false);
}
