#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "settings/pages/settings_page.h"

// The page with the settings of sound, quality and camera, and of what is hidden.
class Setting3DEffectData : public TickPageData {
public:
    void OnMusicChange();
    void OnSoundChange();
    void OnPeopleChange();
    void OnLogOutSDKAccount();

    Ref<Node> objGouMusic, objGouSound;
    Ref<Slider> barMusic, barSound, barPeople;
    Ref<Label> PBplayer;
    Ref<Node> objGouEffect1, objGouEffect2, objGouEffect3;
    Ref<Node> objGouCamera1, objGouCamera2, objGouCamera3;
    Ref<Node> objGouOtherTitle, objGouOtherName, objGouOtherSkillEffect, objGouOtherPlayerEff;
    Ref<Node> objGouFlowerEff, objGouOtherSuiCong, objGouSelfTitle;
    Ref<Node> objGouFriendlyPlayer, objGouEmenyPlayer;  // follow the presets, and aren't stored
    Ref<Grid> btnGrid;
    Ref<Node> btnLogoutSDK;

    Callback<> LogicOnMusicChange, LogicOnSoundChange, LogicOnPeopleChange;
    Callback<> LogicOnLogOutSDKAccount;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

// Sliders and presets act at once, ticks only when the page closes.
class Setting3DEffectLogic : public ViewLogic<Setting3DEffectData> {
public:
    Setting3DEffectLogic();

    void LogicStart();
    void LogicOnCheck(const Text& name);
    void LogicOnReset(bool toDefaults);  // if false, sound and players go back to what is stored
    void LogicOnSwitchAccount();
    void LogicOnLogOutSDKAccount();

    void Load();
    void Save();
    void SaveMusicSound();
    void SavePeopleNum();

protected:
    void bind() override;

private:
    void showStoredSound();
    void showPlayerCount(int32_t count);
    void chooseQuality(int32_t quality);
    void chooseCamera(int32_t preset);
    void tickCamera(float size);

    bool isLoaded = false;  // until then the widgets don't show the player's choice
};

}
