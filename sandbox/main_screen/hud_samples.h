#pragma once

#include "sandbox/samples/sample.h"

// The parts of the main screen, each at its own edge.
struct HudSamples : Sample {
    static void lefttopcontroller();  // with all its offers
    static void bossheadcontroller();
    static void soulitem();
    static void otherpanel();
    static void poweranimation();
    static void attributechangepanel();
    static void attributechangeitem();

    static void littlemap();
    static void iconsmanager();  // with the tip of the first recharge
    static void subicon();

    static void downcontroller();  // the function buttons
    static void downcontrollerpc();
    static void rotarycontrillers();  // with all its buttons
    static void quickhpmoreitem();
    static void becomestrong();
    static void becomestrongitem();
    static void godbodyeffecttips();
    static void joystickoffset();
    static void expcontroller();
    static void autoacttip();
};
