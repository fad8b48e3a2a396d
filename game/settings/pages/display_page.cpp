/*
 * Shows and stores the settings of sound, picture quality, camera and what is hidden. Load() fills
 * the widgets and then sets isLoaded, without which the saving methods do nothing. Slider moves
 * and camera presets are stored at once, while a press on a tick or a quality preset stores
 * nothing by itself: Save() does that on a reset and when the page is destroyed. A hiding option
 * finds its tick by its key in displayTicks, and a tick that is on means that the thing is hidden.
 */
#include "settings/pages/display_page.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "settings/functions/open_feature.h"
#include "settings/setting3d_static.h"
#include "settings/stored_settings.h"
#include "world/camera/camera_controller.h"
#include "world/camera/camera_manager.h"
#include "world/camera/drag_rotation.h"
#include "world/map/display_map.h"

using LogicLibrary::Setting3DEffectLogic;

namespace {

using Display = Setting3DEffectData;
using Store = Setting3DStatic;

// clang-format off
constexpr struct {
    std::string_view name;
    Ref<Node> Display::*tick;
    // Empty for a tick that is no hiding option; tickOf() finds the others by it.
    std::string_view hidingKey = {};
} displayTicks[] = {
    {"music",          &Display::objGouMusic},
    {"sound",          &Display::objGouSound},
    {"friendly",       &Display::objGouFriendlyPlayer},
    {"emeny",          &Display::objGouEmenyPlayer},
    {"othertitle",     &Display::objGouOtherTitle,       Store::KEY_HIDE_OTHER_TITLE},
    {"othername",      &Display::objGouOtherName,        Store::KEY_HIDE_OTHER_NAME},
    {"otherskilleff",  &Display::objGouOtherSkillEffect, Store::KEY_HIDE_OTHER_SKILL_EFFECT},
    {"otherplayereff", &Display::objGouOtherPlayerEff,   Store::KEY_HIDE_OTHER_BODY_EFFECT},
    {"otherflowereff", &Display::objGouFlowerEff,        Store::KEY_HIDE_FLOWER_EFFECT},
    {"othersuicong",   &Display::objGouOtherSuiCong,     Store::KEY_HIDE_OTHER_ATTENDANTS},
    {"selftitle",      &Display::objGouSelfTitle,        Store::KEY_HIDE_SELF_TITLE},
};
// clang-format on

constexpr int32_t presets = 3, middleCamera = 2;
// Presets count from 1, so preset 3 is at index 2; the same goes for cameraTicks and
// BQDragRota::mSize.
constexpr std::array qualityTicks{&Display::objGouEffect1, &Display::objGouEffect2,
                                  &Display::objGouEffect3};
constexpr std::array cameraTicks{&Display::objGouCamera1, &Display::objGouCamera2,
                                 &Display::objGouCamera3};

Node& tickOf(const Display& page, const HidingOption& option)
{
    for (const auto& row : displayTicks)
        if (row.hidingKey == option.key)
            return *(page.*row.tick);
    // Each option in hidingOptions() needs a row with its key; without one Load(), Save() and
    // chooseQuality() all end here.
    throw Fault(Text("no tick shows ") + option.key);
}

}

void Setting3DEffectData::onCreate()
{
    pairWith("Setting3DEffectLogic", "Setting3DEffectData_Awake");
}

void Setting3DEffectData::OnMusicChange()
{
    LogicOnMusicChange();
}

void Setting3DEffectData::OnSoundChange()
{
    LogicOnSoundChange();
}

void Setting3DEffectData::OnPeopleChange()
{
    LogicOnPeopleChange();
}

void Setting3DEffectData::OnLogOutSDKAccount()
{
    LogicOnLogOutSDKAccount();
}

Setting3DEffectLogic::Setting3DEffectLogic() : ViewLogic("Setting3DEffectData_Awake") {}

void Setting3DEffectLogic::bind()
{
    Data->LogicStart = {this, &Setting3DEffectLogic::LogicStart};
    Data->LogicOnDestroy = {this, &Setting3DEffectLogic::Save};
    Data->LogicOnCheck = {this, &Setting3DEffectLogic::LogicOnCheck};
    Data->LogicOnMusicChange = {this, &Setting3DEffectLogic::SaveMusicSound};
    Data->LogicOnSoundChange = {this, &Setting3DEffectLogic::SaveMusicSound};
    Data->LogicOnPeopleChange = {this, &Setting3DEffectLogic::SavePeopleNum};
    Data->LogicOnReset = {this, &Setting3DEffectLogic::LogicOnReset};
    Data->LogicOnReturnCharacter = &returnToCharacters;
    Data->LogicOnSwitchAccount = {this, &Setting3DEffectLogic::LogicOnSwitchAccount};
    Data->LogicOnLogOutSDKAccount = {this, &Setting3DEffectLogic::LogicOnLogOutSDKAccount};
}

