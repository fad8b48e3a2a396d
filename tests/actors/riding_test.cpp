/*
 * Checks how the hero and other players get on and off their mounts, alone or two on one horse.
 * The hero rides by UpMount3D, DownMount3D or the switch, and each change must reach the server
 * once; others follow what Dress or the shared ride's record says. Horses load and run over
 * several frames, so the tests let time pass before they look at flags, models and requests. A
 * tap, marked by a flag in uiMsgReceive, makes the horse come or leave at a run.
 */
#include "actors/frame_rate/fps_displayer.h"
#include "combat/skills/use_skill_param.h"
#include "engine/render/renderer.h"
#include "main_screen/bottom/mount_switch.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "settings/setting3d_static.h"
#include "tests/actors/actor_stage.h"
#include "world/map/display_map.h"

namespace {

// Serves as the mount's id and, written as text, as the name of its model.
constexpr int32_t horse = 36001;

struct Riding : ActorStage {
    // Must be called just before the mount call that is to count as a tap.
    static void press() { Global::uiMsgReceive->isClickHandleCtrlMount = true; }
    float seatHeight() const { return me->playerMountTf->localPosition().y; }

    // After the first ride the horse is loaded, so it comes at a run when it is called.
    void rideOnce()
    {
        me->UpMount3D();
        until([&] { return bool(me->mountAnimator); });
        me->DownMount3D();
        pass(0.5);
        // Reading the requests empties them, so a test that rides once first still counts its own
        // from nothing.
        requests();
    }
    std::vector<int32_t> operations()
    {
        // Collects the first field of each request in order: 1 for getting on, 2 for getting off.
        std::vector<int32_t> all;
        for (const sandbox::Request& request : requests(Id::cReqOperatorMount))
            all.push_back(std::get<0>(request.as<int32_t>()));
        return all;
    }
};

TEST_F(Riding, TheHeroTellsOfEachMountAndDismountOnce)
{
    const ValueList states = hear(LocalMsgType::UPDATE_MAIN_PLAYER_MOUNT_STATUS);
    EXPECT_TRUE(me->UpMount3D());
    pass(1);
    EXPECT_EQ(modelOf(me->mountAnimator->node()), "36001");
    EXPECT_LT(distance(me->saveClothMode->position(), me->mountAnimator->mountPoint->position()),
              3);
    EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_MOUNT_IDLE));
    EXPECT_FALSE(me->playerWeapon->_RHand->activeInTree());

    me->Injury();
    pass(1);
    // The animator outlives the ride; only the model below it is gone, which modelOf answers with
    // an empty name.
    EXPECT_EQ(modelOf(me->mountAnimator->node()), "");
    EXPECT_EQ(seatHeight(), 0);
    EXPECT_TRUE(me->playerWeapon->_RHand->activeInTree());
    EXPECT_THAT(operations(), testing::ElementsAre(1, 2));
    EXPECT_THAT(taken<bool>(states), testing::ElementsAre(true, false));
}

TEST_F(Riding, IsRefusedWhileSomethingElseGoesOn)
{
    bool* const obstacles[] = {&me->isDie,
                               &me->IsLeap,
                               &me->leapNext,
                               &DisplayMap::mIsCollecting,
                               &DisplayMap::mIsSitting,
                               &me->IsWeddingPartyFollow};
    // Each flag is raised alone and lowered again, so a refusal can only come from that one. The
    // loop variable is a reference because its address gives the index to print.
    for (bool* const& obstacle : obstacles) {
        *obstacle = true;
        EXPECT_FALSE(me->UpMount3D()) << &obstacle - obstacles;
        *obstacle = false;
    }
    client->mMap->mNotmount = 1;
    EXPECT_FALSE(me->UpMount3D());
    client->mMap->mNotmount = 0;

    me->playerAnimator->EnterFight();
    // A fight bars riding for about four seconds: at 3.8 he is refused, at 3.8 + 0.4 = 4.2 he gets
    // on.
    pass(3.8);
    EXPECT_FALSE(me->UpMount3D());
    pass(0.4);
    EXPECT_TRUE(me->UpMount3D());
}

TEST_F(Riding, ACalledHorseHeedsNothingButForceUntilItIsThere)
{
    rideOnce();
    press();
    me->UpMount3D();
    pass(0.4);
    // The horse is still on its way. A second call is accepted but sends nothing, and an unforced
    // dismount is ignored, as the single pair of requests at the end shows.
    EXPECT_TRUE(me->UpMount3D());
    me->DownMount3D(false);
    EXPECT_TRUE(me->onMount);
    EXPECT_GT(seatHeight(), 0);

    me->DownMount3D(true);
    pass(1);
    EXPECT_FALSE(me->onMount || me->isOnMounting);
    EXPECT_EQ(seatHeight(), 0);
    // A run that is cut short must not leave the horse standing off its place.
    EXPECT_EQ(me->mountAnimator->node()->child(0)->localPosition().z, 0);
    EXPECT_THAT(operations(), testing::ElementsAre(1, 2));
}

TEST_F(Riding, AHastySecondTapLeavesNothingBehind)
{
    rideOnce();
    MountSwitch::toggle();
    // No frame passes between the taps, so this one finds the horse still coming. It must neither
    // end the ride nor leave its mark behind, or the fall below would start a run.
    MountSwitch::toggle();
    pass(1.5);
    EXPECT_TRUE(me->onMount);
    me->Injury();
    EXPECT_FALSE(me->onMount || me->isOnMounting) << "it runs away only for a tap";
}

