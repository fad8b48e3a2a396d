/*
 * Closes the prompt for better pieces until it is no longer active when looked at again.
 */
#include "tests/kit/better_pieces.h"

#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "sandbox/tour/held_clock.h"

void declineBetterPieces()
{
    const auto prompt = findNode("UI")->below<DressEquipTipData>(true);
    const auto isOffering = [&] {
        // 20 steps of 0.1 s are two seconds, less than the ten after which a piece is put on.
        for (int frame = 0; frame < 20; ++frame)  // the next one slides in
            sandbox::HeldClock::step(0.1);
        return prompt->mObj->active();
    };
    while (isOffering())
        prompt->Close_Click();
}
