/*
 * Counts ten seconds down in a label, then asks the icons' manager above its node to close the
 * bubble.
 */
#include "economy/recharge/shou_chong_tip_data.h"

#include "main_screen/icons/icons_manager_data.h"

void ShouChongTipData::InitObj()
{
    timeLeft.start(10, time_lbl, {this, &ShouChongTipData::expire},
                   [](int32_t left) { return std::to_string(left); });
}

void ShouChongTipData::expire()
{
    node()->above<IconsManagerData>()->CloseShouChong();
}
