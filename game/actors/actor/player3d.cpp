/*
 * Holds the life of a figure on the map, from its creation to the return of its effects, and
 * answers what it may do at the moment. onCreate prepares the managers and listeners, and onStart
 * adds the substitute model, the shadow and the collider. After that onFrame moves and draws the
 * figure, while onFixedFrame carries out dashes and leaps. The Can methods join two sources: the
 * animator, which may not have loaded yet, and the flags set by buffs. onDestroy returns or
 * destroys what the figure has gathered.
 */
#include "actors/actor/player3d.h"

#include "actors/animation/player3d_animator.h"
#include "actors/effects/swim_effect_control.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/overlay/player3d_buff_manager.h"
#include "actors/overlay/player3d_text_manager.h"
#include "actors/parts/player3d_hand_point_base.h"
#include "actors/parts/player_totem.h"
#include "actors/skill_effects/skill_effect3d_mount.h"
#include "actors/skill_effects/skill_effect_bone_base.h"
#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/base/clock.h"
#include "engine/scene/collider.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

void giveBack(Ref<Node>& effect, const Text& pool)
{
    // The field is emptied before the node goes back, so a second call finds nothing and can't
    // return the same node twice.
    if (const Ref<Node> taken = std::exchange(effect, nullptr))
        PoolManager::Instance()->Recycle(pool, taken);
}

}

Player3D::Player3D()
    : playerTextManager(make<Player3DTextManager>()), playerBuffManager(make<Player3DBuffManager>())
{
}

void Player3D::onCreate()
{
    time = Clock::realTime();
    playerTextManager->Init(this);
    playerBuffManager->Init(this);
    mNeedUpdate = mNeedPostRender = true;
    setCurrentAction(PLAYER_ACTION_IDLE);
    listen(LocalMsgType::SETTING_PLAYER_ACTIVE, &Player3D::OnPlayerLimitChanged);
    listen(LocalMsgType::SETTING_PET_ACTIVE, &Player3D::OnSettingPetLingchongActive);
    listen(InterMsg::InterProtocol::cResChangeAttackMode, &Player3D::OnResChangeAttacMode);
}

void Player3D::onStart()
{
    InitObjSubstitute();
    InitShadow();
    InitCollider();
}

void Player3D::onFrame()
{
    // Only drawing depends on the displayed part of the map. Movement and the check for swimming
    // go on outside it.
    if (DisplayGround::isInMap(mPixelPositionX(), mPixelPositionY()))
        render();
    // The figure moves first, so that the shadow and the mount are placed by its new position.
    MoveImpl();
    UpdateShadow();
    if (!isOnMounting)
        UpdateMountPos();
    CheckInSwim();
}

void Player3D::onFixedFrame()
{
    // While the mount is running in or away, dashes and leaps stand still.
    if (isOnMounting)
        return;
    // Any type but 0 is flown as a leap; 0 is a plain dash.
    if (quickMoveType != 0)
        QuickMoveLeapImpl();
    else
        QuickMoveImpl();
}

void Player3D::onDestroy()
{
    // Subclasses can override this. It runs first, while the parts and effects of the figure are
    // still there.
    InnerDestroy();
    unlistenAll();
    ReleaseShadow();
    // These fly beside the figure, so they are destroyed one by one here.
    for (const Ref<Node>& companion : {objTuTeng, objYinJi, objExpGuard, objReduceGuard,
                                       objPhantomGhost, objPhantomGhostReviveEffect})
        destroy(companion);
    ResetUpMountEffect();
    RelycleBossFootCricle();
    RelycleRefershMonsterEff();
    RelycleBaokaiEffect();
    RelycleLeapTrailEffect();
    RelycleSwimEffect();
    ResetSkillBone();
    // The id of the node names the figure here, as it does in SetNameInfoShow.
    MsgDispatch::SendMsg(LocalMsgType::DESTROY_SCENE_PLAYER_HEAD_INFO, node()->instanceId());
}

void Player3D::Init()
{
    mMofadunbegin = false;
}

