#include "settings/setting3d_static.h"

#include "engine/platform/device.h"

// A setting that the device doesn't have yet is stored as it is.
static void load(const char* key, bool& flag)
{
    if (Settings::has(key))
        flag = Settings::getInt(key) == 1;
    else
        Settings::set(key, int32_t(flag));
}
static void load(const char* key, float& number)
{
    if (Settings::has(key))
        number = Settings::getFloat(key);
    else
        Settings::set(key, number);
}

void Setting3DStatic::LoadData()
{
    load("Setting_Music", openMusic);
    load("Setting_Sound", openSound);
    load("Setting_Music_Value", musicValue);
    load("Setting_Sound_Value", soundValue);
}

void Setting3DStatic::RefreshAutoBreakDown() {}

void Setting3DStatic::HideEffect() {}