void Setting3DEffectLogic::LogicStart()
{
    Load();
    Data->btnLogoutSDK->setActive(Global::GetGlobalConfig("ShowSDKLogoutBtn") == "1");
    // Laid out only after the button is shown or hidden, so that the grid fits the buttons that
    // are left.
    Data->btnGrid->reposition();
}

void Setting3DEffectLogic::LogicOnCheck(const Text& name)
{
    for (const auto& row : displayTicks)
        if (row.name == name)
            return toggleTick((*Data).*row.tick);
    // "effect2" chooses quality 2 and "camera2" the middle camera; a name that fits nothing is
    // ignored.
    for (int32_t preset = 1; preset <= presets; ++preset) {
        if (name == "effect" + std::to_string(preset))
            return chooseQuality(preset);
        if (name == "camera" + std::to_string(preset))
            return chooseCamera(preset);
    }
}

void Setting3DEffectLogic::LogicOnReset(bool toDefaults)
{
    if (toDefaults) {
        Data->objGouMusic->setActive(true);
        Data->objGouSound->setActive(true);
        Data->barMusic->setValue(Store::usualVolume);
        Data->barSound->setValue(Store::usualVolume);
        Data->barPeople->setValue(1);
    } else
        showStoredSound();
    // Reads the player slider, so it has to follow the branch above, which sets it.
    SavePeopleNum();
    Store::DefauleSetting(true);
    // mQualityLevel is read only after DefauleSetting() has run. The preset then sets the ticks
    // that Save() reads, so Save() comes last.
    chooseQuality(Store::mQualityLevel);
    chooseCamera(middleCamera);
    Save();
}

void Setting3DEffectLogic::LogicOnSwitchAccount()
{
    forgetChats();
    switchAccount();
}

void Setting3DEffectLogic::LogicOnLogOutSDKAccount()
{
    constexpr int32_t removesTheAccount = 2;
    openFeaturePanel("unionquiteunion", removesTheAccount);
}

void Setting3DEffectLogic::Load()
{
    // The preset comes first because it sets all the hiding ticks; the loop below then puts the
    // stored choices over them. A level outside 1 to 3 leaves the quality ticks as they are.
    if (Store::mQualityLevel >= 1 && Store::mQualityLevel <= presets)
        chooseQuality(Store::mQualityLevel);
    showStoredSound();
    // Needed here because SavePeopleNum(), which otherwise updates this text, does nothing before
    // isLoaded is set.
    showPlayerCount(Store::showPlayerNumber);
    for (const HidingOption& option : hidingOptions())
        tickOf(*Data, option).setActive(storedFlag(option.key, *option.field));
    // This only ticks the preset; the camera itself isn't moved. Without a stored size the middle
    // one is ticked.
    tickCamera(Settings::getFloat(BQDragRota::sizeSetting, BQDragRota::mSize[middleCamera - 1]));
    isLoaded = true;
}

void Setting3DEffectLogic::Save()
{
    if (!isLoaded)
        return;
    SaveMusicSound();
    // Read from the ticks: the third gives high, the second medium, and anything else, even no
    // tick at all, low.
    Settings::set(Store::KEY_QUALITY_SETTING, Data->objGouEffect3->active()   ? Store::highQuality
                                              : Data->objGouEffect2->active() ? Store::mediumQuality
                                                                              : Store::lowQuality);
    Settings::set(Store::KEY_PLAYER_VALUE_SETTING, Store::showPlayerNumber);
    for (const HidingOption& option : hidingOptions()) {
        *option.field = tickOf(*Data, option).active();
        storeFlag(option.key, *option.field);
    }
    // Sent once all the hiding fields are written, so that a receiver that reads them finds the
    // new values.
    for (const auto news :
         {LocalMsgType::SETTING_PLAYER_ACTIVE, LocalMsgType::SETTING_TITLE_ACTIVE,
          LocalMsgType::SETTING_OTHER_NAME_ACTIVE, LocalMsgType::SETTING_PET_ACTIVE,
          LocalMsgType::SETTING_EFFECTS_ACTIVE, LocalMsgType::REFRESH_LITTLE_MAP_UI_SETTING})
        MsgDispatch::SendMsg(news);
}

