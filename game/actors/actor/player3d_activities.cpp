/*
 * Switches a figure between collecting, sitting and swimming, and shows the effects that belong to
 * them. Each begin or end method changes its flag first and then calls OnSettingWeaponActive.
 * Effects are loaded with a callback that hangs a copy of the asset on the figure; the collecting
 * effects keep that copy in a field, so a later start only shows it again. CheckInSwim picks
 * BeginSwim or EndSwim by the cell under the figure, and both can reach the mount code, since a
 * ship is worn as a mount.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/swim_effect_control.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "assets/pools/pool_manager.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "protocol/records/ghost.h"
#include "tables/mondefDB.h"
#include "world/map/display_map.h"

namespace {

Ref<Node> copyBelow(const Value& asset, const Ref<Node>& parent)
{
    return Player3DModelUtil::hang(Model3DLoader::Clone(asset.to<Ref<Node>>(), ModelLayer::Game),
                                   parent);
}

// Sets the same local scale on every descendant; the node passed in keeps its own.
void scaleAllBelow(const Ref<Node>& node, float scale)
{
    for (const Ref<Node>& child : node->children()) {
        child->setLocalScale({scale, scale, scale});
        scaleAllBelow(child, scale);
    }
}

}

void Player3D::BeginCollect()
{
    DownMount3D(false);
    if (playerAnimator)
        playerAnimator->BeginCollect();
    mIsCollect = true;
    OnSettingWeaponActive();
    if (collectingEffect)
        collectingEffect->setActive(true);
    else
        SkillEffect3DLoader::Instance()->LoadEffect("playercollect_effect",
                                                    {this, &Player3D::LoadCollectEffectDone});
}

void Player3D::LoadCollectEffectDone(const Value& asset)
{
    // Two loads can be under way if BeginCollect runs again before the first one is done. The copy
    // that came first stays and the second result is dropped.
    if (!asset || collectingEffect)
        return;
    collectingEffect = copyBelow(asset, playerModelTransform);
    if (isSwim)
        collectingEffect->setLocalPosition({0, -68, -12});
    // The load may finish after EndCollect. The copy is then made hidden and waits for the next
    // BeginCollect.
    collectingEffect->setActive(mIsCollect);
}

void Player3D::EndCollect()
{
    if (playerAnimator)
        playerAnimator->EndCollect();
    mIsCollect = false;
    OnSettingWeaponActive();
    SceneNodeExpand::BQHide(collectingEffect);
}

void Player3D::ShowPlantCollectingEffect()
{
    if (collectingPlantEffect)
        collectingPlantEffect->setActive(true);
    else if (const Text name = GetModelPlantCollectingEffectName(); !name.empty())
        SkillEffect3DLoader::Instance()->LoadEffect(name,
                                                    {this, &Player3D::LoadCollectingEffectDone});
}

void Player3D::LoadCollectingEffectDone(const Value& asset)
{
    if (!asset || collectingPlantEffect)
        return;
    collectingPlantEffect = copyBelow(asset, playerModelTransform);
    collectingPlantEffect->setLocalPosition(GetModelForceHeight());
    collectingPlantEffect->setLocalEuler({0, float(GetModelForceAngle()), 0});
    collectingPlantEffect->setLocalScale(GetMonsterClothScale());
}

void Player3D::HidePlantCollectingEffect()
{
    SceneNodeExpand::BQHide(collectingPlantEffect);
}

// A figure without a table row gives an empty name, for which ShowPlantCollectingEffect loads
// nothing.
Text Player3D::GetModelPlantCollectingEffectName() const
{
    const Ref<mondefDB> row = monsterRow();
    return row ? row->_plant_collecting_effect : Text();
}

void Player3D::ShowPlantEffect()
{
    if (mObjectType == InterMsg::InterGhost::GHOST_TYPE_PLANT)
        SkillEffect3DLoader::Instance()->LoadEffect("collectitem_effect",
                                                    {this, &Player3D::OnLoadCollectItemEffectDone});
}

void Player3D::ShowSpecialPlantEffect()
{
    if (mObjectType == InterMsg::InterGhost::GHOST_TYPE_PLANT)
        SkillEffect3DLoader::Instance()->LoadEffect("scene_orange",
                                                    {this, &Player3D::OnLoadCollectItemEffectDone});
}

// No field keeps this copy, so showing the effect twice hangs two of them.
void Player3D::OnLoadCollectItemEffectDone(const Value& asset)
{
    if (!asset)
        return;
    const Ref<Node> marker = copyBelow(asset, playerModelTransform ? playerModelTransform : node());
    // The number is used as a percentage: 150 scales the parts to 1.5. With 0 or less they keep
    // the size they were made with.
    if (const int32_t percent = Global::GetPlantIDByName(BQUtil::ParseInt(mUniqueID)); percent > 0)
        scaleAllBelow(marker, float(percent) / 100);
}

void Player3D::BeginSitting()
{
    DownMount3D(false);
    if (playerAnimator)
        playerAnimator->BeginSitting();
    mIsSitting = true;
    OnSettingWeaponActive();
}

void Player3D::CanelSitting()
{
    if (playerAnimator)
        playerAnimator->EndSitting();
    mIsSitting = false;
    OnSettingWeaponActive();
}

// Can be called again and again, because BeginSwim and EndSwim return early if there is nothing to
// change. A figure without an animator counts as out of the water. The result tells about the
// place, so it is true even where BeginSwim refuses a passenger.
bool Player3D::CheckInSwim()
{
    if (!isPlayer())
        return false;
    const bool isInWater =
        playerAnimator && DisplayMap::IsSwimArea(mLogicPositionX, mLogicPositionY);
    if (isInWater)
        BeginSwim();
    else
        EndSwim();
    return isInWater;
}

void Player3D::BeginSwim()
{
    const bool isPassenger = playerRoot && !playerRoot->active();
    // A passenger is known by its inactive root. A figure that is already swimming but has lost
    // the swim animation passes this test, and so gets the animation back.
    if (isPassenger || !playerAnimator || (isSwim && playerAnimator->IsInSwimAni()))
        return;
    isSwim = true;
    // isSwim must be true by now, or SetSwimEffect would hide the effect instead of showing it.
    SetSwimEffect(true, 0);
    playerAnimator->BeginSwim();
    boardShip();
    SetLingChong(false);
    OnSettingPetActive(false);
    OnSettingWeaponActive();
    isNeedShowYinJiEffect = false;
    SetYinJiEffect(false);
}

void Player3D::EndSwim()
{
    if (!isSwim)
        return;
    SetSwimEffect(false, 0);
    isSwim = false;
    if (playerAnimator)
        playerAnimator->EndSwim();
    DownMount3D(false);
    dressingMountId = 0;  // so that the figure's own mount can be put on again
    // Only other figures take their mount from the record here; for the hero the ship just comes
    // off.
    if (const Ref<InterMsg::InterGhost> looks = record(); looks && !mIsMain)
        Dress(PLAYER_TYPE_MOUNT, mountToWear(*looks));
    SetLingChong(true);
    OnSettingPetActive(true);
    OnSettingWeaponActive();
    isNeedShowYinJiEffect = true;
    SetYinJiEffect(true);
}

void Player3D::SetSwimEffect(bool isShow, int32_t aniIndex)
{
    if (!isShow || !isSwim || onMount) {
        if (swimEffectControl)
            swimEffectControl->ToHide();
        return;
    }
    // Tried at each show until it works: without an animator nothing is taken from the pool. After
    // that the same object is shown and hidden.
    if (!SwimEffectObj && playerAnimator &&
        (SwimEffectObj = PoolManager::Instance()->Spawn(SwimEffectControl::pool)) &&
        (swimEffectControl = SwimEffectObj->component<SwimEffectControl>()))
        swimEffectControl->BindBone(playerAnimator);
    if (swimEffectControl)
        swimEffectControl->ToShow(aniIndex);
}

// Only puts on the ship; the swim flag and the swim animation are left to CheckInSwim.
void Player3D::CheckDressShip()
{
    if (isPlayer() && DisplayMap::IsSwimArea(mLogicPositionX, mLogicPositionY))
        boardShip();
}

// Puts the figure on its ship. This calls DressMount and not Dress, because Dress looks for water
// and would come back here.
void Player3D::boardShip()
{
    // Ship ids begin at 1. A figure without a ship still has to leave its land mount before it
    // swims.
    if (mShipId < 1)
        return DownMount3D(false);
    ForceRenderChangeByMap();
    if (dressingMountId != mShipId && !IsHideInMap(PLAYER_TYPE_MOUNT))
        DressMount(mShipId);
}

void Player3D::AutoGreet()
{
    startRoutine(DelayToBeginGreet(Random::between(0, 4)));
}

Routine Player3D::DelayToBeginGreet(int32_t delay)
{
    co_await seconds(delay);
    // Tested after the wait, not before, because the animator can come or go in the meantime.
    if (playerAnimator)
        playerAnimator->Greet();
}
