/*
 * Checks the governor that watches the frame rate and lightens the scene when it drops. Slow
 * frames raise two global flags and make it hide figures step by step; a lasting fast stretch
 * clears the flags and brings the figures back. The fixture builds just the world this needs: a
 * layer of figures, their ghosts and a hero at x 10 from whom distances are measured. Frame rates
 * are simulated by stepping the app with a fixed frame length.
 */
#include "actors/frame_rate/fps_displayer.h"

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "core/game_config.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "tests/kit/client_test.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

struct FrameRate : ClientTest {
    Ref<FPSDisplayer> governor = node->add<FPSDisplayer>();

    FrameRate()
    {
        governor->_fpsText = node->add<Label>();
        DisplayMap::mLayerMid = make<DisplayLayer>();
        DisplayMap::mTarget = node->add<Player3DMain>();
        DisplayMap::mTarget->mLogicPositionX = 10;
    }
    // The layer and both flags are static and outlive the fixture, so they are put back for the
    // next test.
    ~FrameRate() override
    {
        DisplayMap::mLayerMid = nullptr;
        FPSDisplayer::lowFPS = Global::limitSkillEffectPlay = false;
    }

    Ref<Player3D> figure(int32_t type, int32_t x)
    {
        // Ghost and figure are joined by this id: the ghost supplies the type, the figure the
        // model and position. Counting up from the number of ghosts gives a free id only as long
        // as none is removed.
        const auto id = uint32_t(map->mGhosts.size() + 1);
        map->mGhosts.set(id, make<InterGhost>());
        map->mGhosts.at(id)->mType = type;
        const Ref<Player3D> figure = Node::create("figure", node)->add<Player3D>();
        figure->playerAnimator = Node::create("body", figure->node())->add<Player3DAnimator>();
        figure->mLogicPositionX = x;
        DisplayMap::mLayerMid->mObjsDic.set(id, figure);
        return figure;
    }
    // Runs rate times seconds frames of equal length; run(8, 0.5) is four frames of 0.125 seconds.
    static void run(double rate, double seconds)
    {
        for (int frame = 0; frame < rate * seconds; ++frame)
            App::step(1 / rate);
    }
};

TEST_F(FrameRate, LimitsEffectsFromTheFirstSlowMomentUntilFiveFastSeconds)
{
    // One slow second is enough to set the flags, and eight seconds at 16 do not clear them. The
    // second drop to 8 breaks off the first fast stretch after 4 seconds, so counting starts again
    // and only 4 + 2 seconds at 32 pass the required five.
    struct {
        double rate, seconds;
        bool isLow;
    } const course[] = {
        {60, 2, false}, {8, 1, true},  {16, 8, true},  {32, 4, true},
        {8, 1, true},   {32, 4, true}, {32, 2, false},
    };
    for (const auto& row : course) {
        run(row.rate, row.seconds);
        EXPECT_EQ(FPSDisplayer::lowFPS, row.isLow) << "row " << &row - course;
        EXPECT_EQ(Global::limitSkillEffectPlay, row.isLow);
    }
    DisplayMap::mTarget = nullptr;
    run(8, 1);
    EXPECT_FALSE(FPSDisplayer::lowFPS) << "outside the game";
}

TEST_F(FrameRate, HidesPlayersThenPetsThenMonstersAndTheFarthestFirst)
{
    // The NPC and the figure without an animator stand farthest away, yet neither may be hidden.
    // Among the others the type comes before the distance: the player at distance 1 goes before
    // the monsters at 10 and 4.
    const Ref<Player3D> npc = figure(InterGhost::GHOST_TYPE_NPC, 99);
    const Ref<Player3D> loading = figure(InterGhost::GHOST_TYPE_PLAYER, 99);
    loading->playerAnimator = nullptr;
    const Ref<Player3D> near = figure(InterGhost::GHOST_TYPE_MONSTER, 14),
                        player = figure(InterGhost::GHOST_TYPE_PLAYER, 11),
                        far = figure(InterGhost::GHOST_TYPE_MONSTER, 0),
                        pet = figure(InterGhost::GHOST_TYPE_SLAVE, 12);
    // After this stretch one figure disappears every half second, which lets the loop check the
    // order one by one.
    run(8, 4.5);
    for (const Ref<Player3D>& next : {player, pet, far, near}) {
        EXPECT_FALSE(next->isHide) << next->mLogicPositionX;
        run(8, 0.5);
        EXPECT_TRUE(next->isHide) << next->mLogicPositionX;
    }
    run(8, 2);
    EXPECT_FALSE(npc->isHide || loading->isHide);
}

