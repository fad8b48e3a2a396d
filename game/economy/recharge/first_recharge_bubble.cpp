/*
 * Shows a weapon effect chosen by the hero's job and counts ten seconds down, then has the icons'
 * manager close the bubble.
 */
#include "economy/recharge/first_recharge_bubble.h"

#include "combat/skills/job.h"
#include "main_screen/icons/icons_manager_data.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

// The fine weapon of the hero's job floats in the bubble.
void ShouChongTipData::InitObj()
{
    static constexpr const char* weapons[] = {"500021002_2", "500021012_2", "500021021_2",
                                              "500021033_2"};
    // A job below the first becomes a huge number as size_t, so one comparison rejects both ends
    // of the range.
    if (const auto job = size_t(world::self()->mJob - Job::ZHANSHI_INDEX); job < std::size(weapons))
        weapon.show(weapons[job], EffectParent);
    timeLeft.start(10, time_lbl, {this, &ShouChongTipData::expire},
                   [](int32_t left) { return std::to_string(left); });
}

void ShouChongTipData::expire()
{
    node()->above<IconsManagerData>()->CloseShouChong();
}
