/*
 * Gives the forge's roads their shared steps: dressing the player on the server, then checking on
 * the client's screen what came of it.
 */
#include "sandbox/equipment/forge_road.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/tour/finger.h"

using namespace sandbox;

void ForgeRoad::wear(int32_t type, int32_t strength)
{
    part<BelongingsServer>().put(player(), InterMsg::InterItemDef::GetEquipPosition(type),
                                 ForgeServer::strengthened(Belongings::makeItem(type), strength));
    part<CharacterServer>().tellAttributes(player());
}

int64_t ForgeRoad::fightPower()
{
    return Global::mInterClient->mMainCharacter->mAllce;
}

// The caller must read fightPower() before the step that raises it. Checking the label as well
// makes the road wait until the banner has caught up with the client's value.
Routine ForgeRoad::seeMorePower(int64_t before)
{
    co_await expect("more fight power on the screen", [before] {
        const int64_t now = fightPower();
        return now > before && Finger::read("poweranimation/Label1") == std::to_string(now);
    });
}

Routine ForgeRoad::seeTip(Text box, Text words, Text pictureName)
{
    co_await tap(box);
    co_await see("matitemtip/" + words);
    co_await picture(pictureName);
    co_await closeTip();
}

// Waits until the tip is gone, so that the next tap can't meet it.
Routine ForgeRoad::closeTip()
{
    co_await tap("matitemtip/close_btn");
    co_await seeGone("matitemtip/close_btn");
}
