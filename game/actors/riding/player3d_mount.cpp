#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d_mount.h"
#include "assets/pools/pool_manager.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/GodsSystemDB.h"
#include "tables/mounting_yDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

namespace {

constexpr int32_t usualSeatHeight = 80;  // at this height a rider sits right on the mount's point
constexpr Vec3 runUp{0, 0, 500};         // the way that a mount runs when it comes or goes

// Returns whether the player has asked for the mount himself. Then the hero's mount runs in or
// away, instead of coming or going at once.
bool isPressed(const Player3D& rider)
{
    return rider.mIsMain && Global::uiMsgReceive && Global::uiMsgReceive->isClickHandleCtrlMount;
}

bool takePress(const Player3D& rider)
{
    return rider.mIsMain && Global::uiMsgReceive &&
           std::exchange(Global::uiMsgReceive->isClickHandleCtrlMount, false);
}

bool forbidsRiding(const Ref<GodsSystemDB>& god)
{
    constexpr int32_t mountKey = 200;
    if (god)
        for (const DBVector2& part : god->_model)
            if (part._key == mountKey)
                return part._value == 0;
    return false;
}

bool isHeroBusy()
{
    return DisplayMap::mIsCollecting || DisplayMap::mIsSitting ||
           DisplayMap::mAutoFightState == DisplayMap::hooking ||
           DisplayMap::mAutoFightState == DisplayMap::fightingTarget ||
           (DisplayMap::mTarget && DisplayMap::mTarget->IsWeddingPartyFollowMode());
}

void setGallop(const Ref<Player3DAnimator>& mount, bool runs)
{
    if (mount && mount->animator)
        mount->animator->setBool(Player3DAnimator::RUN_HASH, runs);
}

}

void Player3D::DressMount(int32_t id)
{
    dressingMountId = id;
    if (id == 0)
        DownMount3D(false);
    else
        loadPart(id, {this, &Player3D::OnLoadMountDone});
}

void Player3D::OnLoadMountDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingMountId))
        return;
    if (!mountAnimator || curMountId != dressingMountId) {
        endMountTweens();
        if (mountAnimator)
            destroy(mountAnimator->node());
        const Ref<Node> mount = Player3DModelUtil::hang(
            Model3DLoader::Clone(model, ModelLayer::Game), playerModelTransform);
        mountAnimator = mount->component<Player3DAnimator>();
        if (!mountAnimator)
            mountAnimator = mount->add<Player3DAnimator>();
        initPart(mountAnimator);
    }
    if (playerAnimator)
        TransformUtil::SetEulerAnglesY(mountAnimator->node(), GetAngleForServer());
    curMountId = dressingMountId;
    mountHeight = DisplayGround::GetMountingY(curMountId, mGender);
    const Ref<mounting_yDB> row = JsonDB::mounting_yDBDict.get(curMountId);
    mountAniType = row ? row->_cutscene_type : 0;
    mountAniFlyType = row ? row->_mount_fly_type : 0;
    OnLoadMountDone_OtherPlayerUpMountFunc(curMountId);
    OnSettingPlayerActive();
    OnSettingPetLingchongActive();
}

void Player3D::OnLoadMountDone_OtherPlayerUpMountFunc(int32_t id)
{
    if (id == 0 || !CheckCanMount())
        return DownMount3D(false);
    if (!onMount)
        endMountTweens();  // the mount may be running away, and is called back
    UpMount3D();
}

bool Player3D::IsOnMount() const
{
    return onMount;
}

bool Player3D::CheckCanMount() const
{
    if (isDie || forbidsRiding(godRow()) || IsLeap || leapNext ||
        (playerAnimator && playerAnimator->IsInFightAni()) || (mIsMain && isHeroBusy()))
        return false;
    if (isSwim)
        return mShipId > 0 && dressingMountId == mShipId;
    if (const Ref<InterMsg::InterMap> map = world::map(); map && map->mNotmount != 0)
        return false;
    return forceMountId == checkForceDressID || forceMountId > 0;
}

// Mounts the figure. The hero mounts first, and then the server names his mount. Other figures ride
// the mount that the server has named.
bool Player3D::UpMount3D()
{
    if (isOnMounting)
        return true;
    const bool hasMount =
        mIsMain ? world::self() && world::self()->HasMountAvata() : dressingMountId != 0;
    if (!hasMount || !CheckCanMount())
        return false;
    if (std::exchange(onMount, true)) {
        ModelUpMount();
        return true;
    }
    if (world::isSelf(mParam))
        playUpMountEffect();
    ModelUpMount();
    MountFlyAnim();
    if (mIsMain) {
        SkillUtil::bestSkillIndex = -1;
        tellMountStatus();
    }
    return true;
}

void Player3D::playUpMountEffect()
{
    const Ref<Node> pooled = PoolManager::Instance()->Spawn(SkillEffect3DMount::pool);
    const auto effect = pooled ? pooled->component<SkillEffect3DMount>() : nullptr;
    if (!effect)
        return;
    AddUpMountSkillCache(effect);
    const auto cast = make<Eff>();
    cast->ownerID = mParam;
    effect->Init(cast);
    effect->Play();
}

