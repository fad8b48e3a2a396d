#pragma once

#include "protocol/records/mount.h"

namespace InterMsg {

struct EquipGemInfo;
struct InterGoods;
struct InterItem;
struct InterStatus;

// An object on the map, whatever its kind. The server tells about it in many messages and in any
// order, so a record may know only a part. Fields that an object of this kind doesn't have stay
// empty.
struct InterGhost : Object {
    // Values of mType.
    static constexpr int32_t GHOST_TYPE_NPC = 500;
    static constexpr int32_t GHOST_TYPE_PLAYER = 501;  // another player
    static constexpr int32_t GHOST_TYPE_MONSTER = 502;
    static constexpr int32_t GHOST_TYPE_MAP_ITEM = 503;
    static constexpr int32_t GHOST_TYPE_SLAVE = 504;  // a pet
    static constexpr int32_t GHOST_TYPE_NEUTRAL = 505;
    static constexpr int32_t GHOST_TYPE_PLANT = 507;
    static constexpr int32_t GHOST_TYPE_GHOST_ITEM = 509;  // invisible; it triggers something
    static constexpr int32_t GHOST_TYPE_THIS = 999;        // the player's own character

    uint32_t mID = 0;    // the object's id on the map
    int64_t roleID = 0;  // the id of a player, which never changes
    uint32_t mPetID = 0;
    int32_t mOwnerID = 0, mPetQuality = 0;  // only for pets
    int32_t mMonsterTypeID = 0, mNpcDefId = 0;
    int32_t mBodyId = 0;  // above 0 while transformed
    Text _mUniqueID;
    int32_t mType = 0;
    Text mName;  // an NPC's may be two parts, joined by "||"
    int32_t mCloth = 0, mWeapon = 0, mGodWeapon = 0;
    int32_t mHair = 0;  // for a GHOST_ITEM, the distance in cells at which the player triggers it
    Text mCoutry;
    int32_t mGhostGender = 0, mGhostJob = 0;
    int32_t mVip = 0, mVipLevel = 0, mVipDraw = 0;  // players see mVipLevel
    int32_t mWing = 0, mDragonGodId = 0;
    int32_t mX = 0, mY = 0, mDir = 0;  // logic cell; facing in steps of 45 degrees
    int64_t mHp = 0, mMp = 0;
    int32_t timelevel = 0, yuanshenlevel = 0;
    int32_t mBossDieCountDown = 0;  // seconds until a dead boss comes back
    int32_t mTalismanLevel = 0, mExpGuardEquip = 0, mReduceGuardEquip = 0;
    int32_t yuanshenhplevel = 0, yuanshenmaclevel = 0, yuanshenmacmaxlevel = 0, yuanshenaclevel = 0,
            yuanshenacmaxlevel = 0, yuanshenpower1level = 0, yuanshenpower2level = 0;
    int32_t mRemainTimeTipEquipt = 0, mAnger = 0, mAngerMax = 0, mShenshi = 0, mZhenqi = 0;
    int64_t mMaxHp = 0, mMaxMp = 0, mNowExp = 0, mMaxExp = 0;

    // Combat attributes, as the server counts them.
    int32_t mMaxAC = 0, mAC = 0, mMaxMAC = 0, mMAC = 0, mMaxDC = 0, mDC = 0, mMaxMC = 0, mMC = 0,
            mMaxSC = 0, mSC = 0;
    int32_t mAccuracy = 0, mDodge = 0;
    int64_t vitality = 0;
    int32_t power = 0, denfence = 0, magic_defence = 0;
    int32_t crit_dmg_rate = 0, anti_crit_dmg_rate = 0, mCritRate = 0, anti_crit_rate = 0;
    int32_t mLuckyValue = 0, dmg_add_rate = 0, dmg_reduce_rate = 0;
    int32_t reduce_defence_rate = 0, anti_reduce_defence_rate = 0;
    int32_t sacred_dmg = 0, sacred_dmg_anti_rate = 0;
    int32_t mWalkSpeed = 0, attack_speed = 0;
    int32_t crosssvr_extra_dmg = 0, boss_extra_dmg = 0;
    int32_t reduce_walkspeed_rate = 0, anti_reduce_walkspeed_rate = 0;
    int32_t paralysis_rate = 0, anti_paralysis_rate = 0;
    int32_t sacred_add_rate = 0, sacred_defence = 0;
    int32_t pvp_dmg_add_rate = 0, pvp_dmg_reduce_rate = 0;

    int32_t mNpcGoodPage = 0;
    List<Ref<InterGoods>> mNpcGoods = nullptr;  // the offers on that page of an NPC's shop
    int32_t mNpcShowFlags = 0;  // 1 if an NPC offers a task, 10 if he takes one back
    int32_t mShowFlags = 0;

