#pragma once

#include "engine/names.h"

namespace InterMsg {

struct InterGhost;

// A gate to another map.
struct InterMapConn : Object {
    Text mMapID;
    int32_t mFromX = 0, mFromY = 0;
    Text mDesMapID, mDesMapName;  // the name is empty if that map has none
    int32_t mDesX = 0, mDesY = 0, mSize = 0, mNeedLevel = 0;
};

struct InterMapSafeArea : Object {
    int32_t mX = 0, mY = 0;
};

// A cell that a dynamic block closes.
struct InterMapBlockFlagPos : Object {
    int32_t mKey = 0;  // the key of that block
    int32_t mX = 0, mY = 0;
};

// An NPC on the mini map.
struct InterMapMiniNpc : Object {
    Text mMapID;  // may end with "#" and the map's line
    Text mNpcName, mAliasName, mNpcAddName;
    int32_t mX = 0, mY = 0, mNpcDefId = 0;

    Text DDMapID() const;
    Text DDNpcName() const;  // as players read it; defined in framework/config/record_rows.cpp
    Text DDFullNpcName() const;
    int32_t DDX() const;
    int32_t DDY() const;
};

// The map on which the player is. Positions are logic cells.
struct InterMap : Object {
    Text mMap_ID;  // without "#" and the line; empty between two maps
    Text mLastMap_ID, mMapFile, mLastMapFile;
    int32_t mMiniMapID = -1, mWeather = -1, mMaskType = 0;
    int32_t mLine = 1;  // the number of this copy of the map, of which several run side by side
    Text mName;
    List<int32_t> pkMode;  // the attack modes that are allowed
    Map<Text, Ref<InterGhost>> TeamGhosts;
    Map<uint32_t, Ref<InterGhost>> mGhosts;      // all objects, by id
    Map<uint32_t, Ref<InterGhost>> mMiniGhosts;  // players whose details were asked for

    // These are none until a map is entered. Cells are kept under their cellKey().
    List<Ref<InterMapConn>> mConn = nullptr;
    Map<int32_t, Ref<InterMapSafeArea>> mSafeArea = nullptr;
    List<Ref<InterMapMiniNpc>> mMiniNpc = nullptr;
    Map<int32_t, Ref<InterMapBlockFlagPos>> mMapStopBlockPos = nullptr;

    bool mRunMonster = false, mRunPlayer = false;  // whether one can walk through them
    int32_t mOptionPKProhibit = 0, mOptionPKAllow = 0;
    int32_t mOptionAutoAlive = 0;  // not 0 where the dead come back by themselves
    int32_t mNotmount = 0;         // not 0 where nobody may ride
    bool mIsShowPlayerHead = true;

    static int32_t cellKey(int32_t x, int32_t y);
    bool IsInSafeArea(int32_t x, int32_t y) const;
};

}
