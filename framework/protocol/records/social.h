#pragma once

#include "engine/names.h"

namespace InterMsg {

// A member of the player's team.
struct InterGroupMember : Object {
    int64_t rollid = 0;
    Text name;         // with the tag of the server
    int32_t type = 0;  // 1 is the leader
    int32_t job = 0, level = 0;
    int64_t curHp = 0, maxHp = 0;
    int64_t compat = 0;  // fight power
    int32_t clothId = 0, weaponId = 0;
    int32_t status = 0;  // 1 offline, 2 following the leader, 3 far away
    int32_t isFriend = 0, headIconID = 0, frameID = 0, sex = 0;
    Text guildName;

    // game/social/team/group_member.cpp: the player's team. Without a connection these return
    // false.
    static bool hasTeam();
    static bool mIsCommder();  // whether the player leads it
    static bool IsGroupCommder(int64_t rollid);
    static bool hasFarMember();
    static bool hasOfflineMember();

    // What the table Group_configDB says about a kind of team, or "" or 0 for an unknown kind. With
    // `bigname`, ActivityName() returns the name of the kind's category.
    static Text ActivityName(int32_t type, bool bigname);
    static Text ActivityNPC(int32_t type);
    static int32_t SmallTypeToBigType(int32_t type);
    static int32_t LimitLevel(int32_t type);
    static int32_t LimitPower(int32_t type);
    static int32_t LimitNum(int32_t type);
    static int32_t GetFBKey(int32_t type);

    // Opens the player's team, or the list of teams if he has none.
    static void OpenTeam(const Value& param = {});
    // Closes the panel with that name, or without a name all panels about teams.
    static void CloseTeam(const Value& param = {});
    static Ref<InterGroupMember> CopyTeamMember(const Ref<InterGroupMember>& member);
};

// A team that the player can ask to join.
struct InterGroup : Object {
    int32_t m_groupId = 0, m_groupType = 0;
    int64_t m_leaderid = 0;
    Text m_leaderName;
    int32_t m_leaderLevel = 0, m_memberCount = 0;
    int32_t m_hadApply = 0;  // 1 once the player has asked to join
    uint32_t createTime = 0;
    int32_t leaderIconID = 0, leaderFrameID = 0, leaderSex = 0, leaderJob = 0, m_groupLv = 0;
    int64_t m_gropupPower = 0;
};

// A team that invites the player.
struct InterGroupInvitor : Object {
    int32_t groupId = 0, groupType = 0;
    int64_t leaderid = 0;
    Text leaderName;
    int32_t leaderJob = 0, leaderLevel = 0;
    int64_t compat = 0;  // the leader's fight power
    int32_t memberCount = 0;
    uint32_t createTime = 0;
    int32_t headIconID = 0, frameID = 0, sex = 0;
};

// A player whom the player's team can invite.
struct InterOutGroupPlayer : Object {
    int64_t rollid = 0;
    Text name;
    int64_t m_compat = 0;
    int32_t m_job = 0, m_level = 0;
    int32_t m_state = 0;  // 1 once the player has invited him
};

// A player who asks to join the player's team.
struct InterApplyGroupPlayerInfo : Object {
    int64_t rollid = 0;
    Text m_name;
    int64_t m_compat = 0;
    int32_t m_job = 0, m_level = 0;
    uint32_t m_createTime = 0;
};

// A guild. Some fields are known only from the list of guilds, others only when its details were
// asked for. The maps are none until their lists come, which reads as empty.
struct InterGuild : Object {
    Text mName;
    int32_t mMemberNumber = 0;
    Text mDesp, mNotice;
    int32_t mDonation = 0;
    Text mMasterName;
    int32_t mMydonation = 0, mMasterLevel = 0, mLevel = 0, IsKingGuild = 0, Member_Max = 0;
    int64_t mGuildPower = 0;
    int32_t mNextLevelDonation = 0;
    uint32_t guild_set = 0;
    int32_t needLevel = 0;
    int64_t needPower = 0;
    int32_t mGuildMoney = 0, mGuildDailyCost = 0, mGuildStruction = 0, mRank = 0;
    Map<Text, ValueMap> mRealMembers = nullptr;
    Map<Text, ValueMap> mEnteringMembers = nullptr;  // players who ask to join
    Map<Text, ValueMap> mEnemys = nullptr, mFriends = nullptr;
    Map<Text, ValueMap> mFacades = nullptr;  // the looks of members
};

// An offer of an NPC or of the guild shop.
struct InterGoods : Object {
    int32_t pos = 0, good_id = 0, type_id = 0;
    int32_t number = 0;  // the most pieces that one purchase may take
    int32_t price_type = 0, price = 0, oldprice = 0;
    int32_t limit_type = 0, limit_param = 0, need_param = 0;
};

struct InterShopItem : Object {
    int32_t mPos = 0, mCls = 0;
    Text mName;
    int32_t mPrice = 0, mImage = 0;
    Text mDesp;
};

struct InterEquipWindowDef : Object {
    int32_t mPosition = 0, mLuck = 0, mLevel = 0;
    int32_t mAddAC = 0, mAddACMax = 0, mAddMAC = 0, mAddMACMax = 0, mAddDC = 0, mAddDCMax = 0;
    int32_t mAddMC = 0, mAddMCMax = 0, mAddSC = 0, mAddSCMax = 0, mAddHp = 0, mAddMp = 0;
};

// How far a worn position is strengthened.
struct InterEquipWindow : Object {
    static constexpr int32_t ITEM_WEAPON_POSITION = -4;
    static constexpr int32_t ITEM_CLOTH_POSITION = -6;
    static constexpr int32_t ITEM_HAT_POSITION = -8;
    static constexpr int32_t ITEM_RING1_POSITION = -10;
    static constexpr int32_t ITEM_RING2_POSITION = -11;
    static constexpr int32_t ITEM_GLOVE1_POSITION = -12;
    static constexpr int32_t ITEM_GLOVE2_POSITION = -13;
    static constexpr int32_t ITEM_NICKLACE_POSITION = -14;
    static constexpr int32_t ITEM_BELT_POSITION = -18;
    static constexpr int32_t ITEM_BOOT_POSITION = -20;

    int32_t mPosition = 0, mLuck = 0, mLevel = 0;
    int32_t mAddAC = 0, mAddACMax = 0, mAddMAC = 0, mAddMACMax = 0, mAddDC = 0, mAddDCMax = 0;
    int32_t mAddMC = 0, mAddMCMax = 0, mAddSC = 0, mAddSCMax = 0, mAddHp = 0, mAddMp = 0;
};

struct InterHuntLifeDef : Object {
    int32_t huntlifeid = 0;
    Text huntname;
    int32_t prob = 0, dc = 0, dcmax = 0, mc = 0, mcmax = 0, sc = 0, scmax = 0, ac = 0, acmax = 0;
    int32_t mac = 0, macmax = 0, hp = 0, mp = 0, accuracy = 0, dodge = 0, luck = 0, critrate = 0,
            antimagic = 0;
};

}
