/*
 * Follows items, money and experience on their way into and out of a role's belongings: by direct
 * gifts, mails, payments and use. The tests act either on parts of the server or through requests
 * of the client, and then let frames() run so that a request is handled before its result is read.
 * Results are read on both sides, from the client's bag and hero and from the state that the
 * server keeps for the role.
 */
#include "equipment/gems/gem_requests.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/gift_codes.h"
#include "sandbox/social/mail/mail_server.h"
#include "tests/kit/playing.h"

using sandbox::BelongingsServer;
using sandbox::GiftCode;
using testing::ElementsAre;
using testing::Pair;
namespace ItemType = sandbox::ItemType;

namespace {

constexpr int32_t pill = 4001, stone = 1170;  // up to 99 of either lie in one cell

struct Giving : Playing {
    Giving() : Playing(Beginner) {}

    std::map<int32_t, int32_t> stacks() const
    {
        // The map is ordered by cell, so a test can list the cells that it expects from the lowest
        // on. Empty cells do not appear.
        std::map<int32_t, int32_t> counts;
        for (const auto& slot : client->BagItemDic)
            counts[slot.key] = slot.value->mZipNum;
        return counts;
    }
};

TEST_F(Giving, FillsStacksFirstAndTakesAllOrNothing)
{
    give(pill, 60);
    give(stone, 7);
    give(pill, 150);
    // The first 60 pills open cell 0 and the stones cell 1. Of the next 150 pills, 39 fill cell 0
    // up to 99, 99 make up cell 2 and the last 12 go to cell 3.
    EXPECT_THAT(stacks(), ElementsAre(Pair(0, 99), Pair(1, 7), Pair(2, 99), Pair(3, 12)));

    // The bag holds 99 + 99 + 12 = 210 pills, so 211 is one too many. A refusal must take nothing,
    // or the counts below would not fit.
    EXPECT_FALSE(part<BelongingsServer>().subtract(session(), pill, 211));
    EXPECT_FALSE(part<BelongingsServer>().subtract(session(), pill, -1));
    EXPECT_TRUE(part<BelongingsServer>().subtract(session(), pill, 100));
    frames();
    // The 100 pills leave the lowest cells first: all 99 of cell 0, which vanishes from the bag,
    // and one of cell 2.
    EXPECT_THAT(stacks(), ElementsAre(Pair(1, 7), Pair(2, 98), Pair(3, 12)));
    EXPECT_EQ(client->BagItemNumDic.get(pill), 110);
}

TEST_F(Giving, EndsForATonicWhereNoStrengthLacks)
{
    constexpr int32_t tonic = 1014, worldBosses = 1;
    // A reference into the server's state, so that the checks below see what each use has done to
    // it.
    int32_t& fatigue = session().role->state<sandbox::BossServer::Hunter>().fatigue[worldBosses];
    fatigue = 2;
    give(tonic, 5);
    give(pill, 4);
    // Cell 1 holds the pills, not the tonic that the request names. Neither may be used, so 4
    // pills and a fatigue of 2 remain.
    client->BagUseItem(1, tonic, 1, 0, 0);  // he has moved the tonic meanwhile
    frames();
    EXPECT_EQ(std::pair(client->BagItemNumDic.get(pill), fatigue), std::pair(4, 2));
    // Three tonics are asked for, but each takes away one point of fatigue. The first round uses
    // two of the five and reaches 0; the second finds nothing to cure and uses none, so 3 remain
    // both times.
    for (int uses = 0; uses < 2; ++uses) {
        client->BagUseItem(0, tonic, 3, 0, 0);
        frames();
        EXPECT_EQ(client->BagItemNumDic.get(tonic), 3);
        EXPECT_EQ(fatigue, 0);
    }
}

TEST_F(Giving, LeavesAGemInItsHoleWhereTheBagHasNoRoom)
{
    constexpr int32_t gem = 7150, weapon = -4;
    const int32_t& inHole = session().role->state<sandbox::Gems>().holes[weapon][0].gem;
    session().role->state<sandbox::Gems>().holes[weapon][0].gem = gem;
    auto& mails = session().role->state<sandbox::MailServer::Mailbox>().mails;
    const size_t mailsBefore = mails.size();
    // This fills 100 cells with 99 pills each and leaves no cell for the gem.
    give(pill, 100 * 99);
    // The request counts the holes from 1, while the state counts them from 0.
    gemRequests::extract(weapon, 1);
    frames();
    EXPECT_EQ(std::pair(inHole, mails.size()), std::pair(gem, mailsBefore));

    // Putting nullptr into cell 7 empties it. The same request now has room, so the gem moves to
    // the bag and the hole shows 0.
    part<BelongingsServer>().put(session(), 7, nullptr);
    gemRequests::extract(weapon, 1);
    frames();
    EXPECT_EQ(std::pair(inHole, client->BagItemNumDic.get(gem)), std::pair(0, 1));
}

TEST_F(Giving, LaysWhatAMountWearsWhereItCanBePutOn)
{
    constexpr int32_t reins = 300101, worn = -3602, mount = 200;
    session().role->state<sandbox::Growth>().reach(mount, 1);
    give(reins, 1);
    ASSERT_EQ(client->FourSysEquipInBag.size(), 1);
    // Reins lie in a bag of their own, so the position is taken from there and not from
    // BagItemDic.
    const int32_t position = (*client->FourSysEquipInBag.begin()).key;
    client->BagUseItem(position, reins, 1, 0, 0);
    frames();
    EXPECT_TRUE(hero().mItems.has(worn));
    EXPECT_TRUE(client->FourSysEquipInBag.empty());
}

TEST_F(Giving, TakesFromAMailWhatTheHerosFullBagNeedNotHold)
{
    constexpr int32_t reins = 300101;
    give(pill, 100 * 99);
    part<sandbox::MailServer>().send(session(), {.title = "缰绳", .items = {{reins, 1}}});
    // The mails are ordered by key, and the last one is the mail just sent.
    client->GetMailItem(
        session().role->state<sandbox::MailServer::Mailbox>().mails.rbegin()->first);
    frames();
    EXPECT_EQ(client->FourSysEquipInBag.size(), 1);
}

TEST_F(Giving, TakesFromAMailWhatTheStacksOfAFullBagCanHold)
{
    auto& mails = session().role->state<sandbox::MailServer::Mailbox>().mails;
    // Only 5 more pills fit on the stacks. The first mail brings 3 + 3 = 6 and is refused as a
    // whole, which leaves 9895; the second brings 3 + 2 = 5 and fills the bag to 9900. Judging
    // each entry by itself would wrongly let both threes pass.
    give(pill, 100 * 99 - 5);
    for (const auto& [more, held] : {std::pair(3, 9895), std::pair(2, 9900)}) {
        part<sandbox::MailServer>().send(session(),
                                         {.title = "丹药", .items = {{pill, 3}, {pill, more}}});
        client->GetMailItem(mails.rbegin()->first);
        frames();
        EXPECT_EQ(client->BagItemNumDic.get(pill), held);
    }
}

TEST_F(Giving, BringsTheSmithsSwordOnceItCanBeWornAndAsStrongAsHisMailShowsIt)
{
    constexpr int32_t sword = 20202;
    const auto& mails = session().role->state<sandbox::MailServer::Mailbox>().mails;
    const size_t mailsBefore = mails.size();
    // The second number is the count of new mails since the start, not since the last level: none
    // at 29, one at 47 and still one at 48, so the sword is not sent twice.
    for (const auto& [level, letters] : {std::pair(29, 0), {47, 1}, {48, 1}}) {
        part<sandbox::CharacterServer>().setLevel(session(), level);
        EXPECT_EQ(mails.size(), mailsBefore + letters) << level;
    }
    client->GetMailItem(mails.rbegin()->first);
    frames();
    std::vector<int32_t> strengths;
    for (const auto& [position, item, _] : client->BagItemDic)
        if (item->mTypeID == sword)
            strengths.push_back(item->mUpgradeCount);
    EXPECT_THAT(strengths, ElementsAre(3));
}

TEST_F(Giving, SendsByMailWhatAGiftCodePromises)
{
    auto& mails = session().role->state<sandbox::MailServer::Mailbox>().mails;
    const size_t before = mails.size();
    const int64_t role = session().role->id;
    accounts.pay({GiftCode::find("QINGYUN")->orderFor(role), role});
    frames();
    ASSERT_EQ(mails.size(), before + 1);
    EXPECT_EQ(mails.rbegin()->second.items.at(0).type, ItemType::gold);
}

TEST_F(Giving, ReachesPurseAndLevel)
{
    give(ItemType::gold, 500);
    give(ItemType::diamonds, 30);
    EXPECT_TRUE(part<BelongingsServer>().subtract(session(), ItemType::gold, 120));
    // Two levels use up 100 and 400 points, which makes level 3; the remaining 33 count towards
    // the next one, which needs 900.
    give(ItemType::experience, 100 + 400 + 33);
    EXPECT_EQ(std::tuple(hero().mGold, hero().mDiamond), std::tuple(380, 30));
    EXPECT_EQ(std::tuple(hero().mLevel, hero().mExperience, hero().mExperienceNext),
              std::tuple(3, 33, 900));
    EXPECT_EQ(std::tuple(hero().mMaxHp, hero().power, hero().mWalkSpeed, hero().mAllce),
              std::tuple(1200, 70, 150, 1450));
}

}
