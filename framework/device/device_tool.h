#pragma once

#include "engine/names.h"

namespace Orvel {

// What the device knows of itself and of the installed package.
class DeviceTool {
public:
    struct SafeArea {
        Rect safe_area;
        int32_t resolution_width = 0, resolution_height = 0;
    };

    static Text GetDeviceID();
    static Text GetVersion();  // the package's version
    static void Quit();

    static void SetScreenBrightness(float brightness);
    static float GetScreenBrightness();
    static float GetUserScreenBrightness();  // the brightness that the player has set
    static float GetNotchScreenHeight();
    static SafeArea GetScreenSafeArea();  // always empty: these devices only tell their notch
};

// A web page in front of the game.
class WebView {
public:
    static void Open(const Text& url);
};

}
