#pragma once

#include "engine/names.h"

// What the player has set on this device.
class Setting3DStatic {
public:
    static void LoadData();
    static void OnUIEnterGame();

    static inline bool openMusic = true, openSound = true;
    static inline float musicValue = 0.5f, soundValue = 0.5f;  // volumes

    // Which picked-up equipment is broken down by itself.
    static inline bool autoBreakDown = false;
    static inline bool breakDownGreenBlue = false;
    static inline bool breakDownPurple = false;
    static inline bool breakDownPurpleHuFu = false;
    static void RefreshAutoBreakDown();

    // How much is drawn of others.
    static inline int32_t mQualityLevel = 2;      // of their effects, 1 to 3
    static inline int32_t showPlayerNumber = 15;  // 0 hides them all
    static inline bool showCanAttack = false;     // foes are shown beyond that number
    static inline bool hideOtherSkillEffect = false, hideOtherBodyEffect = false;
    static inline bool hideOtherAttendants = false;
    static inline bool hideEffect = false, hideEffectYinJi = false;  // all effects; those of seals
    static void HideEffect();
};
