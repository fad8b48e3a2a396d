/*
 * Sends taps to the game world and checks what the hero does about them: talk to a villager, walk
 * over the ground, end a running task or pick a drop. WorldTaps has no state of its own; its
 * helpers read and write the hero at DisplayMap::mTarget and the objects of the world map. Some
 * tests give a pixel straight to tapWorld, while others feed touches through Input. Walking is
 * judged by the hero's finding target, which forgetAim sets to zero so that a later order shows.
 */
#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "engine/platform/input.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tour/finger.h"
#include "tables/itemdefDB.h"
#include "tests/tasks/tasked.h"
#include "ui/kit/questions.h"

namespace {

struct WorldTaps : Tasked {
    static Vec2 pixelOf(uint32_t id)
    {
        return {float(world::object(id)->mPixelPositionX()),
                float(world::object(id)->mPixelPositionY())};
    }
    // Puts an item ghost into the map's mGhosts, `right` logic units from the hero on the x axis.
    // An id used twice would stand for one key of the map, so each drop in a test has its own.
    static void drop(uint32_t id, int32_t type, int32_t right, int32_t owner = 0)
    {
        const auto item = make<InterMsg::InterGhost>();
        item->mID = id;
        item->mType = InterMsg::InterGhost::GHOST_TYPE_MAP_ITEM;
        item->mMapItemType = type;
        item->mMapItemOwner = owner;
        item->mX = DisplayMap::mTarget->mLogicPositionX + right;
        item->mY = DisplayMap::mTarget->mLogicPositionY;
        world::map()->mGhosts.set(id, item);
    }
    static void tap(Vec2 pixel)
    {
        // Frames run after the press and again after the release, so the game meets the two phases
        // one after the other.
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{0, phase, pixel});
            frames(2);
        }
    }
    // Returns the place that the hero is walking to.
    static Vec2 aim()
    {
        const Player3DMain& hero = *DisplayMap::mTarget;
        return {float(hero.mFindingTargetX), float(hero.mFindingTargetY)};
    }
    static void forgetAim()
    {
        // Zero serves as "no walk ordered": aim() then equals Vec2().
        DisplayMap::mTarget->mFindingTargetX = DisplayMap::mTarget->mFindingTargetY = 0;
    }
    static uint32_t chosenDrop()
    {
        // The last pick is reset first, so that repeated calls choose afresh. Zero means that
        // nothing was chosen, which is why the drops have ids from 1.
        tasks().ResetPickItem();
        return tasks().CanPickUpItem(false) ? DisplayMap::mLastFindTargetID : 0;
    }
};

TEST_F(WorldTaps, OnAFarNpcInTheChooserLeadToATalk)
{
    const uint32_t elder = villager(1), smith = villager(2);
    // Both villagers stand on the same pixel, so that one tap meets two and the chooser has to
    // open.
    world::object(smith)->setMPixelPositionX(world::object(elder)->mPixelPositionX());
    world::object(smith)->setMPixelPositionY(world::object(elder)->mPixelPositionY());
    tasks().tapWorld(pixelOf(elder));
    const Ref<Node> chooser = Global::uiMsgReceive->mTargetPrefPanel;
    ASSERT_EQ(chooser->childCount(), 2);
    EXPECT_EQ(chooser->child(1)->localPosition(), Vec3(71, 0, -100));

    // The test reads the first entry instead of relying on the order in which the chooser lists
    // the two.
    tasks().SelectNpcTarget(chooser->child(read(chooser->child(0)) == "村长" ? 0 : 1));
    // Choosing him is not yet talking to him: the hero needs time to get there.
    EXPECT_EQ(talks(), Lines());
    pass(3);
    EXPECT_EQ(talks(), Lines{fmt::format("{} 100 0 0", elder)});
    EXPECT_EQ(chooser->childCount(), 0);
}

