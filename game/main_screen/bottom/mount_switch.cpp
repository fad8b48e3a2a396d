/*
 * Mounts or dismounts the hero on request. Callers ask isAllowed first, which tells the player of
 * a refusal, and then call toggle.
 */
#include "main_screen/bottom/mount_switch.h"

#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "settings/functions/system_open_util.h"
#include "world/map/display_map.h"

static void tellRefusal()
{
    Global::Alert("ALERT_COMMON_MOUNT_FAUILRE", true);
}

bool MountSwitch::isOpen()
{
    return isFunctionOpen(1235);
}

bool MountSwitch::isAllowed()
{
    const bool busy = DisplayMap::mAutoFightState == DisplayMap::fightingTarget ||
                      DisplayMap::mIsSitting ||
                      (DisplayMap::mTarget && DisplayMap::mTarget->isSwim);
    if (busy)
        tellRefusal();
    return !busy;
}

void MountSwitch::toggle()
{
    // Precondition: mTarget is set. isAllowed does not ensure this, as it agrees even without a
    // hero.
    Player3DMain& hero = *DisplayMap::mTarget;
    if (hero.isOnMounting)
        return;
    // Set before the mounting starts, and taken back if UpMount3D fails.
    Global::uiMsgReceive->isClickHandleCtrlMount = true;
    if (hero.IsOnMount())
        hero.DownMount3D(false);
    else if (!hero.UpMount3D()) {
        Global::uiMsgReceive->isClickHandleCtrlMount = false;
        tellRefusal();
    }
}
