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
    static Text GetVersion();  // of the package
    static void Quit();

    static void SetScreenBrightness(float brightness);
    static float GetScreenBrightness();
    static float GetUserScreenBrightness();  // as the player has set it
    static float GetNotchScreenHeight();
    static SafeArea GetScreenSafeArea();  // empty: these devices tell only their notch
};

// A web page in front of the game.
class WebView {
public:
    static void Open(const Text& url);
};

}
