/*
 * Dresses a figure on the map with body, weapon, wings and flying sword. The Dress methods note
 * the wanted id and start a load, and the matching OnLoad method drops an answer whose id is no
 * longer the noted one. Parts may arrive before the body: weapon and wings are then kept on the
 * figure until attachParts puts them on. A change of body follows the same path, as takeOffBody
 * first rescues the parts from the old one. After dressing, the pose is chosen anew from the
 * figure's state.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/overlay/player3d_buff_manager.h"
#include "actors/parts/player3d_weapon.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "protocol/records/character.h"
#include "tables/GodsSystemDB.h"
#include "tables/model_colliderDB.h"
#include "tables/mondefDB.h"
#include "tables/npcdefDB.h"
#include "world/map/current_map.h"

using InterMsg::InterGhost;

namespace {

constexpr int32_t mountModelType = 3;

Vec3 zoomed(int32_t percent)
{
    // 150 percent gives {1.5, 1.5, 1.5}.
    return Vec3{1, 1, 1} * (float(percent) / 100);
}

// Returns the height of the flying sword. It depends on the job and sex of the player's own
// character, also for other figures.
float flyingSwordHeight()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    const List<Text> heights = TableText::entries(Global::GetGlobalConfig("Feijian_gaodu"));
    // The list holds pairs, one for each job with an entry for each sex. Sex 1 and job 3 give 1 +
    // 3 * 2 = 7, the eighth entry.
    const int index = self ? self->mGender % 10 + self->mJob % 10 * 2 : -1;
    return index >= 0 && index < heights.size() ? float(StringExpand::BQToInt(heights[index])) : 0;
}

}

void Player3D::DressCloth(int32_t id)
{
    const Ref<GodsSystemDB> god = godRow();
    // A figure with a row in the gods table takes only the model of that row. An id of 0 leaves
    // the present body as it is.
    if (id == 0 || (god && id != god->_model_id))
        return;
    dressingClothId = id;
    const Model3DLoader::LoadModelCallBack done{this, &Player3D::OnLoadClothDone};
    // Gods and models of the mount type are loaded as plain parts, without job and sex.
    if (god || Global::GetModelType(id) == mountModelType)
        loadPart(id, done);
    else
        Model3DLoader::Instance()->LoadCloth(id, mGhostJob, mGender, ModelLayer::Game, done, id,
                                             mIsMain);
}

void Player3D::OnLoadClothDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingClothId))
        return;
    SceneNodeExpand::BQHide(objSubstitute);
    // The old body stays until the new one has arrived, so the figure isn't bare during the load.
    takeOffBody();
    saveClothMode = Model3DLoader::Clone(model, ModelLayer::Game, playerMountTf);
    saveClothMode->setLocalScale(GetClothScale());
    saveClothMode->setLocalPosition(GetModelForceHeight());
    ClothModleForceAngel = GetModelForceAngle();
    playerAnimator = saveClothMode->component<Player3DAnimator>();
    // Without an animator there are no points to fix parts to, so they stay aside and no pose is
    // set.
    if (!playerAnimator)
        return;
    initPart(playerAnimator);
    attachParts();
    AdjustAngle();
    takeUpPose();
    OnSettingPlayerActive();
    OnSettingPetLingchongActive();
}

// Removes the body, but keeps what it carries for the next one.
void Player3D::takeOffBody()
{
    // These hang on the body and would be destroyed along with it.
    for (const Ref<Node>& part : {objWing, objHuHuan, objFeijian, objBanner, objLingHuan})
        if (part)
            part->setParent(playerModelTransform);
    if (playerWeapon) {
        playerWeapon->ResetHand();
        keepAside(playerWeapon->node());
    }
    RelycleLeapTrailEffect();
    ResetSkillBone();
    RelycleSwimEffect();
    destroy(saveClothMode);
    playerAnimator = nullptr;
}

void Player3D::attachParts()
{
    if (objWing) {
        SetWingTransform(objWing, playerAnimator);
        // The wing object outlives DressWing(0), so the id has to tell whether it should be seen.
        objWing->setActive(!isDie && dressingWingId >= 1);
    }
    SetWeaponTransform(playerWeapon, playerAnimator);
    attachSoulRing();
    if (objLongShen && !objLongShen->active())  // the dragon god came before there was a body
        SetLongShenTransform(objLongShen, playerAnimator);
    if (objFeijian) {
        objFeijian->setParent(saveClothMode);
        // The sword stays hidden until SetLeap1FeijianState shows it.
        objFeijian->setActive(false);
    }
    if (objLingHuan && playerAnimator->petPolt1)
        Player3DModelUtil::hang(objLingHuan, playerAnimator->petPolt1);
    SetBannerPos();
    // The buffs still refer to the body that was just destroyed, so they are given the new one.
    if (buffParent)
        for (const Ref<Player3DBuff>& buff : buffParent->allBelow<Player3DBuff>(true))
            buff->SetBodyModel(saveClothMode);
}

void Player3D::attachSoulRing()
{
    // Both a new body and new wings lead here. A ring that already hangs on this body's waist is
    // left alone; takeOffBody has moved it away if the body is new.
    if (!objHuHuan || !playerAnimator || objHuHuan->parent() == playerAnimator->waistPoint)
        return;
    SetHunHuanTransform(objHuHuan, playerAnimator);
    objHuHuan->setActive(!isDie && dressingHunHuanId >= 1);
}

void Player3D::takeUpPose()
{
    // The order sets the priority: death comes before sitting, sitting before swimming, and idle
    // is what remains. A dead figure whose countdown is still at 1 or more is hidden instead of
    // lying down.
    if (isDie && mBossDieCountDown >= 1)
        saveClothMode->setActive(false);
    else if (isDie) {
        playerAnimator->QuickDie();
        playerAnimator->Die();
    } else if (mSittingState > 0 ||
               (mObjectType == InterGhost::GHOST_TYPE_MONSTER && IsHookMonster))
        playerAnimator->Sitting();
    else if (!CheckInSwim())
        ResetModelAnimation();
}

void Player3D::hideIfOwnerSwims()
{
    const Ref<InterGhost> ghost = world::record(mParam);
    // Without a record or a model for the owner, the figure stays as it is.
    const Ref<Player3D> owner = ghost ? world::model(uint32_t(ghost->mOwnerID)) : nullptr;
    if (!owner || !owner->isSwim)
        return;
    SetNameInfoShow(false);
    HideModel(false);
}

void Player3D::SetCollider(int32_t clothId)
{
    if (!capCollider)
        return;
    const auto& rows = JsonDB::model_colliderDBDict;
    // Row 0 serves cloths without a row of their own. If that is missing too, the fixed values
    // apply: height 200 around a centre at 100, which reaches from 0 to 200.
    const Ref<model_colliderDB> row = rows.get(clothId, rows.get(0));
    capCollider->radius = row ? float(row->_radius) : 50;
    capCollider->height = row ? float(row->_height) : 200;
    capCollider->centre = {0, row ? float(row->_centerY) : 100, 0};
}

Vec3 Player3D::GetClothScale() const
{
    if (mObjectType == InterGhost::GHOST_TYPE_MONSTER)
        return GetMonsterClothScale();
    return mObjectType == InterGhost::GHOST_TYPE_NPC ? GetNpcClothScale() : zoomed(100);
}

Vec3 Player3D::GetNpcClothScale() const
{
    const Ref<InterGhost> npc = world::record(mParam);
    // Without a record, as without a table row below, the NPC keeps its full size.
    if (!npc)
        return zoomed(100);
    LoggerHelper::Debug("测试idGetNpcClothScale------------------->>> " +
                        std::to_string(npc->mNpcDefId));
    const Ref<npcdefDB> row = JsonDB::Get_npcdefDB(npc->mNpcDefId);
    return zoomed(row ? row->_t_zoom : 100);
}

Vec3 Player3D::GetMonsterClothScale() const
{
    const Ref<mondefDB> row = monsterRow();
    return zoomed(row ? row->_t_zoom : 100);
}

Vec3 Player3D::GetModelForceHeight() const
{
    const Ref<mondefDB> row = monsterRow();
    // Only figures with a monster row are lifted; for others the height is 0.
    return {0, row ? float(row->_t_groundHeight) : 0, 0};
}

int32_t Player3D::GetModelForceAngle() const
{
    const Ref<mondefDB> row = monsterRow();
    return row ? row->_tpeffect_tp : 0;
}

// Makes the figure stand or ride at rest. A leap isn't interrupted, since only its landing frees
// the body again.
void Player3D::ResetModelAnimation()
{
    if (playerAnimator && IsLeapStageCount == 0)
        playerAnimator->ResetToIdle();
    if (wingAnimator)
        wingAnimator->ResetToIdle();
    if (mountAnimator && onMount)
        ModelUpMount();
}

Routine Player3D::DelayResetIdle()
{
    co_await seconds(0.5);
    // Checked after the wait, because the mount may be gone by then.
    if (mountAnimator)
        mountAnimator->node()->setActive(false);
}

void Player3D::DressWeapon(int32_t id)
{
    // For monsters -1 changes nothing, not even the noted id.
    if (id == -1 && mObjectType == InterGhost::GHOST_TYPE_MONSTER)
        return;
    dressingWeaponId = id;
    // An id of 0 starts no load, but since it has been noted, answers still under way no longer
    // match.
    if (id != 0)
        Model3DLoader::Instance()->LoadWeapon(id, mGhostJob, ModelLayer::Game,
                                              {this, &Player3D::OnLoadWeaponDone}, id, mIsMain);
}

void Player3D::OnLoadWeaponDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingWeaponId))
        return;
    // The old weapon is kept until its successor is here.
    if (playerWeapon)
        playerWeapon->discard();
    playerWeapon = Player3DWeapon::copyOf(model);
    SetWeaponTransform(playerWeapon, playerAnimator);
    playerWeapon->SetMainShader(mIsMain);
    playerWeapon->SetBodyShadow(true);
    AdjustAngle();
    // Going back to idle would break off the pose of a figure that is dead, sitting or a hook
    // monster.
    if (!isDie && mSittingState < 1 && !IsHookMonster)
        ResetModelAnimation();
    OnSettingWeapon();
    OnSettingWeaponActive();
}

void Player3D::SetWeaponTransform(const Ref<Player3DWeapon>& weapon,
                                  const Ref<Player3DAnimator>& body)
{
    if (!weapon)
        return;
    // An answer can come while the figure is being destroyed; the weapon is then given up at once.
    if (node()->dying())
        weapon->discard();
    else if (body && (body->weaponLPoint || body->weaponRPoint))
        Player3DModelUtil::SetWeapon(weapon->node(), body->node(), mGhostJob);
    else
        Player3DModelUtil::hang(weapon->node(), playerRoot)->setActive(false);
}

void Player3D::DressWing(int32_t id)
{
    // Taking wings off only hides them. The noted 0 also turns away wings that are still loading.
    if (id < 1) {
        dressingWingId = 0;
        ShowWing(false);
    } else if (mayWearWing(id)) {
        dressingWingId = id;
        loadPart(id, {this, &Player3D::OnLoadWingDone});
    }
}

void Player3D::ShowWing(bool isShow)
{
    showUnlessCovered(objWing, isShow);
}

void Player3D::OnLoadWingDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingWingId))
        return;
    destroy(objWing);
    objWing = Model3DLoader::Clone(model, ModelLayer::Game);
    SetWingTransform(objWing, playerAnimator);
    wingAnimator = wingAnimatorOf(objWing);
    // Wings without an animator stay where they were placed, but the steps below are skipped.
    if (!wingAnimator)
        return;
    initPart(wingAnimator);
    if (isDie)
        objWing->setActive(false);
    else if (mSittingState < 1 && !IsHookMonster)
        ResetModelAnimation();
    OnSettingPlayerActive();
    OnSettingPetLingchongActive();
    attachSoulRing();
}

Ref<Player3DAnimator> Player3D::wingAnimatorOf(const Ref<Node>& wing)
{
    const auto animator = wing->component<Player3DAnimator>();
    if (!animator)
        LoggerHelper::Error(">>>>>翅膀物体:" + wing->name() + " 没有设置控制器");
    return animator;
}

// Decides what becomes of the wings: destroyed with a dying figure, fixed to the body, or kept
// aside until attachParts calls this again with a body.
void Player3D::SetWingTransform(const Ref<Node>& wing, const Ref<Player3DAnimator>& body)
{
    if (!wing)
        return;
    if (node()->dying())
        destroy(wing);
    else if (body)
        Player3DModelUtil::SetWing(wing, body, mGhostJob);
    else
        keepAside(wing);
}

void Player3D::LoadFeijian()
{
    // An empty name in the configuration means that no sword is loaded.
    if (const Text name = Global::GetGlobalConfig("Feijian_model"); !name.empty())
        Model3DLoader::Instance()->LoadOther(name, ModelLayer::Game,
                                             {this, &Player3D::OnLoadFeijianDone}, name, mIsMain);
}

void Player3D::OnLoadFeijianDone(const Ref<Node>& model)
{
    // A sword that arrives without a body is dropped. objFeijian doesn't change then, so if it is
    // still empty, the next SetLeap1FeijianState loads again.
    if (!model || !playerAnimator)
        return;
    destroy(objFeijian);
    objFeijian = Player3DModelUtil::hang(Model3DLoader::Clone(model, ModelLayer::Game),
                                         playerAnimator->node());
    objFeijian->setLocalPosition({0, flyingSwordHeight(), 0});
    objFeijian->setActive(false);
}

void Player3D::SetLeap1FeijianState(bool show)
{
    // The sword is loaded when first asked for. One that arrives later comes hidden, and the next
    // call with true shows it.
    if (!objFeijian)
        LoadFeijian();
    if (objFeijian)
        objFeijian->setActive(show);
}
