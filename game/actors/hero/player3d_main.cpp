/*
 * Starts the hero and drives him from frame to frame. onStart connects him to the events of the
 * server and the client, and their handlers partly lie in the hero's other sources. Each frame
 * then continues his path, checks whether a chase has become pointless, updates the remembered
 * target and shortens the drawn route, before Player3D does its own share. Leaps and the level-up
 * effect are started from outside.
 */
#include "actors/hero/player3d_main.h"

#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/hero/hero_in_dungeon.h"
#include "actors/materials/material_changers.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/scene/transform_helpers.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "messages/WeddingParty.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "tasks/xml_data_parse.h"
#include "world/camera/camera_shake.h"
#include "world/map/display_map.h"

using InterMsg::InterProtocol;

// Adds the projector of shadows to the hero. It serves all the bodies around him.
static void addShadowProjector(const Ref<Node>& hero)
{
    // Without the blueprint the hero simply starts with no projector.
    const Ref<Node> blueprint = builtin<Node>("ProjectShadow");
    if (!blueprint)
        return;
    const Ref<Node> projector = instantiate(blueprint, hero);
    projector->setLocalPosition({-83, 590, 26});
    projector->component<ProjectorShadow>()->SetRotate(60, 270, 180);
}

void Player3DMain::onStart()
{
    fbNavigate = make<Player3DFBNavigate>();
    fbNavigate->Init(this);
    if (const Ref<Node> game = findNode("Game"))
        _hookController = game->component<HookController>();
    listen(InterProtocol::S_C_Group_Update_Follow_OBJ_ID, &Player3DMain::OnFollowTarget);
    listen(LocalMsgType::FOLLOWTARGETMOVE, &Player3DMain::OnFollowTargetMove);
    listen(LocalMsgType::END_MAP_LOADING, &Player3DMain::PlayTPEffect);
    listen(LocalMsgType::FLY_BEFORE_CHECK_RESULT, &Player3DMain::OnFlyChecked);
    listen(InterProtocol::cNotifyMapEnter, &Player3DMain::OnMapEnter);
    listen("WeddingPanelLogic_UPDATE_FOLLOW_DATA", &Player3DMain::OnCruiseInfo);
    // This routine loops without end, so it is started once here and not at each change of leader.
    startRoutine(askForLeader());
    addShadowProjector(node());
    Player3D::onStart();
}

void Player3DMain::onFrame()
{
    if (mFinding)
        DoFindRoad();
    giveUpChase();
    rememberTarget();
    passRoutePoint();
    Player3D::onFrame();
}

void Player3DMain::InnerDestroy()
{
    // The listeners go first, so that no event reaches a hero who is already being taken down.
    unlistenAll();
    Player3D::InnerDestroy();
}

// The header also declares Walk with one argument, which hides the base class's overloads. This
// override keeps the form with three arguments callable on a Player3DMain.
void Player3DMain::Walk(int32_t dir, int32_t nx, int32_t ny)
{
    Player3D::Walk(dir, nx, ny);
}

void Player3DMain::Run(int32_t dir, int32_t nx, int32_t ny)
{
    Player3D::Run(dir, nx, ny);
}

int32_t Player3DMain::GetAngleForServer() const
{
    // The server's angle is a quarter turn ahead of the client's: 30 here becomes 120 there.
    return toInt(Player3DMoveUtil::FormatAngle(float(GetAngleForClient() + 90)));
}

// An angle that was set as a rotation comes back slightly below its whole degree.
int32_t Player3DMain::GetAngleForClient() const
{
    // For example, 89.995 becomes 90.005, which still gives 90 when the fraction is cut off.
    return toInt(Player3DMoveUtil::FormatAngle(Player3D::GetAngleForServer() + 0.01f));
}

