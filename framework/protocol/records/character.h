#pragma once

#include "protocol/records/ghost.h"

namespace PrivilegeCard {
struct PrivilegeCardNode;
}

namespace InterMsg {

struct InterSkill;
struct InterTask;

// A character in the list from which the player chooses one.
struct InterChar : Object {
    Text mName;
    int32_t mLevel = 0, mJob = 0, mGender = 0, mOnline = 0, mServerID = 0;
    int32_t weapon = 0, cloth = 0, wing = 0, mount = 0, faZhen = 0, tuTeng = 0, dragonGodId = 0;
};

// The player's own character: an object of the map with all that only its player knows.
struct InterCharacter : InterGhost {
    int64_t mMarryRoleID = 0;
    int32_t mMarryState = 0;  // 3 is married
    int64_t mExperience = 0, mExperienceNext = 0;

    // Money and points.
    int32_t mGoldBind = 0, mDiamond = 0, mDiamondBind = 0, mSkillPotential = 0;
    int32_t mCourage = 0, mHonor = 0, mConsignGameMoney = 0, mConsignVcoin = 0;
    int32_t mBangGong = 0, mHuntingIntegrate = 0, mGangMoney = 0, mGangConstruction = 0;
    int32_t mShengWang = 0, mGongXun = 0;
    int32_t mMaxBurden = 0, mBurden = 0, mMaxLoad = 0, mLoad = 0, mMaxBrawn = 0, mBrawn = 0;
    int32_t mAchievePoint = 0, mBossTreasureScore = 0, mGodPowerScore = 0, mThirtPartyCoin = 0;
    int32_t mGMPanelToken = 0, mCashPoint = 0, mNewDiamond = 0, mDragonScore = 0;

    int32_t mJob = 0, mGender = 0;
    int32_t mGhostMode = 0, mGroupPickMode = 0;
    List<ValueMap> mGroupMembers;
    int32_t mAttackMode = 0;  // 100 all, 101 peace, 102 team, 103 guild, 104 evil, 105 camp

    // Rebirth: its gains, its price, and what a point adds to an attribute.
    int32_t mRebornPropsPoint = 0;
    int32_t mDCReb = 0, mMCReb = 0, mSCReb = 0, mACReb = 0, mMACReb = 0;
    int32_t mAccuracyReb = 0, mDodgeReb = 0, mHPMAXReb = 0, mMPMAXReb = 0;
    int32_t mRebornSuccessProb = 0, mGiftRebornTimes = 0, mRemainRebornTimes = 0;
    int32_t mRebornNeedGameMoney = 0, mRebornNeedVCoin = 0;
    int32_t mRemainAliveTimes = 0, mSpecialDead = 0;
    int32_t mHuntLifeDC = 0, mHuntLifeDCMAX = 0, mHuntLifeMC = 0, mHuntLifeMCMAX = 0,
            mHuntLifeSC = 0, mHuntLifeSCMAX = 0, mHuntLifeAC = 0, mHuntLifeACMAX = 0,
            mHuntLifeMAC = 0, mHuntLifeMACMAX = 0, mHuntLifeHP = 0, mHuntLifeMP = 0,
            mHuntLifeAccuracy = 0, mHuntLifeDodge = 0, mHuntLifeLuck = 0, mHuntLifeCritRate = 0,
            mHuntLifeAntiMagic = 0;
    int32_t god_power_boss_dmg_add = 0, god_power_boss_dmg_reduce = 0;
    int32_t mNeedLevel = 0, mDownLevel = 0, mAddAttrPoint = 0;
    int32_t IncrDCPoint = 17, IncrMCPoint = 20, IncrSCPoint = 20, IncrACPoint = 40;
    int32_t IncrMACPoint = 40, IncrAccuracyPoint = 400, IncrDodgePoint = 1000;
    int32_t IncrHPMAXPoint = 10, IncrMPMAXPoint = 20;

    Map<int32_t, Ref<InterMount>> mMountDic;  // by definition id
    Ref<MountSystem> mMountSystem = make<MountSystem>();
    Ref<MountShowInfo> mMountShowInfo;
    Map<int32_t, Ref<MountShopInfo>> mMountShopInfoDic;
    List<Ref<MountTrainAttributeInfo>> mMountTrainAttributeInfoList;

    Map<int32_t, Ref<PrivilegeCard::PrivilegeCardNode>> privilegeCardDic;
    Map<int32_t, Ref<InterItem>> mItems;  // all items of the player, by position
    ValueMap mEquipWindows, mConsignSellItems, mConsignSellItemsInfo, mConsignBuyItems;
    Map<int32_t, Ref<InterSkill>> mSkills;
    Map<int32_t, Ref<InterTask>> mTasks;
    // Friends and partners in private chats, by role id. A player who is both has the same record
    // in both tables.
    Map<int64_t, ValueMap> mFriends, mListPrivate;

    Map<int32_t, Ref<InterGoods>> mGuildGoods;  // offers of the guild's shop, by place

    // The running trade: the player's items and those of the other side, by position.
    Map<int32_t, Ref<InterItem>> mThisTradeItems, mDesTradeItems;
    int32_t mTradeGold = 0, mTradeDiamond = 0, mTradeSubmit = 0;
    Text mTradeTarget;  // the other player; empty while there is no trade
    bool mTradeAllow = true;
    int32_t mTradeDesGold = 0, mTradeDesDiamond = 0, mTradeDesSubmit = 0, mTradeDesLevel = 0;

    int32_t mBagBasicSize = 0, mDepotBasicSize = 0, mBagSlotAdd = 0, mDepotSlotAdd = 0;
    int32_t mTreausrHuntSlotAdd = 200;
    int32_t mLoadtime = 0;
    uint32_t mCreatTime = 0;
    int32_t mFromServerID = 0;
    uint32_t mLevelUpTime = 0;

    // Returns copies of the player's items, which can be changed without changing the items.
    Map<int32_t, Ref<InterItem>> CopyItems() const;
    bool IsStatus(int32_t id) const;  // whether this status is on, for more than a second
    Ref<InterMount> GetActivatedMount() const;
    bool IsMountActivated(int32_t mountDefID) const;
    Ref<MountTrainAttributeInfo> GetMountTrainAttributeInfo(int32_t level) const;
    int32_t GetMarriageStatus() const;
};

}
