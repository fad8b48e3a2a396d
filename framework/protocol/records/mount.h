#pragma once

#include "engine/names.h"

// Two players on one mount: the one in whose record this stands (nSrcID) and his partner
// (nTargetID).
struct DoubleMountFollowInfo : Object {
    int32_t nSrcID = 0, nState = 0, nTargetID = 0, nType = 0, nSrcMountID = 0;
    Text szTName;  // the partner's name
    int32_t nTJob = 0, nTGender = 0, nTCloth = 0, nTWeapon = 0, nTWing = 0;

    void ResetInfo();
    void Log() const;
};

namespace InterMsg {

// A mount that a character owns.
struct InterMount : Object {
    int32_t mMountDefID = 0, mMountFlag = 0, mCreateTime = 0, mExpireTime = 0;
};

struct InterMountDef : Object {
    int32_t mType_id = 0, mResource_id = 0, mCoin_id = 0;
    int32_t mAdd_hp = 0, mAdd_mp = 0, mAdd_ac = 0, mAdd_acmax = 0, mAdd_mac = 0, mAdd_macmax = 0;
    int32_t mAdd_dc = 0, mAdd_dcmax = 0, mAdd_mc = 0, mAdd_mcmax = 0, mAdd_sc = 0, mAdd_sc_max = 0;
    int32_t mAdd_luck = 0, mAdd_crit_rate = 0, mAdd_accuracy = 0, mAdd_dodge = 0;
    int32_t mAdd_xuxue_prob = 0, mAdd_xuxue_pre = 0, mAdd_hp_pres = 0, mAdd_mp_pres = 0;
    int32_t mAdd_ac_pres = 0, mAdd_mac_pres = 0, mAdd_crit_rate_pres = 0, mAdd_Speed = 0;
    int32_t mAdd_comat_effectiveness = 0;
    Text mName, mDesp;

    static int32_t GetPhase(int32_t Type_id);
};

struct MountSystem : Object {
    int32_t mActivatedMount = 0;  // the id of its definition, 0 for none
    int32_t mLevel = 0, mNowExp = 0, mNextExp = 0;
};

// The attributes that a character gets when he trains a mount to a level.
struct MountTrainAttributeInfo : Object {
    int32_t mJob = 0;  // 0 for all jobs without a row of their own
    int32_t mLevel = 0, mHpMax = 0, mMpMax = 0, mAC = 0, mACMax = 0, mMAC = 0, mMACMax = 0;
    int32_t mDC = 0, mDCMax = 0, mMC = 0, mMCMax = 0, mSC = 0, mSCMax = 0;
    int32_t mAccuracy = 0, mDodge = 0, mCritRate = 0, mLuckyValue = 0, mPower = 0;
};

struct MountShowInfo : Object {
    int32_t mHp = 0, mMp = 0, mAC = 0, mACMax = 0, mMAC = 0, mMACMax = 0;
    int32_t mDC = 0, mDCMax = 0, mMC = 0, mMCMax = 0, mSC = 0, mSCMax = 0;
    int32_t mAccuracy = 0, mDodge = 0, mCritRate = 0, mLuckyValue = 0;
    int32_t mHPPres = 0, mMPPres = 0, mACPres = 0, mMACPres = 0, mCritRatePres = 0, mPower = 0;
};

struct MountShopGood : Object {
    int32_t mPos = 0, mMountDefID = 0, mNeedType = 0, mParam1 = 0, mParam2 = 0;
    Text mDesp;
};

struct MountShopInfo : Object {
    int32_t mPage = 0, size = 0;
    List<Ref<MountShopGood>> goodList;
};

}