void Player3DMain::PlayerLeap(const Ref<UseSkillParam>& usp, const Ref<jumpmapDB>& jumpmapdb)
{
    DownMount3D(true);
    // A stage other than 0 means that a leap is in progress, and a second one mustn't reset its
    // data.
    if (IsLeapStageCount != 0)
        return;
    StopMove();
    StopAutoMove();
    itemdata = jumpmapdb;
    itemdataIndex = 0;
    playLeap(usp, {this, &Player3D::OnLeapCallBack});
}

void Player3DMain::PlayLevelUpEffect()
{
    constexpr int32_t levelUpShake = 21;
    // The effect is loaded once and then shown again at later levels.
    if (mLevelUpEffect)
        SceneNodeExpand::BQHideShow(mLevelUpEffect);
    else
        SkillEffect3DLoader::Instance()->LoadEffect("effect3dlevelup",
                                                    {this, &Player3DMain::OnLoadLevelUpEffectDone});
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "upgradeLevel", true);
    CameraShakeEffectManager::Instance().DoShake(levelUpShake,
                                                 CameraShakeEffectManager::mainCamera);
}

void Player3DMain::OnLoadLevelUpEffectDone(const Value& effect)
{
    // A second level-up may ask for the effect before the first load is done. Only the first
    // result is kept, so the hero doesn't carry two.
    if (effect && !mLevelUpEffect)
        mLevelUpEffect =
            Player3DModelUtil::hang(instantiate(effect.to<Ref<Node>>()), playerModelTransform);
}

void Player3DMain::UpdateActionEnd()
{
    if (mFinding)
        DoFindRoad();
    // A joystick that is still held carries him on. A negative mRundir stands for no direction,
    // and Walk does nothing unless he is idle.
    if (XmlDataParse::JoystickDown && DisplayMap::mRundir >= 0)
        Walk(DisplayMap::mRundir);
}

void Player3DMain::OnMapEnter()
{
    hasFirstKillInThisMap = false;
}

// Lets auto-combat look for a target again, if the hero has been running for a while although his
// monster is beside him.
void Player3DMain::giveUpChase()
{
    constexpr float patience = 2;  // seconds
    if (DisplayMap::mAutoFightState == DisplayMap::notFighting && !DisplayMap::mOneAttack)
        return;
    // Only unbroken running counts: a single frame in another state starts the time again from 0.
    if (!IsState(Player3DAnimator::STATE_RUN)) {
        attackTime = 0;
        return;
    }
    // The time is unscaled, so slow motion doesn't lengthen the wait. Once it has reached 2
    // seconds it stays there, and the checks below are repeated each frame until they succeed or
    // he stops running.
    if (attackTime < patience) {
        attackTime += Clock::unscaledFrameTime();
        return;
    }
    const auto monster = mAttackTarget.as<Player3D>();
    if (!monster || monster->mObjectType != InterMsg::InterGhost::GHOST_TYPE_MONSTER ||
        monster->IsState(Player3DAnimator::STATE_DIE) ||
        !monster->isWithin(1, mLogicPositionX, mLogicPositionY))
        return;
    // Only the path ends here. The target stays set, and mStartFindTarget asks auto-combat to
    // search.
    StopAutoGotoLogic();
    DisplayMap::mStartFindTarget = true;
    DisplayMap::mIsPickUpItem = false;
    attackTime = 0;
}

// Shortens the way that the area map draws, as the hero walks along it.
void Player3DMain::passRoutePoint()
{
    constexpr float reach = 64;
    const List<Vec2>& route = DisplayMap::mNpcMapLinePosList;
    // At most one point goes per frame, the first within reach, and the loop ends with the removal
    // because the indices have shifted. Rows of cells count downwards while the hero's y grows
    // upwards, so his y is added, not subtracted: for a point at 640 he stands at -640, and the
    // sum is 0.
    for (int i = 0; i < route.size(); ++i)
        if (const Vec2 point = route[i] * DisplayMap::cellSize;
            std::abs(point.x - GetRealX()) <= reach && std::abs(point.y + GetRealY()) <= reach)
            return route.removeAt(i);
}
