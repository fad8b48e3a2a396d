#pragma once

#include "engine/names.h"

namespace InterSource {
class NetLoaderMaster;
}

class DisplayGround;
class DisplayLayer;
class Player3DMain;

// What is on show of the world; all of it is none outside the game.
class DisplayMap {
public:
    static bool IsSameMapVdm();  // the map before had the same data

    static inline float UICameraSize = 1;  // the zoom of the interface

    static inline bool mMapVDMLoadDone = false;  // the data of the current map has arrived
    static inline Ref<DisplayGround> mGround;
    static inline Ref<DisplayLayer> mLayerMid;             // the objects of the map
    static inline Ref<Player3DMain> mTarget;               // the own character
    static inline int32_t mEnterMapX = 0, mEnterMapY = 0;  // the cell where it came in

    // What the own character does by itself.
    static inline bool mIsDoTask = false, mIsDoingTask = false;
    static inline bool mIsCrossAuto = false;  // travels across maps
    static inline bool mStartFindTarget = false;
    static inline Text mLastFindTargetName;
    static inline uint32_t mLastFindTargetID = 0;

    // Which qualities of items have a frame of their own.
    static inline bool mBlueEffectFlag = true, mPurpleEffectFlag = true, mGoldenEffectFlag = true;
    static inline bool mOrangeEffectFlag = true, mRedEffectFlag = true, mPinkEffectFlag = true;

    static inline Text mServerId, mServerCrossId;
    static inline Text mServerName, mLoginName;
    static inline bool mIsAutoLogin = false;
    static inline Text mGameArea;  // the id of the chosen server, also on its cross server
    static inline Text mMapName;
    static inline Ref<InterSource::NetLoaderMaster> netloaderM;  // the preload of the last entry
    static inline bool CrtDependency = false;   // what the making of a character needs is loaded
    static inline bool mIsFirstInGame = false;  // the character has just been made
    static inline float ChangeCameraParam = 1;  // the interface's zoom in the world
};
