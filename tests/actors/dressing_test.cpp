/*
 * Checks how figures change body, weapon, wings, halo, guard and mount, in the world and in
 * interface panels. A change is either asked of the figure directly through Dress or made on the
 * sandbox server, whose notice has to reach the client. Models may arrive later than they are
 * asked for, so the tests let time pass before they look. They then compare model names, or test a
 * node reference held from before, which turns false once its node is destroyed. The hero is me,
 * strangers are figures without a server session, and a Guest is a second player on the server.
 */
#include "actors/materials/material_changers.h"
#include "actors/models/model3d_loader.h"
#include "actors/overlay/player3d_buff_manager.h"
#include "actors/panel_models/ui_3d_model.h"
#include "engine/animation/animator.h"
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/sitting/meditation_server.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/map_server.h"
#include "settings/setting3d_static.h"
#include "tables/GodsSystemDB.h"
#include "tables/mapinfoDB.h"
#include "tables/ui_model_settingDB.h"
#include "tests/actors/actor_stage.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

using Dressing = ActorStage;

TEST_F(Dressing, ANewBodyTakesOverWhatTheOldOneCarried)
{
    me->Dress(Player3D::PLAYER_TYPE_HunHuan, 90005);
    pass(0.5);
    // Held across the change: the old body has to die, while the blade, wing and ring that hung on
    // it have to live on at the new body's points. If they were not moved over first, they would
    // be destroyed together with their parent.
    const Ref<Node> oldBody = me->saveClothMode, ring = me->objHuHuan;
    const Ref<Node> blade = me->playerWeapon->_RHand, wing = me->objWing;
    me->Dress(Player3D::PLAYER_TYPE_CLOTH, 61003);
    pass(0.5);
    EXPECT_FALSE(oldBody);
    EXPECT_EQ(blade->parent(), me->playerAnimator->weaponRPoint);
    EXPECT_EQ(wing->parent(), me->playerAnimator->wingPoint);
    EXPECT_EQ(ring->parent(), me->playerAnimator->waistPoint);
    EXPECT_TRUE(blade->activeInTree() && wing->activeInTree() && ring->activeInTree());
}

TEST_F(Dressing, TheFlyingSwordLiesAsHighAsTheListHasItForJobAndSex)
{
    // The list holds 3, 7 and 9. Job 101 with sex 200 takes the 7, which becomes the sword's local
    // height.
    setting("Feijian_gaodu", "|3|7|9");
    hero().mJob = 101;
    hero().mGender = 200;
    me->LoadFeijian();
    ASSERT_TRUE(until([&] { return bool(me->objFeijian); }));
    EXPECT_EQ(me->objFeijian->localPosition().y, 7);
}

TEST_F(Dressing, TheServersNoticeChangesBodyWeaponAndWings)
{
    const Ref<Node> oldBlade = me->playerWeapon->_RHand;
    // The -1 for the weapon does not empty the hands: a 50002 model is expected there, and it must
    // be a new node, as the old blade's reference has to be dead.
    part<sandbox::LooksServer>().dress(session(), 61002, -1, 37044);
    pass(1);
    EXPECT_THAT(modelOf(me->saveClothMode), testing::StartsWith("61002"));
    EXPECT_THAT(modelOf(me->playerWeapon->node()), testing::StartsWith("50002"));
    EXPECT_EQ(modelOf(me->objWing), "37044");
    EXPECT_FALSE(oldBlade);
}