TEST_F(Riding, AnotherMountMayReplaceOneThatIsRunningAway)
{
    me->UpMount3D();
    pass(1);
    // With the server silent, the Dress call below is the only word about a new mount. The end of
    // the old horse's run must not take the new one away.
    silenceServer();
    press();
    me->DownMount3D();
    ASSERT_TRUE(me->isOnMounting);
    me->Dress(Player3D::PLAYER_TYPE_MOUNT, 30002);
    pass(1.5);
    EXPECT_FALSE(me->isOnMounting);
    EXPECT_EQ(modelOf(me->mountAnimator->node()), "30002");
}

TEST_F(Riding, OthersRideOnlyWhatTheServerNamesAndEndNobodysSharedRide)
{
    const Ref<Player3D> other = stranger();
    other->Die();
    other->Relive();
    EXPECT_FALSE(other->onMount);

    other->Dress(Player3D::PLAYER_TYPE_MOUNT, horse);
    EXPECT_TRUE(until([&] { return other->IsState(Player3DAnimator::STATE_MOUNT_IDLE); }, 2));
    other->Dress(Player3D::PLAYER_TYPE_MOUNT, 0);
    frames();
    EXPECT_FALSE(other->onMount);
    // Requests are sent for the hero alone, so another player's ride must cause none.
    EXPECT_TRUE(requests("mount", 202).empty() && operations().empty());
}

TEST_F(Riding, AHiddenRidersMountIsHiddenWithHimWheneverItComes)
{
    const Ref<Player3D> other = stranger();
    // He is hidden before the horse exists, so the hiding has to be applied again when its model
    // arrives.
    other->HideModel(true);
    FPSDisplayer::lowFPS = true;
    other->Dress(Player3D::PLAYER_TYPE_MOUNT, horse);
    ASSERT_TRUE(until([&] { return bool(other->mountAnimator); }));
    frames();
    const Ref<Renderer> skin = other->mountAnimator->node()->below<Renderer>();
    EXPECT_FALSE(skin->visible);
    FPSDisplayer::lowFPS = false;
    other->ShowModel();
    EXPECT_TRUE(skin->visible);
}

TEST_F(Riding, TheDriverShowsThePassengerWhoseOwnBodyIsHidden)
{
    // With no other players to be shown, the driver starts out hidden; the shared ride must
    // override that for as long as it lasts.
    Setting3DStatic::showPlayerNumber = 0;
    const Ref<Player3D> driver = stranger();
    EXPECT_TRUE(driver->isHide);
    me->mDoubleMountFollowInfo->nState = 2;
    me->mDoubleMountFollowInfo->nTargetID = int32_t(driver->mParam);
    me->playerAnimator->Attack(make<UseSkillParam>());  // a blow that his hidden body can't end
    me->SetDoubleMount();
    // The driver's record carries the passenger's looks, from which a mirror figure is built on
    // the second mount point. The model 610030001 begins with the cloth id 61003.
    DoubleMountFollowInfo& ride = *driver->mDoubleMountFollowInfo;
    ride.nState = 1;
    ride.nSrcMountID = horse;
    ride.nTJob = 102;
    ride.nTGender = 200;
    ride.nTCloth = 61003;
    ride.nTWing = 37044;
    driver->SetDoubleMount();
    pass(1);
    EXPECT_EQ(me->mDoubleMountMain, driver);
    EXPECT_FALSE(driver->isHide);
    EXPECT_EQ(modelOf(me->saveClothMode), "");
    const Ref<Node> mirror = driver->playerMirrorAnimator->node();
    EXPECT_EQ(modelOf(mirror), "610030001");
    EXPECT_LT(distance(mirror->position(), driver->mountAnimator->mountPoint2->position()), 3);

    ride.nTWing = 37043;
    driver->SetDoubleMount();
    pass(0.5);
    // Only the wing changes; the mirror itself is kept and not built anew.
    EXPECT_EQ(driver->playerMirrorAnimator->node(), mirror);
    EXPECT_EQ(modelOf(driver->wingMirrorAnimator->node()), "37043");

    // A notice about the driver's looks that is mostly zeros must not take the shared horse from
    // under them.
    reply(Id::cNotifyPlayerChange, driver->mParam, 0, -1, 0, -1, 0, 0, 0, 0, 0, 0, 0);
    EXPECT_EQ(modelOf(driver->mountAnimator->node()), "36001");
    const Ref<Calls> questions = replace("Global", "CancelDoubleMountBox");
    DisplayMap::mFollowTargetID = driver->mParam;
    MsgDispatch::SendMsg(LocalMsgType::FOLLOWTARGETMOVE, {}, true);
    EXPECT_THAT(questions->made, testing::IsEmpty());
    DisplayMap::mFollowTargetID = 0;

    ride.nState = me->mDoubleMountFollowInfo->nState = 0;
    driver->SetDoubleMount();
    me->SetDoubleMount();
    frames();
    // The held reference turns false by itself, which shows that the mirror was destroyed and not
    // just hidden.
    EXPECT_FALSE(mirror || me->mDoubleMountMain);
    EXPECT_TRUE(driver->isHide);
    EXPECT_EQ(modelOf(driver->mountAnimator->node()), "");
    EXPECT_NE(modelOf(me->saveClothMode), "");
    EXPECT_TRUE(me->CanMove());
}

struct RidingBeginner : Playing {
    RidingBeginner() : Playing(Beginner) {}
};

TEST_F(RidingBeginner, HasAHorseWhenRidingOpens)
{
    ASSERT_TRUE(until([] { return DisplayMap::mTarget && DisplayMap::mTarget->playerAnimator; }));
    // Both levels are reached in one session, so the horse has to become available without a new
    // login.
    for (const auto& [level, hasHorse] : {std::pair(19, false), {20, true}}) {
        reachLevel(level);
        pass(1);
        EXPECT_EQ(DisplayMap::mTarget->UpMount3D(), hasHorse) << level;
    }
}

}
