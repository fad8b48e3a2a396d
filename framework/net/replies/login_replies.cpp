/*
 * Handles the way from the character list through creating, deleting and entering to the loaded
 * main character, and the answers to pings. mCharList and the login's list of role ids run in
 * parallel, so they are filled and cut together. Entering the game sends the first ping from here,
 * and loading resets the item tables before the character is announced.
 */
#include "core/diagnostics/log.h"
#include "engine/base/clock.h"
#include "net/answer_time.h"
#include "net/features.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

using namespace InterMsg;

static const Replies loginReplies = {
    {Id::cResAuthenticate, Raise{Int}},
    {Id::cResListCharacter, &InterClient::onCharacterList},
    {Id::cResCreateCharacter, &InterClient::onCharacterCreated},
    {Id::cResDeleteCharacter, &InterClient::onCharacterDeleted},
    {Id::cResEnterGame, &InterClient::onGameEntered},
    {Id::cNotifyCharacterLoad, &InterClient::onCharacterLoad},
    {Id::cResUpdateTicket, Raise{}},
    {Id::cNotifyYouKeSessionID, &InterClient::onVisitorSession},
    {Id::cResPing, &InterClient::onPing},
};

static constexpr int32_t granted = 100;  // the result of a request that the server grants

// Returns the role ids of the characters in mCharList, in the same order. The login keeps them.
static List<int64_t> roleIds()
{
    // The callers clear, extend and cut the login's own list through what this returns, so it has
    // to refer to that list and not to a copy.
    return Registry::getStatic("LoginController", "ullRoleIDList").to<List<int64_t>>();
}

void InterClient::onCharacterList(ByteArray& msg)
{
    msg.read(mCharListChinaLimit);
    // Notes when the limit arrived, so that time passed since then can be measured against it.
    mCharListChinaLimitTick = getcurtime();
    // Covers the role id as well as the fields of the character, so it must be raised when a field
    // is added to the reads below.
    constexpr int32_t leastCharacter = 57;  // bytes of a character with an empty name
    const int32_t count = msg.readCount(leastCharacter);
    mCharList.clear();
    // Both lists are emptied at the same point; otherwise old ids would shift against the new
    // characters.
    roleIds().clear();
    for (int32_t i = 0; i < count; ++i) {
        roleIds().add(msg.readInt64());
        const auto character = make<InterChar>();
        msg.read(character->mLevel, character->mJob, character->mGender, character->mOnline,
                 character->mName, character->mServerID, character->weapon, character->cloth,
                 character->wing, character->mount, character->faZhen, character->tuTeng,
                 character->dragonGodId);
        LoggerHelper::Debug("龙神:" + std::to_string(character->dragonGodId));
        mCharList.add(character);
    }
    dispatchMsg(Id::cResListCharacter, count);
}

void InterClient::onCharacterCreated(ByteArray& msg)
{
    const auto character = make<InterChar>();
    const auto roleId = msg.read<int64_t>();
    const auto result = msg.read<int32_t>();
    msg.read(character->mName, mMainCharacter->mCreatTime, character->mJob, character->mGender,
             character->mLevel);
    // The reply is read in full whatever the result, but a refused character enters neither list.
    // The event reports both outcomes.
    if (result == granted) {
        mCharList.add(character);
        roleIds().add(roleId);
    }
    dispatchMsg(Id::cResCreateCharacter, ValueMap{{"result", result},
                                                  {"resname", character->mName},
                                                  {"ullRoleID", roleId},
                                                  {"job", character->mJob},
                                                  {"gender", character->mGender}});
}

void InterClient::onCharacterDeleted(ByteArray& msg)
{
    const auto result = msg.read<int32_t>();
    const auto name = msg.read<Text>();
    const auto characters = mCharList.view();
    // The reply names the character and gives no role id, so the position found by name has to
    // serve for both lists.
    const auto deleted =
        std::ranges::find(characters, name, [](const auto& character) { return character->mName; });
    if (result == granted && deleted != characters.end()) {
        // The position is worked out before anything is removed, as removal may invalidate the
        // iterators. With characters A, B, C and ids 1, 2, 3, deleting B gives index 1 and leaves
        // A, C and 1, 3.
        const int index = int(deleted - characters.begin());
        mCharList.removeAt(index);
        // Guards against a list of ids that is shorter than that of the characters.
        if (index < roleIds().size())
            roleIds().removeAt(index);
    }
    dispatchMsg(Id::cResDeleteCharacter, result);
}

void InterClient::onGameEntered(ByteArray& msg)
{
    const auto result = msg.read<int32_t>();
    if (result == granted) {
        startdt = Clock::milliseconds();
        mPingTick = getcurtime();
        // Counts pings without an answer; onPing sets it back to zero.
        ++mPingWatchDog;
        // Noted before sending, so that the measured time covers the whole way to the server and
        // back.
        AnswerTime::notePing();
        send(Id::cReqPing);
    }
    dispatchMsg(Id::cResEnterGame, result);
}

void InterClient::onCharacterLoad(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    msg.read(hero.roleID, hero.mName, hero.mID, hero.mX, hero.mY, hero.mDir, hero.mCloth,
             hero.mWeapon, hero.mHair, hero.mExperience, hero.mLevel, hero.mHp, hero.mMaxHp,
             hero.mMp, hero.mMaxMp, hero.mJob, hero.mGender, hero.mTeXiao, hero.mEquipEffect,
             hero.mDiamondAccu, hero.mVip, hero.mVipLevel, hero.mLoadtime, hero.mCreatTime,
             hero.mFromServerID);
    // The main character also stands among the ghosts of the map, whose gender and job are
    // separate fields and must be filled as well.
    hero.mGhostGender = hero.mGender;
    hero.mGhostJob = hero.mJob;
    hero.mType = InterGhost::GHOST_TYPE_THIS;
    mTempSrcId = hero.mID;

    // The server sends all of the character's items and money anew, so the old ones are cleared.
    hero.mPlayerSystem.clear();
    for (const ItemsByPosition* items :
         {&BagItemDic, &DepotItemDic, &DigDepotItemDic, &PetItemDic, &EquipInRole, &EquipInBag,
          &FourSysEquipInBag, &BaGuaItemDic, &LingFuBagItemDic, &TreasureHuntWarehouseItemDic,
          &DragonWarehouseItemDic, &MountSkillBookItemDic, &MountSkilItemDic, &DragonGodBagItemDic,
          &DragonGodDressBagItemDic})
        items->clear();
    // Counts are held apart from the items, so clearing the items alone would leave totals for
    // things that are gone.
    for (const Map<int32_t, int32_t>* counts :
         {&BagItemNumDic, &CurrencyNumDic, &TreasurehuntWareHourseItemNumDic,
          &DragonWareHourseItemNumDic})
        counts->clear();

    // This must follow the reading, which supplies the id that serves as key. A ghost that already
    // has this id is not replaced.
    if (!ghost(hero.mID))
        mMap->mGhosts.set(hero.mID, mMainCharacter);
    dispatchMsg(Id::cNotifyCharacterLoad, mMainCharacter);
}

void InterClient::onVisitorSession(ByteArray& msg)
{
    msg.read(mSessionID);
    dispatchMsg(Id::cNotifyYouKeSessionID, mSessionID);
}

void InterClient::onPing(ByteArray&)
{
    // Any answer clears the whole count, however many pings were open.
    mPingWatchDog = 0;
    AnswerTime::noteAnswer();
}
