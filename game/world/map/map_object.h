#pragma once

#include "engine/names.h"

// Something that stands on the map.
class DisplayPixesObject : public Component {
public:
    virtual void TheUpdate();
    virtual void render();
    virtual void forceUpdateTf();  // called when the ground under it has changed

    // If isSetPos is false, only the cell changes, and the caller moves the node.
    void SetPositionLogic(int32_t x, int32_t y, bool isSetPos);
    void SetPositionForce(Vec3 pos);
    int32_t GetLogicPositionX() const;
    int32_t GetLogicPositionY() const;
    bool isWithin(int32_t cells, int32_t x, int32_t y) const;  // the distance on each axis
    int32_t mPixelPositionX() const;
    void setMPixelPositionX(int32_t x);
    int32_t mPixelPositionY() const;
    void setMPixelPositionY(int32_t y);

    // The place of its node. The map's y runs along the negative z axis.
    float GetRealX() const;
    float GetRealY() const;  // the same as GetTransformZ
    float GetTransformY() const;
    float GetTransformZ() const;
    Vec3 GetTransformXYZ() const;

    int32_t mTeXiao() const;  // effect flags; a monster with bit 0 gets the ring of a boss
    void setMTeXiao(int32_t flags);

    void PlayerDebugLog(const Text& msg) const;

    uint32_t mParam = 0;      // the id of its record
    int32_t mObjectType = 0;  // a GHOST_TYPE_ of InterGhost
    Text mUniqueID;           // the id by which tasks know the object
    int32_t mNumber = 0;
    int32_t mLogicPositionX = 0, mLogicPositionY = 0;  // the object's cell
    float player3DAngleY = 0;

    bool mIsMain = false, mIsMainSlave = false;  // this is the hero, or the hero's pet
    bool mSpecialMonster = false, IsHookMonster = false, IsCruiseMonster = false;
    bool mWalkThrow = false;  // may enter cells where others stand
    bool isDie = false, isHide = false;
    bool mMofadunbegin = false;  // a magic shield is up
    int32_t mAlpha = 0;          // 1 while it is drawn translucent, under cover
    int32_t mBossDieCountDown = 0;
    Ref<Node> bossEffect;
    bool mNeedUpdate = false, mNeedPostRender = false;  // also in its layer's other two lists
    bool IsPlayerDebugLog = false;

    // What its name plate shows.
    Text mName, ghostName, npcName;
    Text SpecialName;               // shown instead of its own name
    int32_t SpecialNameColor = -1;  // 0xRRGGBB
    bool ShowNameJointLv = true, ShowRoleTitle = true, ShowGuildName = true, ShowRealmTitle = true;
    bool ShowCoupleName = false, ShowGuildWarCampTitle = false;
    void showNameOnly();

private:
    void placeBossRing();

    int32_t _mPixelPositionX = 0, _mPixelPositionY = 0;
    int32_t _mTeXiao = 0;
};