TEST_F(Dressing, AnotherPlayerIsSeenToChangeAndToMountAlsoByOneWhoComesLater)
{
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 102, .gender = 201});
    sandbox::Session& his = server->sessions.back();
    // Gives no lines at all until weapon and mount exist, so an unfinished figure fails the
    // comparison instead of leading through a null reference.
    const auto looks = [&] {
        const Ref<Player3D> other = world::model(guest.object());
        return other && other->playerWeapon && other->mountAnimator
                   ? Lines{modelOf(other->saveClothMode), modelOf(other->playerWeapon->node()),
                           modelOf(other->objWing), modelOf(other->mountAnimator->node())}
                   : Lines();
    };
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    // Riding is set in the server's state before dress is called, so that one call has to bring
    // the mount to the watcher along with the clothes.
    his.role->state<sandbox::Looks>().isRiding = true;
    part<sandbox::LooksServer>().dress(his, 61003, 51003, 37044);
    pass(1);
    // Body and weapon names are the id with a suffix: 61003 becomes 610030002, and 51003 for job
    // 102 becomes 510031022. Wings and mount carry the bare id.
    const Lines changed{"610030002", "510031022", "37044", "36001"};
    EXPECT_EQ(looks(), changed);

    // The hero goes out of sight until the guest's figure is gone, then returns. The figure is now
    // built anew, so its looks must come from what the server tells a newcomer and not from the
    // earlier notice.
    part<sandbox::MapServer>().place(session(), 60, 45);
    ASSERT_TRUE(until([&] { return !world::model(guest.object()); }));
    part<sandbox::MapServer>().place(session(), 30, 30);
    pass(2);
    EXPECT_EQ(looks(), changed);
}

TEST_F(Dressing, WhoMeditatesHasEmptyHandsAlsoWhenHeIsSeenAgain)
{
    using sandbox::MeditationServer;
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 102, .gender = 201});
    sandbox::Session& seated = server->sessions.back();
    const sandbox::Role& role = *seated.role;
    const auto isArmed = [&] {
        const Ref<Player3D> other = world::model(guest.object());
        return other && other->playerWeapon && other->playerWeapon->isOpenShow;
    };
    // The guest must have been seen with a weapon first, otherwise the empty hands at the end
    // would prove nothing.
    ASSERT_TRUE(until(isArmed));
    // Only the server's state is changed here. Leaving and coming back makes the client build the
    // guest again and learn from that state that he sits.
    role.state<MeditationServer::Sitting>() =
        MeditationServer::Seat{&part<sandbox::MapServer>().landOf(seated), role.x, role.y};

    sandbox::Session& own = server->sessions.front();
    part<sandbox::MapServer>().place(own, 60, 45);
    ASSERT_TRUE(until([&] { return !world::model(guest.object()); }));
    part<sandbox::MapServer>().place(own, 30, 30);
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    pass(1);
    // isArmed is also false while there is no figure or no weapon, so the weapon has to exist
    // before its being put away can be checked.
    ASSERT_TRUE(world::model(guest.object())->playerWeapon);
    EXPECT_FALSE(isArmed());
}

TEST_F(Dressing, WhoRidesComesToAnotherMapOnFootForAll)
{
    const sandbox::Looks& looks = session().role->state<sandbox::Looks>();
    DisplayMap::mTarget->UpMount3D();
    // Waits for both sides, the server's state and the client's own record, since travelling
    // before they agree would test a half-finished mounting.
    ASSERT_TRUE(until([&] { return looks.isRiding && world::self()->GetMountModelID() != 0; }));
    part<sandbox::MapServer>().travel(session(), "field", 20, 22);
    ASSERT_TRUE(until([] { return world::mapId() == "field" && DisplayMap::mTarget; }));
    pass(1);
    // Getting off has to show in three places: the new figure, the server's state and the player's
    // record with its walking speed.
    EXPECT_FALSE(DisplayMap::mTarget->IsOnMount());
    EXPECT_FALSE(looks.isRiding);
    EXPECT_EQ(world::self()->GetMountModelID(), 0);
    EXPECT_EQ(hero().mWalkSpeed, 150);
}

TEST_F(Dressing, OneWhoseBodyNeverComesKeepsHisStandInWhateverElseComes)
{
    // Model 12345 cannot be loaded, so the error that names it is expected here.
    allowError("12345");
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 102, .gender = 201});
    part<sandbox::LooksServer>().dress(server->sessions.back(), 12345, -1, 37044);
    pass(1);
    MsgDispatch::SendMsg(LocalMsgType::SETTING_PLAYER_ACTIVE, {}, true);
    const Ref<Player3D> other = world::model(guest.object());
    ASSERT_FALSE(other->saveClothMode);
    EXPECT_EQ(modelOf(other->objSubstitute), "model_loading");
}