void Player3D::InnerDestroy() {}

void Player3D::forceUpdateTf()
{
    if (objPhantomGhost)
        if (const auto follower = objPhantomGhost->component<PlayerTuTeng>())
            follower->AutoFly();
}

int32_t Player3D::CurrentAction() const
{
    return mCurrentAction;
}

void Player3D::setCurrentAction(int32_t action)
{
    // A number outside the list becomes idle: 10 is kept, but 11 and -1 turn into 0.
    mCurrentAction = action >= 0 && action < PLAYER_ACTION_COUNT ? action : PLAYER_ACTION_IDLE;
}

bool Player3D::NoAnimator() const
{
    return !playerAnimator;
}

bool Player3D::IsState(int32_t state) const
{
    // Without an animator no state applies, so the answer is false. CanUseSkill does the same,
    // which keeps a figure from casting before its body has loaded.
    return playerAnimator && playerAnimator->IsStateTag(state);
}

bool Player3D::CanUseSkill() const
{
    return playerAnimator && playerAnimator->CanUseSkill();
}

bool Player3D::CanAnimatorMove() const
{
    // Here a missing animator counts as yes, so a figure can walk before its body has loaded.
    // IsComboSkill also answers yes then.
    return !playerAnimator || playerAnimator->CanMove();
}

bool Player3D::IsComboSkill() const
{
    return !playerAnimator || playerAnimator->IsComboSkill();
}

bool Player3D::CanBuffMove() const
{
    return !buffCanNotMove;
}

bool Player3D::CanBuffSkill() const
{
    return !buffCanNotSkill;
}

bool Player3D::CanBuffAttack() const
{
    return !buffCanNotAttack;
}

bool Player3D::CanBuffJump() const
{
    return !buffCanNotJump;
}

bool Player3D::CanMove() const
{
    // Both must agree: a buff can hold a figure whose animation would let it go, and the other way
    // round.
    return CanBuffMove() && CanAnimatorMove();
}

bool Player3D::IsBoss() const
{
    return CheckFuncHelper::CheckBinary(mTeXiao(), 1);
}

void Player3D::SetNameInfoShow(bool isShow)
{
    MsgDispatch::SendMsg(LocalMsgType::SHOW_SCENE_PLAYER_HEAD_INFO,
                         ValueMap{{"show", isShow}, {"instanceID", node()->instanceId()}}, true);
}

Ref<InterGhost> Player3D::record() const
{
    // The result is tested for null by godForm and pet, and new callers should do the same.
    return mIsMain ? Ref<InterGhost>(world::self()) : world::record(mID);
}

void Player3D::AddSkillBoneCache(const Ref<SkillEffectBoneBase>& item)
{
    // Each effect is kept once, so that ResetSkillBone doesn't reset it twice.
    if (item && !SkillBoneCache.contains(item))
        SkillBoneCache.add(item);
}

void Player3D::RemoveSkillBoneCache(const Ref<SkillEffectBoneBase>& item)
{
    SkillBoneCache.remove(item);
}

void Player3D::ResetSkillBone()
{
    // The list is swapped for an empty one first. If an effect takes itself out through
    // RemoveSkillBoneCache meanwhile, the list that is being walked doesn't change.
    for (const Ref<SkillEffectBoneBase>& bone : std::exchange(SkillBoneCache, {}))
        if (bone) {
            bone->ToHide();
            bone->ResetBone(false);
        }
}

void Player3D::AddUpMountSkillCache(const Ref<SkillEffect3DMount>& item)
{
    if (item && !UpMountSkillCache.contains(item))
        UpMountSkillCache.add(item);
}

void Player3D::RemovUpMountSkillCache(const Ref<SkillEffect3DMount>& item)
{
    UpMountSkillCache.remove(item);
}

void Player3D::ResetUpMountEffect()
{
    // Emptied before the walk for the same reason: RecycleSelf may then call
    // RemovUpMountSkillCache without harm to the loop.
    for (const Ref<SkillEffect3DMount>& effect : std::exchange(UpMountSkillCache, {}))
        if (effect)
            effect->RecycleSelf();
}

