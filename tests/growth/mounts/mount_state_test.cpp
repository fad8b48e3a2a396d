/*
 * Checks what the client keeps of its own mount when replies arrive, and how the local server
 * treats a mount that is washed, ridden or taken along to a new session. The tests of MountState
 * write each reply themselves with tell() and then read mountInfo or count the events heard. Those
 * of MountOfTheVeteran let the sandbox server answer, and compare its state with what the client
 * shows.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/hero/player3d_main.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/guest.h"
#include "tests/growth/mounts/mount_pages.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using testing::ElementsAre;

namespace {

struct MountState : MountPages {
    MountState() : MountPages(Beginner) {}
    static Lines attributes()
    {
        Lines lines;
        for (const Ref<Mount::attrKeyValue>& entry : mount()->attrList)
            lines.push_back(std::to_string(entry->nKey) + ":" + std::to_string(entry->nValue));
        return lines;
    }
};

// The mount of the veteran, whose requests the local server answers.
struct MountOfTheVeteran : Playing {};

}

TEST_F(MountState, KeepsWhatAResultLeavesOut)
{
    const auto result = make<Mount::S_C_UpLevelResult>();
    result->nLevel = 5;
    result->nExp = 33;
    result->nCE = 900;
    result->attrList = values({{1, 70}, {2, 8}});
    tell(11, result);
    EXPECT_EQ(mount()->nLevel, 5);
    EXPECT_EQ(mount()->nExp, 33);

    // A power of zero and an empty list mean that the reply doesn't tell them. The level goes to
    // 6, while 900 and both attributes stay from the first result.
    result->nCE = 0;
    result->attrList.clear();
    result->nLevel = 6;
    tell(11, result);
    EXPECT_EQ(mount()->nLevel, 6);
    EXPECT_EQ(mount()->nCE, 900);
    EXPECT_THAT(attributes(), ElementsAre("1:70", "2:8"));
}

TEST_F(MountState, ANewGradeIsToldBeforeItsResult)
{
    const ValueList news = hear(MountBasePanelLogic::MOUNST_INFO);
    const ValueList results = hear(MountBasePanelLogic::MountAdvance_UpResult);
    const auto result = make<Mount::S_C_CultivateResult>();
    // The first result repeats the grade that the mount has already, so only the result is heard,
    // though the new facade is taken over. The second raises the grade by one, and MOUNST_INFO is
    // heard too.
    result->nGrade = mount()->nGrade;
    result->nFacadeId = 36003;
    tell(13, result);
    EXPECT_EQ(news.size(), 0);
    EXPECT_EQ(results.size(), 1);
    EXPECT_EQ(mount()->nFacadeId, 36003);
    ++result->nGrade;
    tell(13, result);
    EXPECT_EQ(news.size(), 1);
    EXPECT_EQ(results.size(), 2);
}

TEST_F(MountState, GivingUpTheMainBloodlineLeavesTheList)
{
    const auto panel = make<Mount::S_C_BloodlinePanel>();
    // Types 3 and 4 get the qualities 2 and 3, so a main bloodline of quality 3 can only be the
    // second one.
    for (const int32_t type : {3, 4}) {
        panel->list.add(make<Mount::BloodlineNode>());
        panel->list.back()->nAttrType = type;
        panel->list.back()->nQuality = type - 1;
    }
    tell(15, panel);
    const auto choice = make<Mount::S_C_SetMainBloodlineResult>();
    choice->nMainId = 4;
    tell(18, choice);
    EXPECT_EQ(mount()->mainBlooblineInfo->nQuality, 3);
    choice->nMainId = 7;  // the list has no such bloodline
    tell(18, choice);
    EXPECT_EQ(mount()->mainBlooblineInfo->nAttrType, 4);
    choice->nMainId = 0;
    tell(18, choice);
    EXPECT_EQ(mount()->mainBlooblineInfo->nAttrType, 0);
    // Giving up the main bloodline must not clear the node in the list, which would happen if both
    // were one object that is emptied in place.
    EXPECT_EQ(logic()->bloodNodeList[1]->nAttrType, 4);
}

TEST_F(MountState, ResultsBeforeTheOwnMountAreOnlyPassedOn)
{
    // Without a mount there is nothing to write the replies into. All four must still be handled,
    // and the results of the skill and of the name must reach their listeners.
    logic()->mountInfo = nullptr;
    const ValueList learned = hear(MountBasePanelLogic::MountSkillBook_LearmResult);
    const ValueList named = hear(MountBasePanelLogic::MOUNST_NAME_INFO);
    const auto skill = make<Mount::S_C_LearnSkillResutl>();
    skill->nResult = 1;
    tell(14, skill);
    const auto name = make<Mount::S_C_MountRenameResult>();
    name->sName = "追云";
    tell(22, name);
    tell(13, make<Mount::S_C_CultivateResult>());
    tell(11, make<Mount::S_C_UpLevelResult>());
    EXPECT_EQ(learned.size(), 1);
    EXPECT_EQ(named.size(), 1);
}

TEST_F(MountState, AnotherPlayersMountIsNotTheOwn)
{
    const ValueList others = hear(MountBasePanelLogic::MOUNST_OTHER);
    const auto other = make<Mount::S_C_MountData>();
    // An id other than the hero's sends the data to otherPlayerMountInfo, and the own grade stays
    // 1.
    other->nTargetUIID = int32_t(hero().mID) + 1;
    other->nGrade = 4;
    tell(10, other);
    EXPECT_EQ(others.size(), 1);
    EXPECT_EQ(logic()->otherPlayerMountInfo->nGrade, 4);
    EXPECT_EQ(mount()->nGrade, 1);
}

TEST_F(MountOfTheVeteran, IsNotWashedForNothing)
{
    constexpr int32_t potion = 8231;
    const auto& belongings = session().role->state<sandbox::Belongings>();
    give(potion, 5);
    // Counted after the gift, so it doesn't matter how many he had before.
    const int64_t held = belongings.count(potion);
    const auto wish = make<Mount::C_S_WashingMarrow>();
    wish->nItemId = potion;
    // Locks every type that the server holds a rate for, which leaves nothing for the potion to
    // change.
    for (const auto& [type, rate] : session().role->state<sandbox::Stable>().rates)
        wish->nLockId.add(type);
    Global::SendLuaMsg("mount", 309, wish);
    frames();
    EXPECT_EQ(belongings.count(potion), held) << "all that it could change is locked";
}

// The rider's own client moves him without waiting for the server, while other players see him at
// the speed that the server tells. Both must be equal.
TEST_F(MountOfTheVeteran, CarriesHimAsFastAsOthersSeeIt)
{
    // Inside this test the name Mount is the first operation, with the value 1, and hides the
    // namespace of the messages.
    enum { Mount = 1, Dismount };
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 102, .gender = 201});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    // Both riders are brought equally far, so that a difference in speed can't come from their
    // mounts.
    for (sandbox::Session* const rider : server->players())
        part<sandbox::MountServer>().reach(*rider, 4);
    const sandbox::Role& his = *session().role;
    const auto speedsAfter = [&](int32_t operation) {
        // The hero mounts through his own client, the guest by a bare request. Both speeds are
        // then read on the hero's client, his own from mTarget and the guest's from the model.
        client->OperatorMount(operation, 0);
        guest.send(Id::cReqOperatorMount, operation, int32_t());
        guest.step(his.x, his.y + 1);
        frames(3);
        return std::pair(DisplayMap::mTarget->moveSpeed, world::model(guest.object())->moveSpeed);
    };
    const int32_t riding = Player3DMoveUtil::ConvertMoveSpeed(115),
                  onFoot = Player3DMoveUtil::ConvertMoveSpeed(150);
    EXPECT_EQ(speedsAfter(Mount), std::pair(riding, riding));
    EXPECT_EQ(speedsAfter(Dismount), std::pair(onFoot, onFoot));
}

TEST_F(MountOfTheVeteran, StaysAwayWhenHeComesBack)
{
    client->OperatorMount(1, 0);
    pass(1);
    EXPECT_EQ(hero().mWalkSpeed, 136);
    // A copy, taken while he still rides, is what he comes back with.
    const sandbox::Role role = *session().role;
    server->leave(session());
    // Listening begins only after he has left, so the first notice heard belongs to his return. It
    // must tell 150, the speed on foot, and no longer the 136 of the ride.
    const ValueList told = hear(Id::cNotifyAttributeChange);
    server->enter(session(), role);
    pass(1);
    ASSERT_FALSE(told.empty());
    EXPECT_EQ(told[0].to<ValueMap>().at("walkSpeed"), Value(150));
}