TEST_F(Dressing, ABuffsEffectTurnsWithANewBodyToo)
{
    const Ref<Node> effect = Node::create("buff", me->buffParent);
    // The effect is tied to the body worn now, which the next line replaces. If it kept to the old
    // one, it would not follow the turn to 70.
    effect->add<Player3DBuff>()->SetBodyModel(me->saveClothMode);
    me->Dress(Player3D::PLAYER_TYPE_CLOTH, 61003);
    pass(0.5);
    me->Turn3D(70);
    frames();
    EXPECT_NEAR(effect->localEuler().y, 70, 0.1);
}

TEST_F(Dressing, TheHerosProjectorThrowsWhatItsCameraSeesOfTheBodies)
{
    const auto shadow = me->node()->below<ProjectorShadow>();
    ASSERT_TRUE(shadow);
    const auto camera = shadow->node()->component<Camera>();
    // The shadow is cast from a picture, so two links must hold: the camera sees the layer of the
    // body's renderers, and the projector's material uses the very texture the camera draws into.
    EXPECT_TRUE(camera->sees(me->playerAnimator->renders[0]->node()->layer()));
    EXPECT_EQ(shadow->node()->component<Projector>()->material->texture("_ShadowTex"),
              camera->target);
}

TEST_F(Dressing, AnAnswerForWhatIsNoLongerWantedIsDropped)
{
    const Ref<Player3D> other = stranger();
    other->Dress(Player3D::PLAYER_TYPE_WING, 37044);  // has to be loaded
    other->Dress(Player3D::PLAYER_TYPE_WING, 37043);  // the hero has it: it comes at once
    // The same race with nothing wanted at the end: 0 takes the halo off while 90005 may still be
    // on its way, and its arrival must not put one on.
    other->Dress(Player3D::PLAYER_TYPE_HALO, 90005);
    other->Dress(Player3D::PLAYER_TYPE_HALO, 0);
    pass(0.5);
    EXPECT_EQ(modelOf(other->objWing), "37043");
    EXPECT_FALSE(other->objHalo);
}

TEST_F(Dressing, AnUnknownModelLeavesTheOldOne)
{
    const Text body = modelOf(me->saveClothMode);
    me->Dress(Player3D::PLAYER_TYPE_CLOTH, 12345);
    pass(0.5);
    EXPECT_THAT(errors(), testing::Contains(testing::HasSubstr("加载模型:12345失败")));
    EXPECT_EQ(modelOf(me->saveClothMode), body);
    // A failed load must not leave the hero waiting for a body and unable to walk.
    EXPECT_TRUE(me->CanMove());
}

TEST_F(Dressing, AMapMayHideSlots)
{
    // Entries are separated by # and compared whole: 23 is not read as 2 and 3, so it hides
    // neither wing nor totem. An empty text hides none of the four slots, although 3# hides slot 0
    // as well as slot 4.
    const struct {
        const char* words;
        bool wing, halo, totem, body;
    } maps[] = {{"", false, false, false, false},
                {"2#5", true, true, false, false},
                {"23", false, false, false, false},
                {"3#", false, false, true, true}};
    for (const auto& map : maps) {
        world::mapRow()->_f_nonspecil = map.words;
        EXPECT_EQ(std::tuple(me->IsHideInMap(2), me->IsHideInMap(24), me->IsHideInMap(4),
                             me->IsHideInMap(0)),
                  std::tuple(map.wing, map.halo, map.totem, map.body))
            << map.words;
    }
}

TEST_F(Dressing, AGodWearsHisOwnBodyAndWingsUntilHisTimeIsUp)
{
    const ValueList changes = hear(LocalMsgType::RES_BODY_CHANGE);
    const Text ownBody = modelOf(me->saveClothMode);
    GodsSystemDB& god = row(JsonDB::GodsSystemDBDict, 77);
    god._model_id = 30004;
    god._model = {{100, 0}, {100, 37044}, {200, 0}};
    hero().mBodyId = 77;
    me->RefreshBodyModel(true);
    // Clothes and wings asked for while the god's body is worn must not show; the god's own 30004
    // and 37044 stay.
    me->Dress(Player3D::PLAYER_TYPE_CLOTH, 61002);
    me->Dress(Player3D::PLAYER_TYPE_WING, 37043);
    pass(0.5);
    EXPECT_EQ(modelOf(me->saveClothMode), "30004");
    EXPECT_EQ(modelOf(me->objWing), "37044");
    EXPECT_FALSE(me->UpMount3D());

    hero().mBodyId = 0;
    me->RefreshBodyModel(true);
    pass(0.5);
    EXPECT_EQ(modelOf(me->saveClothMode), ownBody);
    EXPECT_EQ(modelOf(me->objWing), "37043");
    // One message for becoming a god and one for the end. The two Dress calls in between must not
    // add any.
    EXPECT_EQ(changes.size(), 2);
}