void Player3D::RelycleBossFootCricle()
{
    giveBack(bossEffect, "BossFootCirclePool");
}

void Player3D::RelycleRefershMonsterEff()
{
    // The pool's name is kept beside the effect, and must not change while the effect is out.
    giveBack(refreshMonsterEffect, refreshMonsterPoolName);
}

void Player3D::RelycleBaokaiEffect()
{
    giveBack(baokaiEffect, "BaoKaiEffPool");
}

void Player3D::RelycleLeapTrailEffect()
{
    // The hands belong to the trail effect, so they are reset before its node goes back to the
    // pool.
    if (const auto hands = std::exchange(Player3DHandPointBaseScript, nullptr))
        hands->ResetHand();
    giveBack(LeapTrailEffectObj, "JumpTrailEffectPool");
}

void Player3D::RelycleSwimEffect()
{
    // The control gives the ripple back by itself. The node is therefore only forgotten below, and
    // not returned a second time.
    if (const auto ripple = std::exchange(swimEffectControl, nullptr))
        ripple->Relycle();
    SwimEffectObj = nullptr;
}

bool Player3D::isPlayer() const
{
    return mObjectType == InterGhost::GHOST_TYPE_THIS ||
           mObjectType == InterGhost::GHOST_TYPE_PLAYER;
}

Ref<mondefDB> Player3D::monsterRow() const
{
    const Ref<InterGhost> ghost = world::record(mParam);
    // The result is null if the server has told nothing of the figure, or if its type is 0.
    return ghost && ghost->mMonsterTypeID != 0 ? JsonDB::Get_mondefDB(ghost->mMonsterTypeID)
                                               : nullptr;
}

Ref<GodsSystemDB> Player3D::godRow() const
{
    // Form 0 means that the figure has its own body, so no row is looked up.
    return godForm() > 0 ? JsonDB::Get_GodsSystemDB(godForm()) : nullptr;
}

int32_t Player3D::godForm() const
{
    const Ref<InterGhost> ghost = record();
    return ghost ? ghost->mBodyId : 0;
}

Ref<Player3D> Player3D::pet() const
{
    const Ref<InterGhost> ghost = record();
    // The result is null without a record or a pet id, and world::model is asked only when there
    // is one.
    return ghost && ghost->mPetID != 0 ? world::model(ghost->mPetID) : nullptr;
}

void Player3D::InitObjSubstitute()
{
    if (Global::netload && playerRoot)
        Global::netload->LoadGameAsset("model_loading", {this, &Player3D::OnLoadObjSubstituteDone},
                                       {}, "model3dpre", false, true,
                                       Model3DLoader::Source::BQLOCALASSET);
}

void Player3D::OnLoadObjSubstituteDone(const Value& asset)
{
    objSubstitute = Model3DLoader::Clone(asset.to<Ref<Node>>(), ModelLayer::Game);
    if (!objSubstitute)
        return;
    Player3DModelUtil::hang(objSubstitute, playerRoot);
    // The body may have loaded sooner than this substitute. So it is shown only for a living
    // figure that either has no body yet or is hidden; with a visible body it stays off.
    objSubstitute->setActive(!isDie && (!saveClothMode || isHide));
}

// The body may have been put on before this first frame, when there was no collider yet. So the
// collider gets its size here.
void Player3D::InitCollider()
{
    capCollider = node()->component<CapsuleCollider>();
    // A collider from the template is used again, and one is added only if there is none.
    if (!capCollider)
        capCollider = node()->add<CapsuleCollider>();
    SetCollider(dressingClothId);
}

// Applies a new limit on the players that are shown. The corpse of a player who has left is
// skipped, since it would take the place of another.
void Player3D::OnPlayerLimitChanged()
{
    // The map must still hold this very figure under its id. For a corpse left behind, the lookup
    // gives another object or none.
    if (world::object(mParam).get() == this)
        OnSettingPlayerActive();
}
