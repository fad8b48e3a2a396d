/*
 * Sends the client the server's messages about objects on the map, such as meetings, steps, blows,
 * deaths and notices, and checks what comes of them. A test passes a message to receive, then
 * looks at the events in raised, at the newest event's fields through lastFields, or at the state
 * kept in client->ghost. Many tests build on state from earlier messages, so their order matters:
 * an object is usually met first, and raised is cleared where only later events should count.
 */
#include "messages/item.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/notices.h"
#include "protocol/records/social.h"
#include "tests/kit/client_test.h"

using InterMsg::InterGhost;
using testing::ElementsAre;

namespace {

constexpr uint32_t wolf = 0x80000002;  // ids use all 32 bits

struct WorldReplies : ClientTest {
    // The values that tests rely on are the position 40, 50 and the name height 108 at the end. A
    // test that needs other values must send its own message.
    void meet(uint32_t id, int32_t cloth = 1)
    {
        receive(Id::cNotifyMapMeet, id, 502, "Wolf", cloth, 2, 3, 0, 40, 50, 6, 700L, 800L, 1, 2, 3,
                108);
    }
    // The health is what is left after the blow, and a loss is a negative change. A blow with a
    // delay can wait in mDelayMsg, which the test of deaths depends on.
    void hit(uint32_t id, int64_t health, int64_t change, int32_t delay)
    {
        receive(Id::cNotifyInjury, id, health, change, delay, 9, 0, 0L, 501, 0L, 0L, 0L);
    }
    // Keeps the order of the events but drops what they carry, so a test can compare a whole
    // sequence at once.
    std::vector<int32_t> raisedIds() const
    {
        std::vector<int32_t> ids;
        for (const Raised& event : raised)
            ids.push_back(event.id);
        return ids;
    }
};

TEST_F(WorldReplies, WhatIsKnownEarlyStaysWhenAnObjectComes)
{
    // Nobody has met the wolf yet, so these two messages must raise nothing, but their contents
    // have to be kept. The 1 after 30114 is the number of pairs that follow, here 2200 with the
    // value 5.
    receive(Id::cNotifyMonsterAddInfo, wolf, 60, 1, 2, 3, 30114, 1, 2200, 5);
    receive(Id::S_C_Monster_Title_Info_Ntfy, wolf, 11402);
    EXPECT_TRUE(raised.empty());
    meet(wolf);
    const Ref<InterGhost> met = client->ghost(wolf);
    // The meeting raises a single event, which carries the object itself. What was known before
    // doesn't get an event of its own.
    EXPECT_THAT(raised, ElementsAre(Raised{Id::cNotifyMapMeet, met}));
    EXPECT_EQ(met->mLevel, 60);
    EXPECT_EQ(met->mUniqueID(), "30114");
    EXPECT_EQ(met->mPlayerSystem.get(2200), 5);
    EXPECT_EQ(met->mUsedTitles[0], 11402);
    EXPECT_EQ(met->mX, 40);
    EXPECT_EQ(met->mNameHeight, 108);

    // Now that the object is there, the same message raises an event at once, and it carries the
    // id instead of the object. The final 0 means that no pairs follow.
    receive(Id::cNotifyMonsterAddInfo, wolf, 61, 1, 2, 3, 30114, 0);
    EXPECT_EQ(raised.back(), (Raised{Id::cNotifyMonsterAddInfo, wolf}));
}

TEST_F(WorldReplies, ObjectsMoveWhereTheyAreTold)
{
    meet(wolf);
    const Ref<InterGhost> met = client->ghost(wolf);
    // The fields don't come in the order of the checks below: x is 41, the direction 2, then the
    // id, and y is 51.
    receive(Id::cNotifyWalk, 41, 2, wolf, 51, 0, 20);
    EXPECT_EQ(lastFields().at("newy"), Value(51));
    EXPECT_THAT((std::array{met->mX, met->mY, met->mDir}), ElementsAre(41, 51, 2));
    receive(Id::cNotifyTurn, wolf, 4);
    EXPECT_EQ(met->mDir, 4);
    receive(Id::cNotifyForceMove, wolf, 10, 20, 3, 1);
    EXPECT_THAT((std::array{met->mX, met->mY, met->mDir}), ElementsAre(10, 20, 3));
}

TEST_F(WorldReplies, OwnStepsCountOnceAllAreAnswered)
{
    // With the step at 2, the answer to step 1 still moves the character to y 11 but raises
    // nothing. The answer to step 2 is raised with its number.
    client->mMoveStep = 2;
    receive(Id::cResWalk, 1, 3, 11, 10, 20);
    EXPECT_TRUE(raised.empty());
    EXPECT_EQ(client->mMainCharacter->mY, 11);
    receive(Id::cResWalk, 2, 3, 12, 10, 20);
    EXPECT_EQ(lastFields().at("moveStep"), Value(2));
    // An answer with step -1 is raised too, but without a moveStep, so a listener has to test for
    // that field before reading it.
    receive(Id::cResWalk, -1, 3, 12, 10, 20);
    EXPECT_FALSE(lastFields().has("moveStep"));
    EXPECT_EQ(lastFields().at("srcid"), Value(client->mMainCharacter->mID));
}

TEST_F(WorldReplies, DeathFollowsTheBlowsThatWait)
{
    meet(wolf);
    hit(wolf, 500, -200, 1000);
    // This blow hits another object. It must still wait when the wolf dies, which shows that only
    // the wolf's blows are brought forward.
    hit(5, 100, -1, 1000);
    hit(wolf, 300, -200, 2000);
    raised.clear();
    // Both blows on the wolf are raised before its death, in spite of their delays of 1000 and
    // 2000.
    receive(Id::cNotifyDie, wolf, 100, 9);
    EXPECT_THAT(raisedIds(),
                ElementsAre(Id::cReqDebug, Id::cNotifyInjury, Id::cNotifyInjury, Id::cNotifyDie));
    // The last blow came with health 300, and the death is expected to report a change of -300.
    EXPECT_EQ(lastFields().at("change"), Value(int64_t(-300)));
    EXPECT_EQ(client->ghost(wolf)->mDead, 1);
    // The one message left is the blow on object 5.
    EXPECT_EQ(client->mDelayMsg.size(), 1);

    hit(wolf, 300, -200, 2000);
    receive(Id::cNotifyRelive, wolf, 1);
    EXPECT_EQ(client->ghost(wolf)->mDead, 0);
    // Coming back to life also takes the wolf's new blow out of the queue, so again only the one
    // on object 5 is left.
    EXPECT_EQ(client->mDelayMsg.size(), 1);

    receive(Id::cNotifyDie, 77u, 0, 0);  // nobody on the map has this id
    EXPECT_EQ(lastFields().at("change"), Value(0));
}

TEST_F(WorldReplies, HealthIsNeverBelowZero)
{
    // The main character needs an id and a place among the map's objects, or the message for id 8
    // wouldn't find it.
    client->mMainCharacter->mID = 8;
    client->mMap->mGhosts.set(8, client->mMainCharacter);
    client->mMainCharacter->mHp = 100;
    receive(Id::cNotifyHPMPChange, 8u, -5L, 30L, 0);
    // The message says -5, which becomes 0. The change is counted from 100 to that 0, which gives
    // -100 and not -105.
    EXPECT_EQ(lastFields().at("hp"), Value(int64_t(0)));
    EXPECT_EQ(lastFields().at("hp_change"), Value(int64_t(-100)));
    EXPECT_EQ(client->mMainCharacter->mHp, 0);
    EXPECT_EQ(client->mMainCharacter->mMp, 30);

    meet(wolf);
    receive(Id::cNotifyHPMPChange, wolf, 5L, 0L, 0);
    EXPECT_FALSE(lastFields().has("hp_change"));
}

TEST_F(WorldReplies, NamesMayCarryAnIcon)
{
    // The mark in front of the name is cut off and remembered as mIconAdd. No meeting comes first,
    // yet the parts of the name can be read from the ghost.
    receive(Id::cNotifyNameAdd, wolf, "##icon##Leader", "of the pack");
    EXPECT_EQ(client->ghost(wolf)->mNamePre, "Leader");
    EXPECT_EQ(client->ghost(wolf)->mNamePro, "of the pack");
    EXPECT_EQ(client->ghost(wolf)->mIconAdd, 1);
}

TEST_F(WorldReplies, AShopBelongsToItsNpc)
{
    meet(wolf);
    // The page 2 and the goods are kept on the NPC that sent them. The last number, 60, is the old
    // price of the single item.
    receive(Id::cResNPCShop, wolf, "Welcome", 2, 1, 1, 2, 4001, 99, 100, 50, 60);
    EXPECT_EQ(client->ghost(wolf)->mNpcGoodPage, 2);
    EXPECT_EQ(client->ghost(wolf)->mNpcGoods[0]->oldprice, 60);
    EXPECT_EQ(lastFields().at("num"), Value(1));
}

TEST_F(WorldReplies, SmallNoticesAreReadWhole)
{
    meet(wolf);
    // Some messages carry the id as a signed number, in which this one is negative. It must still
    // lead to the same object.
    const auto id = int32_t(wolf);
    receive(Id::cNotifyTriggerGhostItem, 1u, 2u);
    receive(Id::cNotifyUseSkill, wolf, 101, 1, 2, 3u, 4, 5);
    EXPECT_EQ(lastFields().at("skill_name"), Value("skill101"));
    receive(Id::cNotifyPlayEffect, wolf, 102, 1, 2, 3u, 4u, 5);
    EXPECT_EQ(lastFields().at("skill_name"), Value("skill102"));
    receive(Id::cNtyNpcAddInfo, wolf, 1, 2, 3);
    receive(Id::S_C_Plant_Add_InfoNtfy, wolf, 3);
    receive(Id::cNotifySlaveAddInfo, wolf, "ai", 1, 2);
    receive(Id::cNotifyActiveObjAttChange, wolf, 1L, 2L, 3L, 4L);
    receive(Id::cNotifyPKStateChange, wolf, 1, 2);
    receive(Id::cNotifyMapItemOwner, id, 1, 2, 3, 4);
    receive(Id::cNotifyNPCNameChange, id, "Rex");
    receive(Id::cNotifyNpcShowFlags, wolf, 10);
    receive(Id::cNotifyBossDie, wolf, 30, 2);
    receive(Id::cNtyPickUpEffect, wolf, 2u);
    receive(Id::cNotifyMonsterChat, wolf, "Grr");
    receive(Id::cNotifyItemTalk, 1, 2, "title", "text");
    receive(Id::cNotifyPlayerTalk, 2, "text");
    receive(Id::S_C_Monster_Dead_Effect_Ntfy, 1, 2, "effect");
    receive(Id::S_C_NPC_Team_ID, 1u, "a", 2, "b");
    receive(Id::S_C_MapItemOwner_Ntfy, wolf, 5, 6);
    receive(Id::S_C_OnLineMeditationStatusChange, id, 1);
    receive(Id::S_C_DynamicOwnerInfoChange, id, 1, "Lin", 2);

    const Ref<InterGhost> met = client->ghost(wolf);
    EXPECT_EQ(met->mName, "Rex");
    EXPECT_EQ(met->mMaxMp, 2);
    EXPECT_EQ(met->mHp, 3);
    EXPECT_EQ(met->mPKState, 2);
    EXPECT_EQ(met->mNumber, 4);
    EXPECT_EQ(met->mBossDieCountDown, 30);
    EXPECT_EQ(met->mSittingState, 1);
    EXPECT_EQ(met->mOwnerName, "Lin");
    EXPECT_EQ(client->mMapItemOwnerIdDic.get(wolf)->_teamId, 6);
    // None of the notices above may add a second object, whichever form of the id they use.
    EXPECT_EQ(client->mMap->mGhosts.size(), 1);

    raised.clear();
    // After the 7 comes the count 2, then the pairs 1, 11 and 2, 12. Each pair raises an event,
    // and the second one has type 12.
    receive(Id::S_C_SKILLBUFF_PICTURE_Ntfy, 7, 2, 1, 11, 2, 12);
    ASSERT_EQ(raised.size(), 2u);
    EXPECT_EQ(raised[1].param.to<SkillBuffFlyPicture>().nTypeId, 12);
}

TEST_F(WorldReplies, AnNpcTalksInItsOwnFormat)
{
    receive(Id::S_C_NPCProtoTalk, wolf, 3, 2, uint8_t(8), uint8_t(1));
    EXPECT_EQ(lastFields().at("msg").to<Ref<Stream>>()->bytes, (Bytes{8, 1}));
    EXPECT_EQ(lastFields().at("length"), Value(2));
    raised.clear();
    // A length of 300 with one byte behind it and a length below 0 are both refused before an
    // event is raised.
    EXPECT_THROW(receive(Id::S_C_NPCProtoTalk, wolf, 3, 300, uint8_t(8)), Fault);
    EXPECT_THROW(receive(Id::S_C_NPCProtoTalk, wolf, 3, -1), Fault);
    EXPECT_TRUE(raised.empty());

    // All fields have their defaults, so the message has no bytes.
    receive(Id::S_C_NPCProtoTalk, wolf, 3, 0);
    EXPECT_EQ(lastFields().at("msg").to<Ref<Stream>>()->bytes, Bytes());
}

}