void Setting3DEffectLogic::SaveMusicSound()
{
    if (!isLoaded)
        return;
    storeFlag(Store::KEY_MUSIC_SETTING, Store::openMusic = Data->objGouMusic->active());
    storeFlag(Store::KEY_SOUND_SETTING, Store::openSound = Data->objGouSound->active());
    Settings::set(Store::KEY_MUSIC_VALUE_SETTING, Store::musicValue = Data->barMusic->value());
    Settings::set(Store::KEY_SOUND_VALUE_SETTING, Store::soundValue = Data->barSound->value());
    if (Global::uiMsgReceive)  // at the end of the program it may already be gone
        Global::uiMsgReceive->SoundInit();
}

void Setting3DEffectLogic::SavePeopleNum()
{
    if (!isLoaded)
        return;
    const float share = Data->barPeople->value();
    // The share is stored beside the count because the count is cut to a whole number: half of a
    // maximum of 25 would give 12, and 12 / 25 would bring the slider back to 0.48.
    Settings::set(Store::KEY_PLAYER_VALUE_BAR, share);
    Store::showPlayerNumber = int32_t(share * float(Store::maxPlayerNumber));
    showPlayerCount(Store::showPlayerNumber);
}

// Shows the stored sound and number of players. A slider reports each new value at once, which
// would store widgets that don't show the player's settings yet. So nothing is stored meanwhile.
void Setting3DEffectLogic::showStoredSound()
{
    const bool wasLoaded = std::exchange(isLoaded, false);
    const float players = float(Store::showPlayerNumber) / float(Store::maxPlayerNumber);
    Data->objGouMusic->setActive(storedFlag(Store::KEY_MUSIC_SETTING, true));
    Data->objGouSound->setActive(storedFlag(Store::KEY_SOUND_SETTING, true));
    Data->barMusic->setValue(storedShare(Store::KEY_MUSIC_VALUE_SETTING, Store::usualVolume));
    Data->barSound->setValue(storedShare(Store::KEY_SOUND_VALUE_SETTING, Store::usualVolume));
    Data->barPeople->setValue(storedShare(Store::KEY_PLAYER_VALUE_BAR, players));
    // The old value comes back, not simply true: during Load() it has to stay false until the rest
    // is shown.
    isLoaded = wasLoaded;
}

void Setting3DEffectLogic::showPlayerCount(int32_t count)
{
    Data->PBplayer->setText(Global::GetTip("S_DE_L_11008", count));
}

void Setting3DEffectLogic::chooseQuality(int32_t quality)
{
    Store::mQualityLevel = quality;
    for (int32_t preset = 1; preset <= presets; ++preset)
        ((*Data).*qualityTicks[preset - 1])->setActive(preset == quality);
    // An option is hidden below its shownFrom: with 2 it is hidden at quality 1 and shown at 2 and
    // 3. This replaces ticks that the player set by hand.
    for (const HidingOption& option : hidingOptions())
        tickOf(*Data, option).setActive(quality < option.shownFrom);
    Data->objGouFriendlyPlayer->setActive(quality < Store::highQuality);
    Data->objGouEmenyPlayer->setActive(quality < Store::highQuality);
}

void Setting3DEffectLogic::chooseCamera(int32_t preset)
{
    const int32_t size = BQDragRota::mSize[preset - 1];
    DisplayMap::GameCameraSize = float(size);
    Settings::set(BQDragRota::sizeSetting, float(size));
    tickCamera(float(size));
    if (const auto follower = CameraController::_instance())
        follower->GoToChosenDistance();
    // The choice is stored and ticked by now, so without a main camera only the live zoom is
    // skipped.
    const Ref<Camera> camera = CameraManager::MainCamera();
    if (!camera)
        return;
    camera->orthographicSize = float(size);
    if (const auto zoom = camera->node()->component<BQDragRota>())
        zoom->SetCurSize(size, preset - 1);
}

void Setting3DEffectLogic::tickCamera(float size)
{
    // The exact comparison works because chooseCamera() stores the sizes from the same whole
    // numbers. A stored size that matches none leaves the three ticks off.
    for (int32_t i = 0; i < presets; ++i)
        ((*Data).*cameraTicks[i])->setActive(size == float(BQDragRota::mSize[i]));
}
