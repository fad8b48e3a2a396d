/*
 * Checks small rules that the record types work out from their own fields, such as a fallback, a
 * range, a lookup by key or the depth of a copy. The tests build their records in memory, change
 * fields directly and ask again, so no message or session takes part. Where scripts matter, a test
 * goes through Registry, which reaches the same fields and methods by their registered names.
 */
#include "engine/reflection/registry.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "protocol/records/slave.h"

#include <gmock/gmock.h>

using namespace InterMsg;
using testing::ElementsAre;

namespace {

// Sets nothing but the time left. The id of a status is the key under which a test stores it in
// mStatus.
Ref<InterStatus> statusWith(int32_t seconds)
{
    const auto status = make<InterStatus>();
    status->dura = seconds;
    return status;
}

TEST(WorldObject, IsToldApartByItsDefinitionOrElseItsName)
{
    const auto ghost = make<InterGhost>();
    ghost->mName = "Wolf";
    EXPECT_EQ(ghost->mUniqueID(), "Wolf");
    Registry::set(*ghost, "mUniqueID", "1001");  // scripts set it like this
    EXPECT_EQ(ghost->mUniqueID(), "1001");
    // An empty id counts as none, so the name identifies the ghost again.
    ghost->setMUniqueID("");
    EXPECT_EQ(ghost->mUniqueID(), "Wolf");
}

TEST(WorldObject, OnceInvisibleStaysOffTheMiniMap)
{
    const auto monster = make<InterGhost>();
    monster->mX = 7;
    monster->mY = 9;
    monster->mStatus.set(16, statusWith(0));
    EXPECT_EQ(monster->DDX(), 7);
    monster->mStatus[16]->dura = 1;
    // Keep this reading while dura is 1. The status was changed directly, so asking for the
    // position is the monster's chance to notice it; afterwards dura 0 no longer brings it back.
    EXPECT_EQ(monster->DDY(), -10000);
    monster->mStatus[16]->dura = 0;
    EXPECT_EQ(monster->DDX(), -10000);
}

TEST(WorldObject, TheOwnCharacterAlwaysSeesItselfOnTheMiniMap)
{
    const auto self = make<InterCharacter>();
    self->mType = InterGhost::GHOST_TYPE_THIS;
    self->mX = 7;
    // The same status would move another ghost to -10000; the type set above exempts this one.
    self->mStatus.set(16, statusWith(60));
    EXPECT_EQ(self->DDX(), 7);
}

TEST(WorldObject, RobotsHaveIdsOfTheirOwn)
{
    for (const int32_t robot : {2300001, 2300004, 2399999})
        EXPECT_TRUE(InterGhost::IsRobotMonster(robot)) << robot;
    // Both ends are exclusive: 2300000 and 2400000 are no robots, while 2300001 and 2399999 are.
    for (const int32_t other : {-1, 0, 2300000, 2400000})
        EXPECT_FALSE(InterGhost::IsRobotMonster(other)) << other;
}

TEST(WorldObject, RidesEvenAMountWithoutAModel)
{
    const auto player = make<InterGhost>();
    EXPECT_FALSE(player->HasMountAvata());
    // The key 200 decides, not its value: a model of 0 still means that he rides.
    player->mPlayerSystem.set(200, 0);
    EXPECT_TRUE(player->HasMountAvata());
}

TEST(OwnCharacter, HasAStatusWhileMoreThanASecondIsLeft)
{
    const auto self = make<InterCharacter>();
    self->mStatus = {{1, statusWith(1)}, {2, statusWith(2)}};
    EXPECT_FALSE(self->IsStatus(1));
    EXPECT_TRUE(self->IsStatus(2));
    EXPECT_FALSE(self->IsStatus(3));
}

TEST(OwnCharacter, HandsOutCopiesOfItsItems)
{
    const auto self = make<InterCharacter>();
    const auto sword = make<InterItem>();
    sword->mLevel = 3;
    sword->mRefineIds = {7};
    self->mItems.set(-4, sword);

    const auto copies = self->CopyItems();
    copies.at(-4)->mLevel = 9;
    copies.at(-4)->mRefineIds.add(8);
    // Level and refine ids belong to the copy, but this list is shared with the original, so the 5
    // appears in the sword too.
    copies.at(-4)->mPetExtraAttributeKeyList.add(5);
    EXPECT_EQ(sword->mLevel, 3);
    EXPECT_THAT(sword->mRefineIds.view(), ElementsAre(7));
    EXPECT_THAT(sword->mPetExtraAttributeKeyList.view(), ElementsAre(5));
    copies.clear();
    EXPECT_EQ(self->mItems.size(), 1);
}

TEST(OwnCharacter, RidesOnlyTheActivatedMount)
{
    const auto self = make<InterCharacter>();
    const auto mount = make<InterMount>();
    // A mount under key 0 is there on purpose. mActivatedMount starts at 0, which
    // IsMountActivated(0) confirms, yet GetActivatedMount must take 0 as no mount.
    self->mMountDic = {{0, make<InterMount>()}, {12, mount}};
    EXPECT_FALSE(self->GetActivatedMount());
    EXPECT_TRUE(self->IsMountActivated(0));
    self->mMountSystem->mActivatedMount = 12;
    EXPECT_EQ(self->GetActivatedMount(), mount);
    self->mMountSystem->mActivatedMount = 13;
    EXPECT_FALSE(self->GetActivatedMount());
}

TEST(OwnCharacter, TrainsMountsByTheRowOfItsJobOrElseThatOfAll)
{
    const auto self = make<InterCharacter>();
    const auto addRow = [&](int32_t job, int32_t level) {
        const auto row = make<MountTrainAttributeInfo>();
        row->mJob = job;
        row->mLevel = level;
        self->mMountTrainAttributeInfoList.add(row);
        return row;
    };
    self->mJob = 101;
    // A row of the right level but another job must not match. Job 0 serves everybody, and the own
    // row wins although it comes later in the list.
    addRow(102, 5);
    EXPECT_FALSE(self->GetMountTrainAttributeInfo(5));
    const auto forAll = addRow(0, 5);
    EXPECT_EQ(self->GetMountTrainAttributeInfo(5), forAll);
    const auto own = addRow(101, 5);
    EXPECT_EQ(self->GetMountTrainAttributeInfo(5), own);
}

TEST(CurrentMap, KnowsItsSafeCells)
{
    const auto map = make<InterMap>();
    EXPECT_FALSE(map->IsInSafeArea(3, 25));  // before any map was entered
    // The key is 3 * 10000 + 25 = 30025. Swapped coordinates would give 250003, which is not in
    // the map.
    map->mSafeArea = {{30025, make<InterMapSafeArea>()}};
    EXPECT_TRUE(map->IsInSafeArea(3, 25));
    EXPECT_FALSE(map->IsInSafeArea(25, 3));
}

TEST(Skills, SomeAreTriggeredByTheServer)
{
    for (const int32_t skill : {1901, 1902, 1903, 1906, 1908, 6000, 6004})
        EXPECT_TRUE(InterSkill::IsServerTrigger(skill)) << skill;
    for (const int32_t skill : {1900, 1904, 1905, 1907, 1909, 5999, 6005})
        EXPECT_FALSE(InterSkill::IsServerTrigger(skill)) << skill;
}

TEST(Pets, ACopyHasAListOfItsOwnWithTheSameSlots)
{
    const auto pet = make<InterSlave>();
    pet->strName = "Fox";
    pet->nPos = 4;
    pet->skillList = {make<InterSlaveSkill>(), make<InterSlaveSkill>()};
    const auto copy = InterSlave::CopySlave(pet);
    EXPECT_EQ(copy->strName, "Fox");
    EXPECT_EQ(copy->nPos, 4);
    // The skills themselves are shared; just the list that holds them is new.
    EXPECT_EQ(copy->skillList[1], pet->skillList[1]);
    copy->skillList.clear();
    EXPECT_EQ(pet->skillList.size(), 2);
}

TEST(Items, AreNewWhenSomeCame)
{
    const auto item = make<InterItem>();
    Registry::set(*item, "show_flags", 3);
    EXPECT_TRUE(item->mIsNewGet);
    Registry::set(*item, "show_flags", 0);
    EXPECT_FALSE(item->mIsNewGet);
}

TEST(Records, LetScriptsReplaceTheirMethods)
{
    const Class& ghost = *Registry::find("InterMsg.InterGhost");
    // Looks at the first overload and checks that its registration has an entry; nothing is
    // replaced here.
    EXPECT_TRUE(Registry::methods(ghost, "GetWingModelID")[0].entry->entry);
}

}
