#pragma once

// The player's own wish to mount or dismount, by the joystick or by the pad's button.
namespace MountSwitch {

bool isOpen();     // the function
bool isAllowed();  // tells the player when it isn't
void toggle();

}