TEST_F(Dressing, PlayersBeyondTheLimitAreHiddenAndThoseWithinItStay)
{
    const auto isDrawn = [](const Ref<Player3D>& actor) {
        return actor->playerAnimator->renders[0]->visible;
    };
    Setting3DStatic::showPlayerNumber = 1;
    const Ref<Player3D> first = stranger(), second = stranger(), third = stranger();
    first->Dress(Player3D::PLAYER_TYPE_WING, 37043);
    frames();
    EXPECT_TRUE(isDrawn(first) && isDrawn(second));
    EXPECT_FALSE(isDrawn(third));
    EXPECT_EQ(modelOf(third->objSubstitute), "model_loading");

    const auto& shown = DisplayMap::mLayerMid->showPlayer3D;
    const Ref<Player3D> fourth = stranger();
    // Each leaver frees a place for the one who waits next: second makes room for third, and third
    // for fourth. It has to work for a dead leaver as for a living one, and the list stays at two.
    for (const auto& [leaver, isDead, next] :
         {std::tuple(second, true, third), {third, false, fourth}}) {
        leaver->isDie = isDead;
        reply(Id::cNotifyMapBye, leaver->mParam);
        MsgDispatch::SendMsg(LocalMsgType::SETTING_PLAYER_ACTIVE, {}, true);
        EXPECT_TRUE(isDrawn(next)) << isDead;
        EXPECT_EQ(shown.size(), 2);
    }

    Setting3DStatic::showPlayerNumber = 0;
    // The new limit is applied when this message is sent. The hero himself is not subject to it.
    MsgDispatch::SendMsg(LocalMsgType::SETTING_PLAYER_ACTIVE, {}, true);
    EXPECT_FALSE(isDrawn(first) || isDrawn(fourth));
    EXPECT_TRUE(isDrawn(me));
}

TEST_F(Dressing, AGuardFollowsItsOwnerAndGoesWithHim)
{
    const Ref<Player3D> other = stranger();
    other->Dress(Player3D::PLAYER_TYPE_EXPGUARDEQUIP, 31001);
    pass(0.5);
    const Ref<Node> guard = other->objExpGuard;
    for (const int32_t x : {33, 60}) {  // the guard flies after him, or jumps if he is far away
        other->SetPositionLogic(x, 30, true);
        pass(3);
        // The guard's place is at a fixed offset from its owner. It may trail that place by less
        // than 90, so the check does not depend on where exactly it hovers.
        EXPECT_LT(distance(guard->position(), other->node()->position() + Vec3{100, 180, -100}),
                  90);
    }
    destroy(other->node());
    frames();
    EXPECT_FALSE(guard);
}

TEST_F(Dressing, JobsShareABodyButNotItsController)
{
    List<Ref<AnimatorController>> controllers;
    const auto keep = [&](const Ref<Node>& model) {
        EXPECT_EQ(model->name(), "610040002");
        controllers.add(model->component<Animator>()->controller());
    };
    for (const int32_t job : {101, 102})
        Model3DLoader::Instance()->LoadCloth(61004, job, 201, ModelLayer::Game, keep);
    // None of these three requests may reach keep. Sex 0 and job 109 are refused with an error,
    // 109201 being the job followed by the sex, and -2 is dropped without one.
    Model3DLoader::Instance()->LoadCloth(61004, 100, 0, ModelLayer::Game, keep);
    Model3DLoader::Instance()->LoadCloth(61004, 109, 201, ModelLayer::Game, keep);
    Model3DLoader::Instance()->LoadCloth(-2, 100, 201, ModelLayer::Game, keep);
    pass(0.5);
    ASSERT_EQ(controllers.size(), 2);
    EXPECT_NE(controllers[0], controllers[1]);
    EXPECT_THAT(errors(), testing::ElementsAre(testing::HasSubstr("性别不能为空: 61004"),
                                               testing::HasSubstr("找不到动画控制器: 109201")));
}