// Seats the figure on its mount. It stays on foot until the mount has loaded; then this is called
// again.
void Player3D::ModelUpMount()
{
    if (!mountAnimator)
        return;
    UpMountAni(playerAnimator);
    UpMountAni(playerMirrorAnimator);
    OnSettingWeaponActive();
    mountAnimator->node()->setActive(true);
}

void Player3D::UpMountAni(const Ref<Player3DAnimator>& rider)
{
    if (!rider)
        return;
    rider->SetMountAniIndex(mountAniType, isPressed(*this) ? mountAniFlyType : -1);
    rider->UpMount();
}

void Player3D::MountFlyAnim()
{
    // The player's press is used up here, even if the mount hasn't loaded. Else the mount would run
    // away at the next dismount, which may come from a blow.
    const bool comesRunning = takePress(*this);
    if (!onMount || !mountAnimator || !mountAnimator->mountPoint)
        return;
    isOnMounting = comesRunning && (playerMountTf || playerMountTf2);
    const float duration = isOnMounting ? moutFlyTime : 0;
    takeSeat(playerMountTf, mountAnimator->mountPoint1, duration);
    takeSeat(playerMountTf2, mountAnimator->mountPoint2, duration);
    const Ref<Node> figure = mountFigure();
    if (!isOnMounting || !figure)
        return;
    const Vec3 home = figure->localPosition();
    figure->setLocalPosition(home - runUp);
    setGallop(mountAnimator, true);
    Tweens::moveLocal(figure, home, moutFlyTime)->onComplete({this, [this] {
                                                                  setGallop(mountAnimator, false);
                                                              }});
}

void Player3D::UpdateMountPos()
{
    if (!onMount || !mountAnimator || !mountAnimator->mountPoint)
        return;
    takeSeat(playerMountTf, mountAnimator->mountPoint1, 0);
    takeSeat(playerMountTf2, mountAnimator->mountPoint2, 0);
}

void Player3D::takeSeat(const Ref<Node>& seat, const Ref<Node>& pointForTwo, float seconds)
{
    if (!seat)
        return;
    const Ref<Node> point =
        IsDoubleMountMode() && pointForTwo ? pointForTwo : mountAnimator->mountPoint;
    Vec3 place = seat->parent()->toLocal(point->position());
    if (mountHeight > 0)
        place.y += float(mountHeight - usualSeatHeight);
    if (!isOnMounting)
        return seat->setLocalPosition(place);
    Tweens::moveLocal(seat, place, seconds)->onComplete({this, [this] { isOnMounting = false; }});
}

void Player3D::DownMount3D(bool forceDown)
{
    if (isOnMounting && !forceDown)
        return;
    endMountTweens();
    if (!std::exchange(onMount, false)) {
        if (mountAnimator)
            mountAnimator->node()->setActive(false);
        return;
    }
    guard("a dismount", [this] {
        sendMountAway();
        leaveSaddle();
    });
    if (mIsMain)
        tellMountStatus();
}

void Player3D::sendMountAway()
{
    const Ref<Node> figure = mountFigure();
    if (!takePress(*this) || !figure) {
        if (mountAnimator)
            mountAnimator->node()->setActive(false);
        return;
    }
    isOnMounting = true;
    setGallop(mountAnimator, true);
    const Vec3 home = figure->localPosition();
    const auto gone = [this, figure, home] {
        setGallop(mountAnimator, false);
        mountAnimator->node()->setActive(false);
        figure->setLocalPosition(home);
        isOnMounting = false;
    };
    Tweens::moveLocal(figure, home + runUp, moutFlyTime)->onComplete({this, gone});
}

void Player3D::leaveSaddle()
{
    if (playerMountTf)
        playerMountTf->setLocalPosition({});
    OnSettingWeaponActive();
    if (!playerAnimator)
        return;
    if (mIsMain || (DisplayMap::mTarget && DisplayMap::mTarget->mDoubleMountMain == this))
        Global::CancelDoubleMount();
    if (playerAnimator->animator)
        playerAnimator->animator->setInt(Player3DAnimator::MOUNT_FLY_INDEX_HASH, -1);
    playerAnimator->ResetToIdle();
    playerAnimator->DownMount();
    SetSwimEffect(true, 0);
}

// Ends the run of a mount at once. The mount then stands where its run would have ended, and the
// seats stay where they are.
void Player3D::endMountTweens()
{
    if (!std::exchange(isOnMounting, false))
        return;
    Tweens::kill(playerMountTf);
    Tweens::kill(playerMountTf2);
    if (const Ref<Node> figure = mountFigure())
        Tweens::complete(figure);
}

// Tells the server and the interface whether the hero rides. The effects of his buffs would stay on
// the ground, so they are hidden during a ride.
void Player3D::tellMountStatus()
{
    if (Global::mInterClient)
        Global::mInterClient->OperatorMount(onMount ? 1 : 2, 0);
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_MAIN_PLAYER_MOUNT_STATUS, onMount);
    if (buffParent)
        buffParent->setActive(!onMount);
}

// Returns the part of the mount's model that runs in and away.
Ref<Node> Player3D::mountFigure() const
{
    return mountAnimator && mountAnimator->node()->childCount() > 0
               ? mountAnimator->node()->child(0)
               : nullptr;
}
