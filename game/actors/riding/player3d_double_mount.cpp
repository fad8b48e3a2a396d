/*
 * Shows two figures on one mount, following the ride data in mDoubleMountFollowInfo. The one who
 * rides along has its own body hidden, and the driver carries a second body, the mirror, dressed
 * from the companion's looks in that data. SetDoubleMount starts it all: it links the hero with
 * his driver, then hides the figure, dresses mount and mirror, or takes the mirror down. The parts
 * of the mirror load separately and may arrive in any order, so each load callback drops a model
 * that is no longer wanted and fits its part to what is there.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/models/model3d_loader.h"
#include "actors/parts/player3d_weapon.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "protocol/records/ghost.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

// Any other nState ends the shared ride in SetDoubleMount. nType is a separate value: it tells the
// kind of ride, not who drives.
constexpr int32_t driving = 1, ridingAlong = 2;      // values of nState
constexpr int32_t weddingParade = 1, inOneBoat = 2;  // values of nType

void destroyModelOf(Ref<Player3DAnimator>& part)
{
    // The member is emptied before the node goes, so it doesn't point at a destroyed model. An
    // empty part is left alone.
    if (const auto gone = std::exchange(part, nullptr))
        destroy(gone->node());
}

}

bool Player3D::IsDoubleMountMode() const
{
    return mDoubleMountFollowInfo->nState == driving || IsDoubleMountFollow();
}

bool Player3D::IsDoubleMountFollow(bool showBox) const
{
    const bool follows = mDoubleMountFollowInfo->nState == ridingAlong;
    if (follows && showBox)
        Global::CancelDoubleMountBox(mDoubleMountFollowInfo->nType);
    return follows;
}

bool Player3D::IsWeddingPartyMode(bool showBox) const
{
    const bool parades = mDoubleMountFollowInfo->nType == weddingParade;
    if (parades && showBox)
        LoggerHelper::Warning("禁止使用改功能");
    return parades;
}

void Player3D::SetDoubleMount()
{
    ForceSetMirrorID();
    SetMainPlayerFollow();
    playerRoot->setActive(!IsDoubleMountFollow());
    SetFlatShadowState(!IsDoubleMountFollow());
    if (IsDoubleMountFollow()) {
        if (playerAnimator)
            playerAnimator->ClearAction();  // in a hidden body a blow would never end
        return;
    }
    if (mDoubleMountFollowInfo->nState != driving)
        return endDoubleMount();
    // Without a shared mount id the driver keeps the mount it has, but still gets the mirror.
    if (const int32_t mount = mDoubleMountFollowInfo->nSrcMountID) {
        ForceRenderChangeByMap();
        Dress(PLAYER_TYPE_MOUNT, mount);
    }
    DressMirrorModel();
}

// Returns the mount that the figure rides: its own, or the shared one if it is the driver.
int32_t Player3D::mountToWear(const InterMsg::InterGhost& looks) const
{
    const DoubleMountFollowInfo& ride = *mDoubleMountFollowInfo;
    // A driver with nSrcMountID 7 rides 7. With 0, or in any other state, the figure's own mount
    // counts.
    return ride.nState == driving && ride.nSrcMountID != 0 ? ride.nSrcMountID
                                                           : looks.GetMountModelID();
}

void Player3D::endDoubleMount()
{
    removeMirror();
    if (const Ref<InterMsg::InterGhost> looks = record())
        Dress(PLAYER_TYPE_MOUNT, mountToWear(*looks));
    playerAnimator ? takeUpPose() : ResetModelAnimation();
}

// Notes with whom the hero rides. The driver may come into sight only after the server has named
// him.
void Player3D::SetMainPlayerFollow()
{
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    if (!hero)
        return;
    // Kept to compare at the end, so that both the driver who is left and the new one are updated.
    const Ref<Player3D> driverBefore = hero->mDoubleMountMain;
    if (hero.get() != this) {
        // The second chance to find the driver: if the hero noted id 500 while figure 500 was
        // absent, that figure links itself here when its own SetDoubleMount runs.
        if (!hero->mDoubleMountMain && uint32_t(hero->mControlMainPlayerId) == mParam)
            hero->mDoubleMountMain = this;
    } else if (mDoubleMountFollowInfo->nState < ridingAlong) {
        mDoubleMountMain = nullptr;
        mControlMainPlayerId = 0;
    } else if (mDoubleMountFollowInfo->nTargetID != 0 && mControlMainPlayerId == 0) {
        mControlMainPlayerId = mDoubleMountFollowInfo->nTargetID;
        mDoubleMountMain = world::model(uint32_t(mControlMainPlayerId));
    }
    // The limit on players doesn't hold for the hero's driver.
    if (hero->mDoubleMountMain != driverBefore)
        for (const Ref<Player3D>& driver : {driverBefore, hero->mDoubleMountMain})
            if (driver)
                driver->OnSettingPlayerActive();
}

void Player3D::removeMirror()
{
    if (const auto weapon = std::exchange(playerMirrorWeapon, nullptr))
        weapon->discard();
    destroyModelOf(wingMirrorAnimator);
    destroyModelOf(playerMirrorAnimator);
    // With the ids at 0, a load still under way is dropped when it arrives, and the same outfit
    // can be loaded again later.
    dressingMirrorClothId = dressingMirrorWeaponId = dressingMirrorWingId = 0;
}

// Compares with the ids last asked for, not with what has loaded, so repeated calls don't start
// the same load twice.
void Player3D::DressMirrorModel()
{
    const Ref<DoubleMountFollowInfo> ride = mDoubleMountFollowInfo;
    if (dressingMirrorClothId != ride->nTCloth)
        DressMirrorCloth(ride->nTCloth);
    if (dressingMirrorWeaponId != ride->nTWeapon)
        DressMirrorWeapon(ride->nTWeapon);
    if (dressingMirrorWingId != ride->nTWing)
        DressMirrorWing(ride->nTWing);
}

void Player3D::DressMirrorCloth(int32_t id)
{
    // Set before the load, because the callback checks against it. An id of 0 loads nothing but
    // still makes a pending load outdated.
    dressingMirrorClothId = id;
    if (id != 0)
        Model3DLoader::Instance()->LoadCloth(id, mDoubleMountFollowInfo->nTJob,
                                             mDoubleMountFollowInfo->nTGender, ModelLayer::Game,
                                             {this, &Player3D::OnLoadMirrorClothDone}, id, mIsMain);
}

void Player3D::OnLoadMirrorClothDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingMirrorClothId))
        return;
    // The wing and the weapon outlive a change of body: they are moved off the old one before it
    // is destroyed, and hung on the new one below.
    const Ref<Node> wing = wingMirrorAnimator ? wingMirrorAnimator->node() : nullptr;
    if (wing)
        keepAside(wing);
    if (playerMirrorWeapon) {
        playerMirrorWeapon->ResetHand();
        keepAside(playerMirrorWeapon->node());
    }
    destroyModelOf(playerMirrorAnimator);
    if (isDie)
        return;
    // playerMountTf2 is the second seat, so the mirror moves with it when the mount places its
    // riders.
    const Ref<Node> body = Model3DLoader::Clone(model, ModelLayer::Game, playerMountTf2);
    body->setLocalScale(GetClothScale());
    body->setLocalPosition(GetModelForceHeight());
    playerMirrorAnimator = body->component<Player3DAnimator>();
    if (!playerMirrorAnimator)
        return destroy(body);
    playerMirrorAnimator->Init(this);
    playerMirrorAnimator->SetBodyShadow(true);
    SetWingTransform(wing, playerMirrorAnimator);
    SetWeaponTransform(playerMirrorWeapon, playerMirrorAnimator);
    AdjustAngle();
    if (mDoubleMountFollowInfo->nType != inOneBoat)  // one stands in a boat
        UpMountAni(playerMirrorAnimator);
    OnSettingMirrorPlayerActive();
}

void Player3D::DressMirrorWeapon(int32_t id)
{
    dressingMirrorWeaponId = id;
    if (id != 0)
        Model3DLoader::Instance()->LoadWeapon(id, mDoubleMountFollowInfo->nTJob, ModelLayer::Game,
                                              {this, &Player3D::OnLoadMirrorWeaponDone}, id,
                                              mIsMain);
}

void Player3D::OnLoadMirrorWeaponDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingMirrorWeaponId))
        return;
    // The old weapon goes only now, so it stays in place while the new one loads.
    if (playerMirrorWeapon)
        playerMirrorWeapon->discard();
    playerMirrorWeapon = Player3DWeapon::copyOf(model);
    // If the weapon arrives before the body, there is no animator yet, and OnLoadMirrorClothDone
    // attaches it later.
    SetWeaponTransform(playerMirrorWeapon, playerMirrorAnimator);
    playerMirrorWeapon->SetBodyShadow(true);
    AdjustAngle();
    if (isDie)
        playerMirrorWeapon->node()->setActive(false);
    OnSettingMirrorWeapon();
    OnSettingMirrorWeaponActive();
}

void Player3D::DressMirrorWing(int32_t id)
{
    dressingMirrorWingId = id;
    if (id > 0)
        loadPart(id, {this, &Player3D::OnLoadMirrorWingDone});
}

void Player3D::OnLoadMirrorWingDone(const Ref<Node>& model, const Value& id)
{
    if (!model || id != Value(dressingMirrorWingId))
        return;
    destroyModelOf(wingMirrorAnimator);
    const Ref<Node> wing = Model3DLoader::Clone(model, ModelLayer::Game);
    SetWingTransform(wing, playerMirrorAnimator);
    wingMirrorAnimator = wingAnimatorOf(wing);
    if (!wingMirrorAnimator)
        return;
    wingMirrorAnimator->Init(this);
    wingMirrorAnimator->SetBodyShadow(true);
    if (isDie)
        wing->setActive(false);
    OnSettingMirrorWingActive();
}

void Player3D::OnSettingMirrorPlayerActive()
{
    if (playerMirrorAnimator)
        playerMirrorAnimator->setShown(!isHide);
}

void Player3D::OnSettingMirrorWeaponActive()
{
    // These flags are the driver's own: the companion's weapon is put away whenever the driver
    // rides, sits, collects or is hidden.
    if (playerMirrorWeapon)
        playerMirrorWeapon->setHeld(!(isHide || mIsSitting || mIsCollect || onMount));
}

void Player3D::OnSettingMirrorWingActive()
{
    if (wingMirrorAnimator)
        wingMirrorAnimator->setShown(!isHide);
}

void Player3D::OnSettingMirrorWeapon()
{
    if (playerMirrorWeapon)
        playerMirrorWeapon->InitSetIsMain(mIsMain);
}