TEST_F(FrameRate, BringsFiguresBackAndNeverHidesWhomThePlayerWatches)
{
    const Ref<Player3D> pet = figure(InterGhost::GHOST_TYPE_SLAVE, 40),
                        boss = figure(InterGhost::GHOST_TYPE_MONSTER, 50),
                        bride = figure(InterGhost::GHOST_TYPE_PLAYER, 60),
                        wolf = figure(InterGhost::GHOST_TYPE_MONSTER, 70),
                        bear = figure(InterGhost::GHOST_TYPE_MONSTER, 80),
                        attacker = figure(InterGhost::GHOST_TYPE_PLAYER, 90),
                        leader = figure(InterGhost::GHOST_TYPE_PLAYER, 99);
    // The next lines give five figures one reason each to be spared: own pet, main attacker,
    // followed leader, boss effect, spouse. Wolf and bear have none and must go.
    pet->mIsMainSlave = attacker->isMainAttacker = true;
    leader->mParam = DisplayMap::mFollowTargetID = 7;
    boss->setMTeXiao(1);
    self->mCoupleName = "青鸾";
    bride->mName = self->mCoupleName;
    run(8, 8);
    EXPECT_FALSE(pet->isHide || boss->isHide || bride->isHide);
    EXPECT_FALSE(attacker->isHide || leader->isHide);
    EXPECT_TRUE(wolf->isHide && bear->isHide);
    // Becoming the target brings the bear back although the rate is still low, while the wolf has
    // to wait for the fast seconds.
    DisplayMap::mTarget->setAttackTarget(bear);
    run(8, 1);
    EXPECT_TRUE(wolf->isHide && !bear->isHide) << "he fights it";
    run(32, 6);
    EXPECT_FALSE(wolf->isHide);
}

TEST_F(FrameRate, WhoWasToBeShownMeanwhileComesBack)
{
    const Ref<Player3D> diver = figure(InterGhost::GHOST_TYPE_MONSTER, 11),
                        pet = figure(InterGhost::GHOST_TYPE_SLAVE, 12);
    pet->mIsMainSlave = true;
    for (const Ref<Player3D>& one : {diver, pet})
        one->HideModel(false);
    run(8, 1);
    for (const Ref<Player3D>& one : {diver, pet})
        one->ShowModel();
    run(8, 1);
    EXPECT_TRUE(diver->isHide && !pet->isHide);
    // This time the pet is hidden by a caller other than the governor. The recovery must bring
    // back the diver but leave the pet hidden.
    pet->HideModel(false);
    run(32, 6);
    EXPECT_TRUE(!diver->isHide && pet->isHide);
}

TEST_F(FrameRate, IsShownInDemoBuildsAndOutlastsAPause)
{
    GameConfigManager::SET_BQ_DEMO(true);
    run(16, 0.25);
    // Frames go on during the pause while game time stands still; the second spent so must not
    // distort the 16 shown afterwards.
    Clock::setTimeScale(0);
    run(16, 1);
    Clock::setTimeScale(1);
    run(16, 0.5);
    EXPECT_EQ(governor->_fpsText->text(), "16 FPS");
    run(128, 2);
    // The display stops at 60, however fast the frames come.
    EXPECT_EQ(governor->_fpsText->text(), "60 FPS");
    GameConfigManager::SET_BQ_DEMO(false);
}

}
