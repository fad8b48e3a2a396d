#pragma once

#include "world/map/cell_grid.h"

namespace InterSource {
class NetLoaderMapData;
class NetLoaderMaster;
struct DisplayMapData;
}

class DisplayGround;
class DisplayLayer;
class Player3DMain;
class ToolsPlantLoader;

// The map on show: its cells, its objects, and what the hero is doing on it. Positions are logic
// cells; up on the map is y - 1.
class DisplayMap {
public:
    template<class T>
    using Grid = InterSource::CellGrid<T>;

    static constexpr int32_t cellSize = 48;      // in pixels, which are the units of the world
    static constexpr int32_t mostCells = 65535;  // on each side, since a data file can't hold more
    // Values of a blocked cell. 0 is free; up to `mostObjectBlock` somebody stands there.
    static constexpr int32_t mostObjectBlock = 100, terrainBlock = 1000;
    // Values of mAutoFightState.
    static constexpr int32_t notFighting = 0, hooking = 1, fightingTarget = 2;

    // map_entry.cpp
    static void start();
    static void entermap(const Text& map_name, int32_t weather, int32_t characterx,
                         int32_t charactery);
    static void saveCache();
    static void CleanData(bool gc_clean);      // called before the next map
    static void DestroyTheEnd(bool gc_clean);  // called when the player leaves the world
    static bool IsSameMapVdm();                // whether the last map had the same data file
    static bool IsStoryMap();
    // Whether this map is the last one, its story copy or its original.
    static bool IsStoryMapSame();

    // map_grids.cpp: a cell outside the grid is free, dry and without a jump.
    static void TheInit(const Ref<InterSource::DisplayMapData>& mapdata);
    static bool IsValidLogic(int32_t x, int32_t y);
    static bool mayBeCell(int32_t x, int32_t y);  // also true while the grid is loading
    static int32_t GetBlockLogic(int32_t x, int32_t y, bool checkobj = true);
    static void SetBlockLogic(int32_t x, int32_t y);
    static int32_t GetAlphaLogic(int32_t x, int32_t y);
    static bool IsSwimArea(int32_t x, int32_t y);
    static bool IsLeapPoint(int32_t x, int32_t y);
    static int32_t GetJumpIdByLeapPos(int32_t x, int32_t y);
    static bool IsLeapRoutePoint(int32_t x, int32_t y);
    static int32_t GetJumpIdByLeapRoutePos(int32_t x, int32_t y);
    // For scripts, which read and write the cells of a grid in this list.
    static List<bool> cellsOf(const Grid<bool>& grid);
    static List<int32_t> cellsOf(const Grid<int32_t>& grid);
    // Returns every cell of the way from the start to the end, or none if there is no way.
    static List<Vec2> FindRoad(Vec2 start, Vec2 end);

    // auto_path.cpp: sends the hero somewhere, on foot or through the server.
    static void DoGotoCommand(const List<Text>& param);  // the parts of a go-to link
    static void CrossAutoFindRoad(Text map_name, int32_t x, int32_t y, Text target_npc,
                                  int32_t walk, bool flytofight);
    static Text LinesMapNameReset(const Text& map_name);
    static void LuaTargetFly(const Text& map_name, int32_t x, int32_t y, const Text& target_npc);
    // If these three find no free cell, they tell the player and return the hero's own cell.
    static Vec2 FindPointToGo(int32_t x, int32_t y);       // a free cell next to (x, y)
    static Vec2 FindNpcPointHandle(int32_t x, int32_t y);  // the same, first on the hero's side
    static Vec2 AutoCrossFindPoint(int32_t x, int32_t y);  // in the same row, toward the hero
    static bool IsTooFar(uint32_t npcid);

    // map_state.cpp
    static Text mLastFindTargetName();  // the unique id of the object that the auto-path leads to
    static void setMLastFindTargetName(const Text& name);
    static bool mIsDoingTask();
    static void setMIsDoingTask(bool isDoing);
    static bool IsAutoTask();
    static void setIsAutoTask(bool isAuto);
    static float UICameraSize();  // the zoom of the interface
    static void setUICameraSize(float size);
    static bool IsMapLimitUseSkill(bool showTip);  // false, unless a script patches it
    // Forgets where the hero was going, and the task that led him there.
    static void forgetDestination();

    // The cells.
    static inline int32_t mLogicWidth = 256, mLogicHeight = 256;
    static inline int32_t mDefaultBlock = 0;
    static Grid<bool> mBlockData;
    static Grid<int32_t> mWeightData, mCoverData, mSwimData;
    static Grid<int32_t> mLeapData, mLeapRouteData;  // jump ids: at take-offs, and on their routes

