#pragma once

#include "engine/names.h"

// The settings that the player has made on this device. They are stored under these keys, so the
// keys can't be renamed.
class Setting3DStatic {
public:
    static constexpr char KEY_QUALITY_SETTING[] = "Setting_Quality";
    static constexpr char KEY_MUSIC_SETTING[] = "Setting_Music";
    static constexpr char KEY_MUSIC_VALUE_SETTING[] = "Setting_Music_Value";
    static constexpr char KEY_SOUND_SETTING[] = "Setting_Sound";
    static constexpr char KEY_SOUND_VALUE_SETTING[] = "Setting_Sound_Value";
    static constexpr char KEY_PLAYER_VALUE_SETTING[] = "Setting_Player_Value";
    static constexpr char KEY_PLAYER_VALUE_BAR[] = "Setting_Player_Value_BAR";
    static constexpr char KEY_HIDE_OTHER_TITLE[] = "Setting_Hide_Other_Title";
    static constexpr char KEY_HIDE_OTHER_NAME[] = "Setting_Hide_Other_Name";
    static constexpr char KEY_HIDE_OTHER_SKILL_EFFECT[] = "Setting_Hide_Other_Skill_Effect";
    static constexpr char KEY_HIDE_OTHER_BODY_EFFECT[] = "Setting_Hide_Other_Body_Effect";
    static constexpr char KEY_HIDE_FLOWER_EFFECT[] = "Setting_Hide_Flower_Effect";
    static constexpr char KEY_HIDE_OTHER_ATTENDANTS[] = "Setting_Hide_Other_Attendants";
    static constexpr char KEY_HIDE_SELF_TITLE[] = "Setting_Hide_Self_Title";
    static constexpr char KEY_PRE_HOOK[] = "Setting3DHookLogic";  // before the word of an option
    static constexpr char KEY_PRE_NOTIFY[] = "Setting3DNotifyLogic";

    static constexpr int32_t lowQuality = 1, mediumQuality = 2, highQuality = 3;
    static constexpr float usualVolume = 0.5f, usualThreshold = 0.8f;

    // A missing or damaged value leaves its field at the default.
    static void LoadData();
    static void CheckDefaultSetting();
    static void DefauleSetting(bool ignorePrefs);  // the stored quality, or what suits the device
    static void LoadEffectSetting();
    static void LoadHookSetting();

    // When a player first enters the game on a device, the reminders that are on by default are
    // set.
    static void OnUIEnterGame();
    static void TrySetDefaultNotify();
    static void SetDefaultNotify();

    // Takes the server's list of what is broken down: 0 is nothing, 1 together with 2 green and
    // blue equipment, 3 purple equipment, 13 and 14 purple and orange talismans.
    static void ServerSetBreakdown(const List<int32_t>& intList);
    static void UIMusicOpen(bool open);  // switches music and sounds alike
    static int32_t BoolToInt(bool flag);
    static void setHideEffect(bool hide);
    static void setHideEffectYinJi(bool hide);

    // For scripts. RefreshAutoBreakDown is called after each change of what is broken down, and
    // HideEffect while the frame rate is low.
    static void RefreshAutoBreakDown();
    static void HideEffect();
    static void UIPingBi(bool hide);

    static inline bool openMusic = true, openSound = true;
    static inline float musicValue = usualVolume, soundValue = usualVolume;

    // How much is drawn of other players.
    static inline int32_t mQualityLevel = mediumQuality;  // the quality of their effects
    static inline int32_t maxPlayerNumber = 15;
    static inline int32_t showPlayerNumber = 15;  // 0 hides them all
    static inline bool showCanAttack = false;     // foes are shown even if that number is reached
    static inline bool hideOtherTitle = false, hideOtherName = false, hideOtherAttendants = false;
    static inline bool hideOtherSkillEffect = false, hideOtherBodyEffect = false;
    static inline bool hideFlowerEffect = false, hideSelfTtile = false, hideTitle = false;
    static inline bool hideEffect = false, hideEffectYinJi = false;  // all effects; those of seals

    // Auto-combat. It drinks below these shares of health and mana.
    static inline bool autoBuy = true, avoidBoss = false;
    static inline float hpPer = usualThreshold, mpPer = usualThreshold;
    static inline bool rangeMap = false, rangeScreen = false, rangePoint = false;

    // Which picked-up equipment is broken down by itself.
    static inline bool autoBreakDown = false;
    static inline bool breakDownGreenBlue = false, breakDownPurple = false;
    static inline bool breakDownPurpleHuFu = false, breakDownOrangeHuFu = false;
};
