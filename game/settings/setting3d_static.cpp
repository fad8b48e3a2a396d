/*
 * Loads the player's settings from the device into static fields and writes changes back. LoadData
 * settles the quality level first, because the defaults for what is hidden depend on it. It then
 * reads the sound and display settings and last those of auto-combat. The sound and display
 * loaders also store the value they end up with, while the auto-combat loader only reads.
 */
#include "settings/setting3d_static.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/platform/processor.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "settings/notifications/notice_lists.h"
#include "settings/stored_settings.h"
#include "tables/private_notificationDB.h"
#include "world/camera/camera_manager.h"

#include <fmt/format.h>

namespace {

// Both limits are inclusive: with 1401 and 1801, a power of 1801 is high, 1800 medium and 1400
// low.
int32_t qualityByPower(int power, int forMedium, int forHigh)
{
    if (power >= forHigh)
        return Setting3DStatic::highQuality;
    return power >= forMedium ? Setting3DStatic::mediumQuality : Setting3DStatic::lowQuality;
}

// These two load a setting. If the device has none, the default is stored.
void loadFlag(const char* key, bool& flag)
{
    flag = storedFlag(key, flag);
    storeFlag(key, flag);
}

void loadVolume(const char* key, float& volume)
{
    volume = storedShare(key, volume);
    Settings::set(key, volume);
}

void hideFromCamera(std::string_view layer, bool hide)
{
    const uint32_t mask = layerMask({layer});
    // Only the bit of this layer changes, so the other layers stay as they are. Without a main
    // camera nothing is applied, though the callers still record the flag.
    if (const Ref<Camera> camera = CameraManager::MainCamera())
        camera->cullingMask = hide ? camera->cullingMask & ~mask : camera->cullingMask | mask;
}

}

void Setting3DStatic::LoadData()
{
    CheckDefaultSetting();
    LoadEffectSetting();
    LoadHookSetting();
}

void Setting3DStatic::CheckDefaultSetting()
{
    DefauleSetting(false);
    Settings::set(KEY_QUALITY_SETTING, mQualityLevel);
}

void Setting3DStatic::DefauleSetting(bool ignorePrefs)
{
    LoggerHelper::Debug("检测默认设置!");
    // An iPhone is judged by processor speed, other platforms by memory: 1500 MB gives medium
    // quality.
    const int32_t suitable = Device::platform() == Platform::IPhone
                                 ? qualityByPower(Device::processorMhz(), 1401, 1801)
                                 : qualityByPower(Device::memoryMb(), 1000, 2000);
    // A stored level wins unless ignorePrefs is set. Only the field changes here;
    // CheckDefaultSetting does the storing.
    mQualityLevel = ignorePrefs ? suitable : Settings::getInt(KEY_QUALITY_SETTING, suitable);
    if (ignorePrefs || !Settings::has(KEY_QUALITY_SETTING))
        LoggerHelper::Debug(fmt::format("{}, {} x {}, {} MB: quality {}", Device::model(),
                                        Device::screenWidth(), Device::screenHeight(),
                                        Device::memoryMb(), suitable));
}

void Setting3DStatic::LoadEffectSetting()
{
    loadFlag(KEY_MUSIC_SETTING, openMusic);
    loadFlag(KEY_SOUND_SETTING, openSound);
    loadVolume(KEY_MUSIC_VALUE_SETTING, musicValue);
    loadVolume(KEY_SOUND_VALUE_SETTING, soundValue);

    // The -1 stands for a missing number, because 0 is a valid choice.
    if (const int32_t shown = Settings::getInt(KEY_PLAYER_VALUE_SETTING, -1); shown >= 0)
        showPlayerNumber = shown;
    else {
        Settings::set(KEY_PLAYER_VALUE_SETTING, showPlayerNumber);
        Settings::set(KEY_PLAYER_VALUE_BAR, 1.f);
    }

    // The preset goes into the field first and serves loadFlag as the default. At medium quality
    // (2), an option shown from 3 starts hidden and one shown from 2 doesn't, but a stored choice
    // overrides both.
    for (const HidingOption& option : hidingOptions()) {
        *option.field = mQualityLevel < option.shownFrom;
        loadFlag(option.key, *option.field);
    }
}

void Setting3DStatic::LoadHookSetting()
{
    for (const HookOption& option : hookOptions())
        if (option.field)
            *option.field = storedFlag(option.key(), *option.field);
    hpPer = storedShare(hookKey("hpvalue"), hpPer);
    mpPer = storedShare(hookKey("mpvalue"), mpPer);
}

void Setting3DStatic::OnUIEnterGame()
{
    TrySetDefaultNotify();
}

void Setting3DStatic::TrySetDefaultNotify()
{
    // The marker is stored on the first run, so later calls leave the player's own choice of
    // reminders alone.
    const Text marker = Text(KEY_PRE_NOTIFY) + "default";
    if (Settings::has(marker))
        return;
    Settings::set(marker, "1");
    SetDefaultNotify();
}

void Setting3DStatic::SetDefaultNotify()
{
    NoticeLists lists;
    for (const Ref<private_notificationDB>& notice : JsonDB::private_notificationDBDict.values())
        if (notice->_default_open == 1)
            lists.add(notice, true);
    lists.store();
}

void Setting3DStatic::ServerSetBreakdown(const List<int32_t>& intList)
{
    // Green and blue need both 1 and 2: the list 1, 3 switches on the breakdown and purple, but
    // not green and blue.
    storeFlag(hookKey("breakdown"), !intList.contains(0));
    storeFlag(hookKey("breakdowngreenblue"), intList.contains(1) && intList.contains(2));
    storeFlag(hookKey("breakdownpurple"), intList.contains(3));
    storeFlag(hookKey("breakdownpurplehufu"), intList.contains(13));
    storeFlag(hookKey("breakdownorangehufu"), intList.contains(14));
}

void Setting3DStatic::UIMusicOpen(bool open)
{
    openMusic = openSound = open;
    storeFlag(KEY_MUSIC_SETTING, open);
    storeFlag(KEY_SOUND_SETTING, open);
    Global::uiMsgReceive->SoundInit();
}

int32_t Setting3DStatic::BoolToInt(bool flag)
{
    return flag ? 1 : 0;
}

void Setting3DStatic::setHideEffect(bool hide)
{
    hideFromCamera("Effect", hide);
    hideEffect = hide;
}

void Setting3DStatic::setHideEffectYinJi(bool hide)
{
    hideFromCamera("EffectYinJi", hide);
    hideEffectYinJi = hide;
}

void Setting3DStatic::RefreshAutoBreakDown() {}

void Setting3DStatic::HideEffect() {}

void Setting3DStatic::UIPingBi(bool) {}