TEST_F(WorldTaps, OnAVillagerLeadToOneTalk)
{
    const uint32_t elder = villager(1);
    const InterMsg::InterGhost& place = *world::record(elder);
    DisplayMap::mTarget->SetPositionLogic(place.mX + 1, place.mY + 1, true);
    tasks().tapWorld(pixelOf(elder));
    EXPECT_EQ(talks().size(), 1);
    // He has used the joystick meanwhile.
    DisplayMap::mTarget->SetPositionLogic(place.mX + 3, place.mY + 3, true);
    constexpr int32_t north = 0, placed = 0;
    reply(Id::cNotifyForceMove, hero().mID, place.mX + 4, place.mY + 4, north, placed);
    // The talk counted above is not expected here again, so talks() has to give just what came
    // since it was last asked. The forced move must not start another one.
    EXPECT_EQ(talks(), Lines());
}

TEST_F(WorldTaps, OnTheGroundEndATaskOnlyTheSecondTime)
{
    constexpr Vec2 ground{640, 400};
    pass(2);
    tap(ground);
    tap(ground);
    EXPECT_NE(aim(), Vec2()) << "who isn't busy goes at once";

    // The taps above left a target behind, which would hide whether the next tap orders a walk.
    forgetAim();
    DisplayMap::setMIsDoingTask(true);
    tap(ground);
    EXPECT_TRUE(DisplayMap::mIsDoingTask());
    EXPECT_EQ(aim(), Vec2());
    tap(ground);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
    EXPECT_NE(aim(), Vec2());
}

TEST_F(WorldTaps, EndATaskInSlowFramesToo)
{
    constexpr Vec2 ground{640, 400};
    pass(2);
    forgetAim();
    DisplayMap::setMIsDoingTask(true);
    tap(ground);
    EXPECT_TRUE(DisplayMap::mIsDoingTask());
    // Three frames of 0.8 s put 2.4 s between the two taps, and the second must still end the
    // task.
    for (int frame = 0; frame < 3; ++frame)
        sandbox::HeldClock::step(0.8);
    tap(ground);
    EXPECT_FALSE(DisplayMap::mIsDoingTask());
}

TEST_F(WorldTaps, SendHimNowhereWhenTheyOnlyFollowTheTapThatClosedAQuestion)
{
    const struct {
        Vec2 slip;
        double slowFrame;
        bool isMeant;
    } cases[] = {
        {{}, 0.02, false}, {{18, 0}, 0.02, false}, {{}, 0.8, false}, {{60, 0}, 0.02, true}};
    for (const auto& [slip, slowFrame, isMeant] : cases) {
        ask("?", {});
        pass(1);
        const Vec2 place = sandbox::Finger::middleOf(sandbox::Finger::reachable("取消"));
        forgetAim();
        tap(place);
        sandbox::HeldClock::step(slowFrame);
        tap(place + slip);
        tap(place + slip);
        EXPECT_EQ(aim() != Vec2(), isMeant) << slip.x << " " << slowFrame;
        // Half a second later the very same place counts again.
        pass(0.5);
        tap(place);
        EXPECT_NE(aim(), Vec2());
    }
}

TEST_F(WorldTaps, DropsAreChosenByDistanceOwnerAndSettings)
{
    constexpr int32_t gold = 19011, stranger = 4242;
    // Neither of the first two may be chosen: one lies 12 units away, the other is next to him but
    // belongs to a stranger. Of the two free ones at 4 and 3 units the nearer wins.
    drop(1, gold, 12);
    drop(2, gold, 1, stranger);
    EXPECT_EQ(chosenDrop(), 0u);
    drop(3, gold, 4);
    drop(4, gold, 3);
    EXPECT_EQ(chosenDrop(), 4u);
    DisplayMap::mTarget->_hookController->mHookSelectedList[0] = 0;
    EXPECT_EQ(chosenDrop(), 0u);

    defineItem(20999)._quality = 6;
    EXPECT_FALSE(XmlDataParse::pickcheckSet(20999));
    // The result turns true when the entry is cleared, so for this item of quality 6 true goes
    // with the setting switched off.
    DisplayMap::mTarget->_hookController->mHookSelectedList[7] = 0;
    EXPECT_TRUE(XmlDataParse::pickcheckSet(20999));
}

}