// Holds one pooled slot and one parameter object, which the tests change in place and hand over
// again. The slot therefore cannot tell a change by comparing references; it has to remember the
// values it last loaded.
struct PanelModel : ActorStage {
    Ref<UI3DModel> slot = UI3DModelMgr::instance()->Pool(Node::create("slot", root));
    Ref<PlayerSculptParam> look = make<PlayerSculptParam>();

    PanelModel()
    {
        look->job = 101;
        look->gender = 201;
        look->clothID = 61002;
        look->wingID = 37043;
    }
    void show()
    {
        slot->LoadClothModel(look);
        pass(0.5);
    }
};

TEST_F(PanelModel, LoadsOnlyWhatHasChangedAlsoInTheSameParameter)
{
    show();
    const Ref<Node> body = slot->modelInstance, weapon = slot->weaponModel;
    EXPECT_EQ(modelOf(weapon), "500021012");
    look->wingID = 37044;
    show();
    EXPECT_EQ(modelOf(slot->wingModel), "37044");
    // Only the wings differed, so body and weapon must still be the same nodes.
    EXPECT_TRUE(body && weapon);

    look->job = 102;
    look->lWeaponID = PlayerSculptParam::noWeapon;
    show();
    // The body's name does not depend on the job, so the dead reference is what shows that it was
    // loaded again. noWeapon really leaves the hand empty.
    EXPECT_FALSE(body || slot->weaponModel);
    EXPECT_EQ(modelOf(slot->modelInstance), "610020002");
}

TEST_F(PanelModel, ShowsTheLastOfTwoQuickRequests)
{
    slot->LoadClothModel(look);
    const auto wolf = make<PlayerSculptParam>();
    wolf->instanceID = 30002;
    // Asked for before the first model has been waited for. The clothes must neither win by
    // arriving late nor remain as a second child beside the wolf.
    slot->LoadOtherModel(wolf);
    pass(0.5);
    EXPECT_EQ(modelOf(slot->modelInstance), "30002");
    EXPECT_EQ(slot->modelScaleObj->childCount(), 1);
}

TEST_F(PanelModel, StandsAsThePanelsRowSaysForThePlayersJob)
{
    const auto setting = make<ui_model_settingDB>();
    setting->_modelScale = 150;
    setting->_modelPos = {1, 2, 3};
    setting->_jobModelSpecialPos = {{999, 0, 0}, {7, 7, 7}};
    setting->_jobModelSpecialScale = {110, 120};
    DisplayGround::systemModelSettingDic[555].set(0, setting);
    look->systemUId = 555;
    // Scales are percentages. Job 101 takes the second special entry, 120, as 1.2; job 103 has no
    // entry and falls back to the row's 150, as 1.5. The parameter keeps job 101 in both rounds,
    // so it is the hero's job that decides.
    for (const auto& [job, scale] : {std::pair(101, 1.2f), {103, 1.5f}}) {
        hero().mJob = job;
        show();
        EXPECT_FLOAT_EQ(slot->modelScaleObj->localScale().y, scale);
        EXPECT_EQ(slot->modelBaseObj->localPosition(), Vec3(1, 2, 3));
    }
}

TEST_F(PanelModel, GivesItsNumberBackWithItsNode)
{
    const int32_t number = slot->index;
    slot->LoadClothModel(look);
    // The node goes while its model may still be loading. The number was read beforehand, and the
    // next slot has to receive it again.
    destroy(slot->node());
    pass(0.5);
    EXPECT_EQ(UI3DModelMgr::instance()->Pool(Node::create("next", root))->index, number);
}

TEST_F(PanelModel, OfTheOwnCharacterFollowsHisChanges)
{
    // Nothing is loaded by hand here: the panel has to pick up the server's change of the hero by
    // itself.
    slot = open<UI3DModel>("figurepanel");
    part<sandbox::LooksServer>().dress(session(), 61002, -1, 37044);
    pass(1);
    EXPECT_THAT(modelOf(slot->modelInstance), testing::StartsWith("61002"));
    EXPECT_EQ(modelOf(slot->wingModel), "37044");
}

}
