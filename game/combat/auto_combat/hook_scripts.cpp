/*
 * Answers scripts' questions about auto-combat and corrects its state after a pick-up that failed.
 * For such a drop it wipes the target and pick-up marks in DisplayMap, then reports the hero's
 * position and direction. The two cooldown routines each hold a flag of the controller up for ten
 * seconds of real time.
 */
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

// A drop that still lies there wasn't granted. The server may see the hero somewhere else, so the
// client tells it where he is.
void HookController::CheckItemExist()
{
    // Once the drop's record is gone there is nothing to correct, so the marks stay as they are.
    if (!world::record(mLastPickUpItemID))
        return;
    DisplayMap::mLastFindTargetID = DisplayMap::mPickUpItemID = 0;
    DisplayMap::setMLastFindTargetName("");
    if (const Ref<Player3DMain> hero = DisplayMap::mTarget)
        Global::mInterClient->MainPlayerLocalPosition(hero->mLogicPositionX, hero->mLogicPositionY,
                                                      hero->Direction());
}

void HookController::ResetPickItem()
{
    DisplayMap::mIsPickUpItem = false;
}

void HookController::AutoUseRandomItem() {}
void HookController::AutoUseEscapeItem() {}

Routine HookController::BeginRandomCD()
{
    isRandomCDIng = true;
    co_await realSeconds(10);
    isRandomCDIng = false;
}

Routine HookController::BeginEscapeCD()
{
    isEscapeCDIng = true;
    co_await realSeconds(10);
    isEscapeCDIng = false;
}

bool HookController::IsInMap(const Text& map) const
{
    return world::mapId() == map;
}

Text HookController::GetFormatStringNum(const Text& s) const
{
    // "65%" becomes "65", and a one-digit text is returned whole.
    return s.empty() ? "70" : s.substr(0, 2);
}

Text HookController::GetFormatTimeString(const Text& s) const
{
    return std::to_string(BQUtil::ParseInt(s));
}
