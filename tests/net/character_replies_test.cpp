/*
 * Sends single server messages to a client and checks the state they leave in it, in its main
 * character and in the login's lists, as well as the events they raise. Many messages carry
 * running numbers, so a check of the last one reveals an earlier field that was skipped or read in
 * the wrong width. State carries over between the messages of a test, so their order matters.
 */
#include "boot/login/login_controller.h"
#include "core/events/event_ids.h"
#include "core/helpers/small_records.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "tests/kit/client_test.h"

using InterMsg::InterCharacter;
using testing::ElementsAre;

namespace {

struct CharacterReplies : ClientTest {
    // Bound once, to the character that the client has at the start. Messages have to fill this
    // object in place, or hero would show old values.
    InterCharacter& hero = *client->mMainCharacter;

    void createCharacter(int64_t role, int32_t result, const Text& name)
    {
        receive(Id::cResCreateCharacter, role, result, name, 1000u, 1, 200, 1);
    }
    void load(uint32_t id)
    {
        receive(Id::cNotifyCharacterLoad, 70L, "Lin", id, 1, 2, 3, 4, 5, 6, 7L, 8, 9L, 10L, 11L,
                12L, 13, 14, 15, 16, 17, 18, 19, 20, 21u, 22);
    }
};

TEST_F(CharacterReplies, TheLoginKeepsTheRoleIdOfEachCharacter)
{
    receive(Id::cResListCharacter, 1, 2,  //
            70L, 30, 1, 200, 0, "Lin", 1, 2, 3, 4, 5, 6, 7, 8, 71L, 40, 2, 201, 0, "Mei", 1, 2, 3,
            4, 5, 6, 7, 8);
    createCharacter(72, 100, "Bo");
    createCharacter(73, 104, "Mei");  // the name is taken
    EXPECT_THAT(LoginController::ullRoleIDList.view(), ElementsAre(70, 71, 72));
    EXPECT_EQ(client->mCharList[1]->dragonGodId, 8);
    // This reply names the character and gives no id, so 71 has to be found through the record of
    // Mei. Both lists must lose the same entry, or an index would no longer mean the same
    // character in each.
    receive(Id::cResDeleteCharacter, 100, "Mei");
    EXPECT_THAT(LoginController::ullRoleIDList.view(), ElementsAre(70, 72));
    EXPECT_EQ(client->mCharList[1]->mName, "Bo");
    receive(Id::cResListCharacter, 1, 0);
    EXPECT_TRUE(client->mCharList.empty());
    EXPECT_TRUE(LoginController::ullRoleIDList.empty());
}

TEST_F(CharacterReplies, LoadingStartsWithEmptyBags)
{
    client->BagItemNumDic.set(1, 1);
    client->EquipInRole.set(-4, make<InterMsg::InterItem>());
    // An id above INT32_MAX, which has to stay unsigned on its way to the lookup below.
    load(0x80000009);
    EXPECT_TRUE(client->BagItemNumDic.empty());
    EXPECT_TRUE(client->EquipInRole.empty());
    EXPECT_EQ(client->ghost(0x80000009), client->mMainCharacter);
    EXPECT_EQ(hero.mFromServerID, 22);
    EXPECT_EQ(hero.mVipLevel, 19);
    EXPECT_EQ(hero.mType, 999);
}

TEST_F(CharacterReplies, EnteringStartsThePings)
{
    receive(Id::cResEnterGame, 101);
    EXPECT_EQ(client->mPingWatchDog, 0u);
    receive(Id::cResEnterGame, 100);
    EXPECT_EQ(client->mPingWatchDog, 1u);
    receive(Id::cResPing);
    EXPECT_EQ(client->mPingWatchDog, 0u);
    EXPECT_EQ(raised.size(), 2u);
}

TEST_F(CharacterReplies, OnlyGrownAttributesAreShown)
{
    hero.power = 2;
    // The numbers sent below go up to 44, so this attribute falls, and a loss must not be shown.
    hero.denfence = 500;
    hero.mAllce = 9;
    receive(Id::cNotifyAttributeChange, 1L, 2L, 3, 4, 5, 6, 7, 8, 9L, 10, 11, 12, 13, 14, 15, 16,
            17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32L, 33, 34, 35, 36, 37, 38,
            39, 40, 41, 42, 43, 44);
    ASSERT_EQ(raised.size(), 2u);
    EXPECT_EQ(raised[0].param.to<ValueMap>().at("oldAllce"), Value(int64_t(9)));
    EXPECT_EQ(raised[0].param.to<ValueMap>().at("newAllce"), Value(int64_t(32)));
    EXPECT_EQ(raised[1].id, LocalMsgType::SHOW_ATTRIBUTE_CHANGE);
    EXPECT_EQ(lastFields().at("gongju"), Value(8));
    EXPECT_FALSE(lastFields().has("wufan"));
    EXPECT_EQ(hero.pvp_dmg_reduce_rate, 44);
}

TEST_F(CharacterReplies, MoneyCountsAsItemsToo)
{
    // An itemType of 0 stands for money without an item; for it the loop checks that nothing was
    // counted under the key 0.
    const struct {
        int32_t kind;
        int32_t InterCharacter::* amount;
        int32_t itemType;
        const char* change;
    } cases[] = {{11, &InterCharacter::mGold, 19011, "gold_change"},
                 {17, &InterCharacter::mConsignGameMoney, 0, "consign_gm_change"},
                 {33, &InterCharacter::mNewDiamond, 19039, "newdiamond_change"}};
    for (const auto& [kind, amount, itemType, change] : cases) {
        receive(Id::cNotifyGameMoneyChange, kind, 500, 20, 1);
        EXPECT_EQ(hero.*amount, 500);
        EXPECT_EQ(client->CurrencyNumDic.get(itemType), itemType ? 500 : 0);
        EXPECT_EQ(lastFields().at(change), Value(20));
    }
    receive(Id::cNotifyGameMoneyChange, 19, 500, 20, 1);
    EXPECT_EQ(lastFields().size(), 1);
}

TEST_F(CharacterReplies, SkillsTasksAndTheRest)
{
    receive(Id::cNotifySkillChange, 101, 1, 10);
    receive(Id::cNotifySkillChange, 101, 2, 20);
    EXPECT_EQ(hero.mSkills.get(101)->mLevel, 2);
    // A skill of id 0 clears the whole map.
    receive(Id::cNotifySkillChange, 0, 0, 0);
    EXPECT_TRUE(hero.mSkills.empty());

    // The casts give these four values the two bytes that their fields have on the wire; the 6
    // after them has four.
    receive(Id::cNotifyTaskChange, 7, 1, int16_t(-2), int16_t(3), int16_t(4), int16_t(5), 6);
    EXPECT_EQ(hero.mTasks.get(7)->mState, -2);
    EXPECT_EQ(hero.mTasks.get(7)->mParam_4, 6);

    receive(Id::cNotifyExpChange, 1L, 2L, 3L, 4);
    receive(Id::cNotifyCharmChange, 5, 6);
    receive(Id::cResChangeAttackMode, 103);
    receive(Id::cResDiamondShopList, 9u);
    receive(Id::cNotLoadSetting, 2, 4, 5);
    EXPECT_THAT(raised.back().param.to<List<int32_t>>().view(), ElementsAre(4, 5));
    EXPECT_EQ(hero.mExperienceNext, 2);
    EXPECT_EQ(hero.mWeekCharm, 6);
    EXPECT_EQ(hero.mAttackMode, 103);
}

TEST_F(CharacterReplies, RebirthComesWholeOrAsALevel)
{
    receive(Id::cNotifyRebornAttributeChange, 3, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15,
            16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27);
    EXPECT_EQ(hero.mRebornLevel, 3);
    EXPECT_EQ(hero.IncrDodgePoint, 27);
    raised.clear();
    // The first number also decides the form of the message: 100005 means level 100005 - 100000 =
    // 5, and a character id follows in place of the 27 attributes. The id 0 means the own hero.
    receive(Id::cNotifyRebornAttributeChange, 100005, 0u);
    EXPECT_EQ(hero.mRebornLevel, 5);
    EXPECT_THAT(raised, ElementsAre(Raised{Id::cNotifyRebornAttributeChange, {}}));
    raised.clear();
    // No character has the id 77 yet, so no event is raised. Once the ghost exists, the same
    // message sets its level to 6.
    receive(Id::cNotifyRebornAttributeChange, 100006, 77u);
    EXPECT_TRUE(raised.empty());
    client->ghostOrCreate(77);
    receive(Id::cNotifyRebornAttributeChange, 100006, 77u);
    EXPECT_EQ(client->ghost(77)->mRebornLevel, 6);
    EXPECT_EQ(raised.size(), 1u);
}

TEST_F(CharacterReplies, OptionsAreThoseOfAllLinesOfAMap)
{
    // Only the part before the # counts: options for 1001#2 apply to a hero in 1001#5, those for
    // 1002 do not.
    client->mMap->mMap_ID = "1001#5";
    const auto receiveOptions = [&](const Text& map) {
        receive(Id::cNotifyMapOption, map, uint8_t(1), uint8_t(2), uint8_t(3), uint8_t(4));
    };
    receiveOptions("1002");
    EXPECT_TRUE(raised.empty());
    receiveOptions("1001#2");
    EXPECT_EQ(client->mMap->mNotmount, 4);
    EXPECT_EQ(raised.size(), 1u);
}

TEST_F(CharacterReplies, WorldStateIsReadWhole)
{
    receive(Id::cNotifyGameParam, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12);
    receive(Id::cNotifyWarInfo, 1, "Kings");
    receive(Id::cNotifyInPositionReliveLevel, 40);
    receive(Id::cNotifyGotoEnd, "there");
    receive(Id::cNotifyWorldLevelEffectExp, 1, 2, 3);
    receive(Id::cResMainPlayerLocalPosition, 1, 2, 3, 4, 5, 6);
    // With 0 nothing follows, while a 1 brings a name and a server id along.
    receive(Id::cResCrossPlay, 0);
    receive(Id::cResCrossPlay, 1, "Lin", 12);
    EXPECT_EQ(client->mMaxWarEmailNum, 12);
    EXPECT_EQ(client->mKingGuild, "Kings");
    EXPECT_EQ(LoginController::crossPlayiMasterCrossServerID, 12);

    receive(Id::cNtyAutoBrokenSetting, 2, 1, 0, 13, 1);
    EXPECT_EQ(raised.back().param.to<List<Ref<setInfo>>>()[1]->k, 13);
}

TEST_F(CharacterReplies, TreasuresReplaceTheListOfTheirKind)
{
    receive(Id::cResTreasuresFind, 2, 0, 2, 4001, "a", 1, 4002, "b", 2);
    receive(Id::cResTreasuresFind, 2, 0, 1, 4003, "c", 3);
    ASSERT_EQ(client->mTreasureList.size(), 1);
    EXPECT_EQ(client->mTreasureList[0].at("treasure_color"), Value(3));
    EXPECT_TRUE(raised.empty());
    receive(Id::cResTreasuresFind, 4, 0, 0);
    EXPECT_EQ(raised.size(), 1u);
    // For kind 5, the last number of each record is the key of an item to remove. The hero holds
    // 2001 but not 2002, and the missing one must do no harm.
    hero.mItems.set(2001, make<InterMsg::InterItem>());
    receive(Id::cResTreasuresFind, 5, 0, 2, 4001, "a", 2001, 4002, "b", 2002);
    EXPECT_TRUE(hero.mItems.empty());
}

TEST_F(CharacterReplies, BitsAndPercentages)
{
    // Positions count from 1: 5 is 101 in binary, so 1 and 3 are set. Position 33 lies beyond the
    // 32 bits and must give false, even for -1, which has every bit set.
    const struct {
        int32_t flags, position;
        bool isSet;
    } cases[] = {{5, 1, true},  {5, 2, false},  {5, 3, true},
                 {5, 4, false}, {-1, 32, true}, {-1, 33, false}};
    for (const auto& [flags, position, isSet] : cases)
        EXPECT_EQ(client->CheckBinary(flags, position), isSet) << flags << " " << position;

    EXPECT_EQ(client->GetCompleteUpgradePercent(10), 0);
    client->mStrongData = {500, 1000};
    client->mUpstoneSuitSetMinLevel = 10;
    EXPECT_EQ(client->GetCompleteUpgradePercent(9), 0);
    // Level 11 takes the entry 11 - 10 = 1, the 1000, which comes out as 0.1. Levels 9 and 12
    // would take the entries -1 and 2, which do not exist, and yield 0.
    EXPECT_FLOAT_EQ(client->GetCompleteUpgradePercent(11), 0.1f);
    EXPECT_EQ(client->GetCompleteUpgradePercent(12), 0);
}

}
