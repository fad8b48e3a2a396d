#pragma once

// How the player mounts and dismounts, by the joystick or by a button of the combat pad.
namespace MountSwitch {

bool isOpen();     // whether the function is open
bool isAllowed();  // if not, tells the player so
void toggle();

}
