#pragma once

#include "protocol/records/item_def.h"

struct TaskData;

namespace InterMsg {

// One item that is held, worn or shown. If the server changes the item, its record stays the same
// object.
struct InterItem : Object {
    Ref<itemdefDB> DB;
    Text mName;
    int32_t mIconID = 0;
    int32_t mBagType = 0;  // 1 an item of the player, 2 one of the guild's depot
    int32_t mPosition = 0, mTypeID = 0, mSubType = 0;
    int32_t mDuraMax = 0, mDuration = 0;
    int32_t mValidation = 1, mRemainTime = 0;
    int32_t mItemFlags = 0;  // bits of InterItemDef::ItemFlag
    int32_t mLevel = 0;
    int32_t mUpgradeCount = 0, mSubUpgradeCount = 0;
    int32_t addPower = 0, addDefence = 0, addMDefence = 0;
    int32_t mAddAC = 0, mAddACMax = 0, mAddMAC = 0, mAddMACMax = 0, mAddDC = 0, mAddDCMax = 0;
    int32_t mAddMC = 0, mAddMCMax = 0, mAddSC = 0, mAddSCMax = 0, mAddHp = 0, mAddMp = 0;
    int32_t mUpdAC = 0, mUpdMAC = 0, mUpdDC = 0, mUpdMC = 0, mUpdSC = 0;
    int32_t mLuck = 0, mProtect = 0, mNum = 0;

    // Washed and prayed attributes: value and flags of six slots.
    int32_t mWashPrayAdd1 = 0, mWashPrayflags1 = 0, mWashPrayAdd2 = 0, mWashPrayflags2 = 0;
    int32_t mWashPrayAdd3 = 0, mWashPrayflags3 = 0, mWashPrayAdd4 = 0, mWashPrayflags4 = 0;
    int32_t mWashPrayAdd5 = 0, mWashPrayflags5 = 0, mWashPrayAdd6 = 0, mWashPrayflags6 = 0;

    // Details of equipment for pets and growth systems, and of excellent equipment. The codes of
    // attributes stand in one list, and their values in the same order in the next.
    int32_t mPetExp = 0;
    bool mPetLockFlag = false;
    int32_t mPetUpgradeCount = 0, mPetMainAttributeKey = 0;
    List<int32_t> mPetExtraAttributeKeyList;
    List<int64_t> mPetExtraAttributeValList;
    int32_t mExcellentStar = 0;
    List<int32_t> mExcellentAttriKeyList;
    List<int64_t> mExcellentAttriValList;
    List<int32_t> mFourSystemEquipAttributeKeyList;
    List<int64_t> mFourSystemEquipAttributeValueList;

    int32_t mSpiritLevel = 0;
    int32_t mPAC = 0, mPMAC = 0, mPDC = 0, mPMC = 0, mPSC = 0;
    int32_t mPAccuracy = 0, mPDodge = 0, mCritRate = 0;
    int32_t mTalisman_level = 0, mTalisman_exp = 0, mTalisman_hp = 0;
    int32_t mTalisman_ac = 0, mTalisman_acm = 0, mTalisman_mac = 0, mTalisman_macm = 0;
    int32_t mTalisman_dc = 0, mTalisman_dcm = 0, mTalisman_sc = 0, mTalisman_scm = 0;
    int32_t mTalisman_mc = 0, mTalisman_mcm = 0;

    int32_t mZipNum = 0;               // how many of the type lie here
    int64_t mComat_effectiveness = 0;  // fight power
    int32_t mQuality = 0, mStone1 = 0, mStone2 = 0, mStone3 = 0, mStone4 = 0;
    bool mIsNewGet = false;
    int32_t mItemlevel = 0, mItemexp = 0;
    int64_t mStrongVitality = 0;
    int32_t mStrongDef = 0, mStrongMDef = 0, mStrongPower = 0, mStrongAccuracy = 0;
    int32_t mStrongDodge = 0, mStrongCritRate = 0, mStrongAntiCritRate = 0;
    int32_t mPurifyLevel = 0;
    List<int32_t> mRefineIds;
    int32_t mSuitFlag = 0;
    int64_t serverEquipCE = 0;  // fight power as the server counts it

    // How many pieces came with the last change. If there are any, setShow_flags() marks the item
    // as new.
    int32_t show_flags() const;
    void setShow_flags(int32_t count);

    // The copy gets its own list of refine ids, and shares the other lists.
    Ref<InterItem> Clone() const;

private:
    int32_t show_flags_ = 0;
};

// A task of the player.
struct InterTask : Object {
    static constexpr int32_t mainTask = 150;  // its state tells how far the story has come
    static bool IsMainTask(int32_t taskId);

    // game/tasks/model/task_kinds.cpp: the kinds of tasks, which their ids tell, and their
    // captions.
    static bool IsBranchTask(int32_t taskID);
    static bool IsRewardTask(int32_t taskID);
    static bool IsGuildTask(int32_t taskID);
    static bool IsBorderTask(int32_t taskID);
    static bool IsRunBusinessTask(int32_t taskID);
    static bool IsLoopTask(int32_t taskID);
    static Text GetTaskIcon(int32_t taskID);
    static Text GetTaskTypeDesc(int32_t taskID);
    static Text GetTaskPre(int32_t taskID);    // "[主]" for a main task, and the like
    static Text GetTaskColor(int32_t taskID);  // in the form of markup
    static Text GetTaskName(const Ref<InterTask>& task);
    static int32_t GetTaskLevel(const Ref<TaskData>& taskData);  // the level that the step needs

    int32_t mTaskID = 0, mState = 0, mFlags = 0;
    int32_t mParam_1 = 0, mParam_2 = 0, mParam_3 = 0, mParam_4 = 0;
    int32_t mDespState = 0;
    Text mDesp;
};

// The gems in the five holes of one worn position.
struct EquipGemInfo : Object {
    int32_t mPosID = 0;  // job x 100 - position
    int64_t mAllce = 0;  // fight power
    int32_t mHoldItemId1 = 0, mHoldItemId2 = 0, mHoldItemId3 = 0, mHoldItemId4 = 0,
            mHoldItemId5 = 0;
    int32_t mHoldNeedVip1 = 0, mHoldNeedVip2 = 0, mHoldNeedVip3 = 0, mHoldNeedVip4 = 0,
            mHoldNeedVip5 = 0;
};

}
