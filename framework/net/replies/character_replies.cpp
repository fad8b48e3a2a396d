/*
 * Keeps the hero's record up to date: attributes, money, skills, tasks, experience, levels and
 * charm. The methods read new values from a message, usually straight into mMainCharacter, and
 * then dispatch an event. Some events carry nothing, and listeners look at the hero instead;
 * others carry what the record cannot tell, such as the size of a change. A method that needs an
 * old value must take it first, because the new one overwrites it.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/features.h"
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"

using namespace InterMsg;

static const Replies characterReplies = {
    {Id::cResChangeAttackMode, &InterClient::onAttackMode},
    {Id::S_C_Sort_Item_Begin, Raise{Int}},
    {Id::S_C_Sort_Item_End, Raise{Int}},
    {Id::cRes_Task_Forbit_Staus, Raise{{"TaskId", Int}, {"State", Int}}},
    {Id::cResDiamondShopList, &InterClient::onDiamondShop},
    {Id::cNotLoadSetting, &InterClient::onSettings},
    {Id::cNotifySkillChange, &InterClient::onSkillChange},
    {Id::cNotifyAttributeChange, &InterClient::onAttributeChange},
    {Id::cNotifyGameMoneyChange, &InterClient::onMoneyChange},
    {Id::cNotifyTaskChange, &InterClient::onTaskChange},
    {Id::cNotifyExpChange, &InterClient::onExpChange},
    {Id::cNotifyLevelChange, &InterClient::onLevelChange},
    {Id::cNotifyAlert, Raise{{"lv", Int}, {"flags", Int}, {"msg", String}}},
    {Id::cNotifyCharmChange, &InterClient::onCharmChange},
    {Id::cNotifyRebornAttributeChange, &InterClient::Character_NotifyRebornAttributeChange},
};

// The event carries no value, so the mode must be in the hero before the dispatch.
void InterClient::onAttackMode(ByteArray& msg)
{
    msg.read(mMainCharacter->mAttackMode);
    dispatchMsg(Id::cResChangeAttackMode);
}

// The message brings only the id of the shop's NPC. His name comes from the client's own texts.
void InterClient::onDiamondShop(ByteArray& msg)
{
    msg.read(mVcoinShopNpcID);
    mVcoinShopNpc->mName = Global::GetTip("P_S_10291");
    dispatchMsg(Id::cResDiamondShopList);
}

// The settings are a counted list of numbers, which is handed to listeners as it came and not kept
// here.
void InterClient::onSettings(ByteArray& msg)
{
    dispatchMsg(Id::cNotLoadSetting, readValues<int32_t>(msg));
}

// Updates one skill of the hero, or clears them all when the type is 0. The record is created on
// the first message about a skill.
void InterClient::onSkillChange(ByteArray& msg)
{
    int32_t type = 0, level = 0, exp = 0;
    msg.read(type, level, exp);
    // This is a reference into the map, so a new record assigned to it below lands in mSkills
    // without a further call.
    Ref<InterSkill>& skill = mMainCharacter->mSkills[type];
    if (!skill)
        skill = make<InterSkill>();
    // Compares with the old level, so it must come before the new one is stored. Going from 1 to 2
    // plays the sound; going from 0 to 1, as with a newly made record, does not.
    if (skill->mLevel != 0 && level > skill->mLevel)
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "upgradeskill", true);
    skill->mTypeID = type;
    skill->mLevel = level;
    skill->mExp = exp;
    // Clearing comes last because skill refers to an entry of this map and must not be used
    // afterwards. The event below is built from the locals for that reason.
    if (type == 0)  // this says that all skills are forgotten
        mMainCharacter->mSkills = {};
    dispatchMsg(Id::cNotifySkillChange,
                ValueMap{{"skill_type", type}, {"skill_Level", level}, {"skill_Exp", exp}});
}

// Attributes whose growth is shown to the player, each with the name that this notice uses for it.
static constexpr struct {
    // A pointer to the member, so that one row can read the same attribute before and after the
    // message.
    int32_t InterGhost::* attribute;
    const char* name;
} shownGains[] = {
    {&InterGhost::power, "gongju"},         {&InterGhost::denfence, "wufan"},
    {&InterGhost::magic_defence, "fanban"}, {&InterGhost::mAccuracy, "mingzhong"},
    {&InterGhost::mDodge, "shanbi"},        {&InterGhost::mCritRate, "baoju"},
    {&InterGhost::anti_crit_rate, "xing"},
};

// Replaces the hero's attributes and raises two events: one with the old and new mAllce, and one
// with the gains to show. The old values are copied first, since the read overwrites them in
// place.
void InterClient::onAttributeChange(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    std::array<int32_t, std::size(shownGains)> before;
    std::ranges::transform(shownGains, before.begin(),
                           [&](const auto& gain) { return hero.*gain.attribute; });
    const int64_t oldPower = hero.mAllce;

    // The list follows the wire, and each field's type decides how many bytes it takes. Reordering
    // it, or changing the type of a field in the record, would misread those that follow.
    msg.read(hero.mMaxHp, hero.mMaxMp, hero.mMaxBurden, hero.mBurden, hero.mMaxLoad, hero.mLoad,
             hero.mMaxBrawn, hero.mBrawn, hero.vitality, hero.power, hero.denfence,
             hero.magic_defence, hero.mAccuracy, hero.mDodge, hero.crit_dmg_rate,
             hero.anti_crit_dmg_rate, hero.mCritRate, hero.anti_crit_rate, hero.dmg_add_rate,
             hero.dmg_reduce_rate, hero.reduce_defence_rate, hero.anti_reduce_defence_rate,
             hero.sacred_dmg, hero.sacred_dmg_anti_rate, hero.mWalkSpeed, hero.attack_speed,
             hero.mLuckyValue, hero.mVip, hero.mVipLevel, hero.mAngerMax, hero.mZhenqi, hero.mAllce,
             hero.crosssvr_extra_dmg, hero.boss_extra_dmg, hero.reduce_walkspeed_rate,
             hero.anti_reduce_walkspeed_rate, hero.paralysis_rate, hero.anti_paralysis_rate,
             hero.sacred_add_rate, hero.sacred_defence, hero.god_power_boss_dmg_add,
             hero.god_power_boss_dmg_reduce, hero.pvp_dmg_add_rate, hero.pvp_dmg_reduce_rate);

    dispatchMsg(Id::cNotifyAttributeChange, ValueMap{{"oldAllce", oldPower},
                                                     {"newAllce", hero.mAllce},
                                                     {"walkSpeed", hero.mWalkSpeed}});
    // Only rises are collected. If power goes from 120 to 135, gongju is set to 15; an attribute
    // that falls or stays gets no key. The event is sent even when nothing rose.
    ValueMap gains;
    for (size_t i = 0; i < before.size(); ++i)
        if (const int32_t now = hero.*shownGains[i].attribute; now > before[i])
            gains.set(shownGains[i].name, now - before[i]);
    dispatchMsg(LocalMsgType::SHOW_ATTRIBUTE_CHANGE, gains);
}

// The kinds of money, with the server's number for each. Most of them also count as an item.
static constexpr struct Money {
    int32_t kind;
    int32_t InterCharacter::* amount;
    // 0 means that this money does not count as an item.
    int32_t itemType;
    // The key under which the event carries the change.
    const char* change;
} moneys[] = {
    {11, &InterCharacter::mGold, InterItemDef::ITEM_GOLD_ID, "gold_change"},
    {12, &InterCharacter::mDiamond, 19008, "diamond_change"},
    {13, &InterCharacter::mDiamondBind, 19009, "diamond_bind_change"},
    {14, &InterCharacter::mCourage, 19000, "courage_change"},
    {15, &InterCharacter::mHonor, 19007, "honor_change"},
    {16, &InterCharacter::mSkillPotential, 19010, "skill_potential_change"},
    {17, &InterCharacter::mConsignGameMoney, 0, "consign_gm_change"},
    {18, &InterCharacter::mConsignVcoin, 0, "consign_vc_change"},
    {20, &InterCharacter::mBangGong, 19012, "banggong_change"},
    {21, &InterCharacter::mHuntingIntegrate, 19013, "huntintegrate_change"},
    {22, &InterCharacter::mGangMoney, 19014, "gangmoney_change"},
    {23, &InterCharacter::mGangConstruction, 19015, "gangconstruction_change"},
    {24, &InterCharacter::mShengWang, 19016, "shengwang_change"},
    {25, &InterCharacter::mGongXun, 19019, "gongxun_change"},
    {26, &InterCharacter::mAchievePoint, 19021, "achievepoint_change"},
    {27, &InterCharacter::mGodPowerScore, 19033, "godpowerscore_change"},
    {28, &InterCharacter::mThirtPartyCoin, 19034, "thirtpartycoin_change"},
    {29, &InterCharacter::mGMPanelToken, 19035, "gmpaneltoken_change"},
    {30, &InterCharacter::mCashPoint, 19036, "cashpoint_change"},
    {32, &InterCharacter::mDragonScore, 19038, "dragonscore_change"},
    {33, &InterCharacter::mNewDiamond, 19039, "newdiamond_change"},
};

// The message gives both the new total and the change. For kind 14 with amount 250 and change 50,
// mCourage becomes 250, CurrencyNumDic holds 250 for item 19000, and the event has courage_change
// 50. A kind that is not in the table changes nothing, but its event still goes out with show
// alone.
void InterClient::onMoneyChange(ByteArray& msg)
{
    int32_t kind = 0, amount = 0, change = 0;
    msg.read(kind, amount, change);
    const ValueMap event = readFields(msg, {{"show", Int}});
    const auto* money = std::ranges::find(moneys, kind, &Money::kind);
    if (money != std::end(moneys)) {
        (*mMainCharacter).*money->amount = amount;
        if (money->itemType != 0)
            CurrencyNumDic.set(money->itemType, amount);
        event.set(money->change, change);
    }
    dispatchMsg(Id::cNotifyGameMoneyChange, event);
}

// Builds a new record for each message and puts it under the task's id, in place of one already
// there. Listeners get that same new record.
void InterClient::onTaskChange(ByteArray& msg)
{
    const auto task = make<InterTask>();
    msg.read(task->mTaskID, task->mFlags);
    // These four travel as shorts and are widened here, so they cannot join the plain reads around
    // them, which go by the type of the field.
    for (int32_t* value : {&task->mState, &task->mParam_1, &task->mParam_2, &task->mParam_3})
        *value = msg.readShort();
    msg.read(task->mParam_4);
    mMainCharacter->mTasks.set(task->mTaskID, task);
    dispatchMsg(Id::cNotifyTaskChange, task);
}

// The hero keeps the two totals. The gain and its multiple follow in the message and go only into
// the event.
void InterClient::onExpChange(ByteArray& msg)
{
    msg.read(mMainCharacter->mExperience, mMainCharacter->mExperienceNext);
    dispatchMsg(Id::cNotifyExpChange,
                readFields(msg, {{"ExperienceChangeValue", Long}, {"Multiple", Int}}));
}

// The hero must hold the new level before the event and the manager's call, as neither is given
// it.
void InterClient::onLevelChange(ByteArray& msg)
{
    msg.read(mMainCharacter->mLevel, mMainCharacter->mLevelUpTime);
    dispatchMsg(Id::cNotifyLevelChange);
    tellManager("GameHttpReportedManager", "ReportedRoleDataUpdateLog");
}

void InterClient::onCharmChange(ByteArray& msg)
{
    msg.read(mMainCharacter->mSumCharm, mMainCharacter->mWeekCharm);
    dispatchMsg(Id::cNotifyCharmChange);
}

// Handles three forms, told apart by the first number and the id. A level below 100000 is the
// hero's, with all his reborn values after it. Otherwise an id follows: 100003 with id 0 sets the
// hero's level to 3, and 100003 with id 42 sets that of ghost 42. If there is no such ghost,
// nothing happens and no event is raised.
void InterClient::Character_NotifyRebornAttributeChange(ByteArray& msg, int32_t command)
{
    // The server adds this to the level if only an object's id follows.
    constexpr int32_t onlyLevel = 100000;
    const auto level = msg.read<int32_t>();
    InterCharacter& hero = *mMainCharacter;
    if (level < onlyLevel) {
        hero.mRebornLevel = level;
        msg.read(hero.mRebornPropsPoint, hero.mDCReb, hero.mMCReb, hero.mSCReb, hero.mACReb,
                 hero.mMACReb, hero.mAccuracyReb, hero.mDodgeReb, hero.mHPMAXReb, hero.mMPMAXReb,
                 hero.mRebornSuccessProb, hero.mGiftRebornTimes, hero.mRemainRebornTimes,
                 hero.mRebornNeedGameMoney, hero.mRebornNeedVCoin, hero.mNeedLevel, hero.mDownLevel,
                 hero.mAddAttrPoint, hero.IncrDCPoint, hero.IncrMCPoint, hero.IncrSCPoint,
                 hero.IncrACPoint, hero.IncrMACPoint, hero.IncrHPMAXPoint, hero.IncrMPMAXPoint,
                 hero.IncrAccuracyPoint, hero.IncrDodgePoint);
        dispatchMsg(command);
    } else if (const auto id = msg.read<uint32_t>(); id == 0) {
        hero.mRebornLevel = level - onlyLevel;
        dispatchMsg(command);
    } else if (const Ref<InterGhost> other = ghost(id)) {
        other->mRebornLevel = level - onlyLevel;
        // The id tells listeners that the event is about another ghost; events about the hero come
        // without one.
        dispatchMsg(command, id);
    }
}