    Text mGuildName;
    int32_t mGuildTitle = 0;  // 101 for an applicant, from 201 on for members
    int32_t GuildDonation = 0, MemberDonation = 0;
    uint32_t mGuildSet = 0;
    int32_t mReqGuildTime = 0, mGuildLimitLevel = 0;
    int64_t mGuildLimitPower = 0;
    int32_t mRealm = 0;
    int32_t mSittingState = 0;  // above 0 while meditating
    Text mCoupleName;
    Text mGroupName;
    int64_t mGroupLeader = 0;
    int32_t mGroupID = 0;
    int32_t mNameColor = 0;  // 0xRRGGBB, as last drawn

    int32_t mMapItemOwner = 0;  // the player who may pick it up, or 0 if anybody may
    int32_t mMapItemType = 0;
    int32_t mFromSrcid = 0;  // the object that dropped it
    int32_t mNumber = 0;

    int32_t mPKState = 0, mPKValue = 0, mDead = 0, mLevel = 0, mRebornLevel = 0;
    int32_t mTeXiao = 0;  // effect flags; bit 0 marks a boss
    int32_t mEquipEffect = 0, mBossEnhancementLevel = 0;
    Text mOwnerName;  // the owner of a monster, who may change in the fight
    int32_t mOwnerGroupFlag = 0;
    int32_t mOwnerType = 0;  // 1 shows the owner's mark, 2 hides it
    int32_t mDiamondAccu = 0;
    Map<int32_t, Ref<InterStatus>> mStatus;   // by status id, also those that have ended
    Map<int32_t, Ref<InterItem>> mInfoItems;  // what a viewed player wears, by position
    List<Ref<InterGhost>> mTeamList;
    Ref<InterMount> mInfoMounts;
    Text mNamePre, mNamePro;  // lines above and below the name
    int32_t mIconAdd = 0;     // 1 if mNamePre came with an icon
    int32_t mGold = 0;
    int32_t mTeamID = 0;  // the player's side in a battleground
    Text mTeamName;
    Text HpBarcolor = "lv";
    ValueMap mModel;
    bool mHide = false;  // once this is true, the mini map never shows the object again
    int32_t mSumCharm = 0, mWeekCharm = 0;
    Text mAI, mNpcTalk;
    int32_t mNpcTalkTime = 0;
    int64_t mAllce = 0;         // fight power
    int32_t mNameHeight = 108;  // height of the model, above which the name stands
    int32_t mGemStone = 0, mInsignia = 0, mUpgradeCount = 0, mZhanShenSpecial = 0;
    bool mSpecialMonster = false;
    Ref<DoubleMountFollowInfo> mDoubleMountFollowInfo = make<DoubleMountFollowInfo>();
    int32_t mShipID = 0;
    Map<int32_t, Ref<EquipGemInfo>> mEquipGemInfoDic;  // by mPosID
    ValueMap mAchAttrib;
    Map<int32_t, Value> mAchList;
    ValueMap mTitleAttributeDic;  // "titlenum", "powerNum", "length", "AttributeDatas"
    Map<int32_t, Value> mTitleDic;
    List<int16_t> mUsedTitles = {0, 0, 0};  // the first is shown over the head
    List<Text> mUsedTitlesNames = {"", "", ""};
    Map<int32_t, int32_t> mPlayerSystem;  // looks, by the growth system that gives them
    Map<int32_t, int32_t> mPlayerSystemDic, mPlayerSystemLevelDic;

    // Returns what tells kinds of objects apart: the id of the definition, or else the name.
    Text mUniqueID() const;
    void setMUniqueID(const Text& key);

    // The object's looks by growth system, or 0 if it has none.
    int32_t GetWingModelID() const;
    int32_t GetMountModelID() const;
    int32_t GetFaZhenAModelID() const;
    int32_t GetTuTengModelID() const;
    int32_t GetYinJiModelID() const;
    int32_t GetHunHuanID() const;
    int32_t GetFashionIconBg() const;
    int32_t GetFashionChatItemBg() const;
    int32_t GetHeadIcon() const;
    int32_t GetEidolonID() const;
    int32_t GetHaloModelID() const;
    int32_t GetLongShenID() const;
    int32_t GetExpGuardEquipModelId() const;
    int32_t GetReduceGuardEquipModelId() const;
    bool HasMountAvata() const;
    int32_t GetTalismanItemID() const;  // defined in framework/config/record_rows.cpp

    // What the mini map shows. The cell is -10000 once the object was found hidden.
    int32_t DDX();
    int32_t DDY();
    int32_t DDType() const;
    int32_t DDColor() const;

    bool IsHookMonster() const;
    bool IsCruiseMonster() const;
    static bool IsRobotMonster(int32_t id);

private:
    bool isHidden();
};

}
