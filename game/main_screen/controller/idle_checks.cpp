/*
 * Measures how long the hero has stood idle, then sends a Lua message or lets him sit down.
 * countStandTime and CheckAutoSitting have a counter each, and both add one fixed step per call
 * through hasWaited, so each has to be called once in every fixed step. Whether the player is left
 * to himself is asked only when a wait is over. The remaining VIP time is kept up to date here as
 * well.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/sitting/sitting.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "economy/vip/vip_data.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/global_configDB.h"
#include "tables/mapinfoDB.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

bool isScreenIdle()
{
    const int32_t panels = UIManager::GetDisplayPanelCount();
    const Ref<BqWindowMgr> windows = BqWindowMgr::Instance;
    if (windows && windows->curWindow)
        return false;
    // The menu "bqmenu" may be open as long as it shows no window.
    return panels == 0 || (panels == 1 && windows && UIManager::IsPanelDisplay("bqmenu"));
}

// Returns whether the player is in no team and does nothing automatically.
bool isLeftToHimself()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    return self && self->mGroupID == 0 && DisplayMap::mAutoFightState == DisplayMap::notFighting &&
           !DisplayMap::mIsCrossAuto && !DisplayMap::mIsCollecting;
}

// The shortest wait is a second, as a wait without a length would ask the server in every step.
bool hasWaited(float& waited, int32_t seconds)
{
    constexpr int32_t shortest = 1;
    waited += Clock::fixedStep();
    if (waited < float(std::max(seconds, shortest)))
        return false;
    // Starting again from zero makes the wait repeat: with 30 seconds it is over after 30, 60 and
    // 90.
    waited = 0;
    return true;
}

}

void UIMsgReceive::UpdateCheckComplete()
{
    if (const auto row = JsonDB::Get_global_configDB("FRIENDLYPANELTIPPANEL_WATTING_TIME"))
        friendlyTipPnaelWaittingTime = BQUtil::ParseInt(row->_var);
}

void UIMsgReceive::ResetFriendlyTipsCountTime()
{
    mCountStandTime = 0;
}

// A held button, an open panel or a missing hero sets the count back to zero, while walking only
// pauses it.
void UIMsgReceive::countStandTime()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero || Input::buttonHeld(0) || !isScreenIdle())
        return ResetFriendlyTipsCountTime();
    const bool stands = hero->standsStill() || hero->IsState(Player3DAnimator::STATE_MOUNT_IDLE3);
    if (stands && hasWaited(mCountStandTime, friendlyTipPnaelWaittingTime))
        CheckIfShowDaysPanel();
}

void UIMsgReceive::CheckIfShowDaysPanel()
{
    constexpr int32_t fromLevel = 60;
    // isLeftToHimself comes first because it also makes sure that world::self() exists before the
    // level is read.
    if (!isLeftToHimself() || world::self()->mLevel < fromLevel)
        return;
    if (const Ref<mapinfoDB> map = world::mapRow(); map && map->_auto_push != 0)
        Global::SendLuaMsg("autopushfunction", 100);
}

void UIMsgReceive::CheckAutoSitting()
{
    // The setting is read once and kept. While it is missing or below 1, each call looks it up
    // again.
    if (mAutoSittingTime < 1) {
        static const Text key = "AUTO_MEDITATION_TIME";
        const Ref<global_configDB> row = JsonDB::global_configDBDict.get(key);
        if (!row)
            return;
        mAutoSittingTime = BQUtil::ParseInt(row->_var);
    }
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    // Here walking does set the count back. Time on a double mount or in water still counts, but a
    // wait that ends there starts over without sitting down.
    if (!hero || !hero->standsStill())
        mCountAutoSittingTime = 0;
    else if (hasWaited(mCountAutoSittingTime, mAutoSittingTime) && !hero->IsDoubleMountMode() &&
             !hero->isSwim)
        DoAutoSitting();
}

void UIMsgReceive::DoAutoSitting()
{
    constexpr int32_t meditation = 1199;
    if (isLeftToHimself() && isFunctionOpen(meditation))
        SittingData::GoSitting(false);
}

// When the time of VIP has run out, VIPTIME stays below 0.
void UIMsgReceive::UpdateVIPTime()
{
    if (VIPData::VIPTIME < 1 || !world::self())
        return;
    const int32_t left = VIPData::timeLeft();
    // The result is never 0: 50 seconds left give 50, 0 gives -1 and -5 stays -5. After that the
    // check above ends each further call.
    VIPData::VIPTIME = left > 0 ? left : std::min(left, -1);
}