    // The map and who is on it.
    static Text mMapName;  // the name of its data file
    static inline int32_t mWeather = 0;
    static Ref<DisplayGround> mGround;
    static Ref<DisplayLayer> mLayerMid;  // the map's objects
    static Ref<Player3DMain> mTarget;    // the hero
    static Ref<Node> Hero;               // the hero's template
    static Ref<ToolsPlantLoader> mPlantLoading;
    static Ref<InterSource::NetLoaderMapData> netLoader;
    static Ref<InterSource::NetLoaderMaster> netloaderM;   // the preload of the last login
    static inline int32_t mEnterMapX = 0, mEnterMapY = 0;  // where the hero came in
    // Whether one can walk through monsters, and through players.
    static inline bool mRunMonster = false, mRunPlayer = false;
    static inline bool isStart = false, mPreLoaderFlag = false;
    static inline bool initflag = false;  // a map is shown, so the next one is a change
    static inline bool mMapVDMLoadDone = true;
    static inline bool ChangeMapLoading = false;  // true until the loading screens close
    static inline bool mIsStopDoingSth = false;   // true until the camera's cover has gone, too
    static inline bool mShowPlayerName = true;    // whether the names of NPCs are shown
    static inline int32_t mShowPlayerNum = -1;
    static inline int32_t mGuildWarMainCTeam = 0, mGuildWarHaveDefend = -1;

    // Where the hero is heading.
    static Text mLastFindMap;
    static inline int32_t mLastFindMapX = 0, mLastFindMapY = 0;
    static inline uint32_t mLastFindTargetID = 0, mFollowTargetID = 0;
    static Text mContinuFindRoud;  // "map_x_y_walk_target", the way that goes on on the next map
    static inline int32_t mWalk = 0, mRundir = -1;
    static inline bool mIsCrossAuto = false;  // the hero is going somewhere far
    static inline bool mIsFlyTo = false, mFlyToFight = false, CouldUseFeiXie = false;
    static ValueMap DigDic;  // "map", "x" and "y" of a treasure; none without one
    // The way as the area map draws it.
    static List<Vec2> mNpcMapLinePosList;
    static Text mNpcMapEndName, mNpcPosShowText;
    static inline Vec3 mNpcEndPoint;

    // What the hero is doing.
    static inline bool mIsDoTask = false;
    static inline int32_t mIsDoingTaskID = 0;
    static inline bool mIsCollecting = false, mIsSitting = false, mIsDelayTalk = false;
    static inline bool mIsPickUpItem = false, mUpdatePos = false;
    static inline uint32_t mPickUpItemID = 0;

    // How the hero fights.
    static inline int32_t mAutoFightState = notFighting;
    static inline bool mStartAutoFight = false, mStartFindTarget = false, mUseSkillNowFlag = false;
    static inline bool mOneAttack = false;  // the hero strikes once when he arrives
    static inline int32_t mOneSkill = 0, mLastSkill = 0;
    static inline uint32_t mMonTarget = 0;
    static Text mLastTarget;  // a unique id; the target is chosen again when it comes into sight
    static inline Vec2 mHookPoint;  // auto-combat stays within mHookRange cells of it
    static inline int32_t mHookRange = 18;
    static inline bool mIsOutHookPoint = false;
    static inline bool mPickUpGreen = false, mPickUpBlue = false, mPickUpPurple = false;
    static inline bool mPickUpOrange = false, mPickUpMedicine = false;
    static inline bool mSoulSkill1 = true, mSoulSkill2 = true, mSoulSkill3 = true;
    static inline bool mSoulSkill4 = true, mSoulSkill5 = true, mSoulSkill6 = true;
    static inline bool mAutoGodsSkill = true;

    // The login.
    static Text mServerName, mServerId, mServerCrossId, mLoginName;
    static Text mGameArea;  // the id of the chosen server, also on its cross server
    static inline bool mIsAutoLogin = false;
    static inline bool CrtDependency = false;   // the bundles for making a character are loaded
    static inline bool mIsFirstInGame = false;  // the character has just been made

    // The view and the panels.
    static inline float GameCameraSize = 0;
    static inline float ChangeCameraParam = 1;  // the interface's zoom in the world
    static inline bool mShowXunzhang = false;   // a medal is being shown
    static inline bool ShowJHM = false;         // the server has offered an activation code
    static inline int32_t HCorZYZ = 0;  // the last offer that the server has named, 200 or 201
    static inline int32_t mMallState = 0;
    // Which qualities of items have a frame of their own.
    static inline bool mBlueEffectFlag = true, mPurpleEffectFlag = true, mGoldenEffectFlag = true;
    static inline bool mOrangeEffectFlag = true, mRedEffectFlag = true, mPinkEffectFlag = true;

    // Only scripts use these.
    static Text mNPCTalkTarget;
    static inline bool mIsFightingMon = false, mIsConnectAgain = false, mFindAttackMonPos = false;
    static inline int32_t mFindAttackX = 0, mFindAttackY = 0;
    static inline int32_t mAllActivityLevelPoint = 0, mMaxActivityLevelPoint = 0;

private:
    static Text _mLastFindTargetName;
    static inline bool _IsDoingTask = false, isAutoTask = true;
    static inline float mUICameraSize = 1;
};
