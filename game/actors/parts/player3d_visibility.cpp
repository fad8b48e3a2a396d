/*
 * Decides which parts of a figure can be seen and applies that to its models, effects and
 * companions. HideModel and ShowModel are the main switches: both go through setModelShown, which
 * sets isHide and then calls the setters of the parts. The methods without an argument work out
 * the state from the settings, the map and the player's condition, while those with a flag apply a
 * given one. Separately, render() makes the models translucent under cover.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/frame_rate/fps_displayer.h"
#include "actors/hero/player3d_main.h"
#include "actors/models/renderer_settings.h"
#include "actors/parts/player3d_weapon.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "protocol/records/ghost.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

// Makes the figure translucent under a roof or a tree.
void Player3D::render()
{
    // Until the map data is ready the figure counts as uncovered.
    const int32_t cover =
        DisplayMap::initflag ? DisplayMap::GetAlphaLogic(mLogicPositionX, mLogicPositionY) : 0;
    // The new cover is stored and compared in one step, so the models are touched just on a
    // change: going from 0 to 2 calls ToAlpha, staying at 2 does nothing, and going back to 0
    // calls ToSolid.
    if (std::exchange(mAlpha, cover) != cover) {
        for (const Ref<Player3DAnimator>& model : {playerAnimator, wingAnimator, mountAnimator,
                                                   playerMirrorAnimator, wingMirrorAnimator})
            if (model)
                cover != 0 ? model->ToAlpha() : model->ToSolid();
        for (const Ref<Player3DWeapon>& weapon : {playerWeapon, playerMirrorWeapon})
            if (weapon)
                cover != 0 ? weapon->ToAlpha() : weapon->ToSolid();
    }
    DisplayPixesObject::render();
}

void Player3D::HideModel(bool show_substitute)
{
    // ShowModel may have put the figure on this list at a low frame rate. Hiding it withdraws that
    // wish.
    FPSDisplayer::hidden.remove(this);
    setModelShown(false);
    if (show_substitute)
        SceneNodeExpand::BQShow(objSubstitute);
}

void Player3D::ShowModel()
{
    // At a low frame rate the figure is just noted on the list, once, and isHide keeps its value.
    if (FPSDisplayer::lowFPS) {
        if (!FPSDisplayer::hidden.contains(this))
            FPSDisplayer::hidden.add(this);
        return;
    }
    setModelShown(true);
    if (saveClothMode)  // without a body the figure would be invisible
        SceneNodeExpand::BQHide(objSubstitute);
}

void Player3D::setModelShown(bool shown)
{
    // Must be set first, since OnSettingWeaponActive and OnSettingFazhenActive read it below.
    isHide = !shown;
    OnSettingPlayerActive(shown);
    OnSettingMountActive(shown);
    OnSettingWingActive(shown);
    OnSettingWeaponActive();
    OnSettingFazhenActive(shown);
    OnSettingYinjiActive(shown);
    SetLinghuanActive(shown);
    OnSettingGuardEquipActive(shown);
    for (const Ref<Node>& companion : {objTuTeng, objYinJi, objHuHuan, objLongShen, objHalo,
                                       objFaZhen, objLingHuan, objExpGuard, objReduceGuard})
        draw(companion, shown);
}

// Applies the limit on the players that are shown. If exactly as many are shown as the limit
// allows, one more is still let in.
void Player3D::OnSettingPlayerActive()
{
    if (mObjectType != InterGhost::GHOST_TYPE_PLAYER || !DisplayMap::mLayerMid)
        return;
    const bool carriesHero =
        DisplayMap::mTarget && DisplayMap::mTarget->mDoubleMountMain.get() == this;
    // Whoever carries the hero on a shared mount is shown whatever the limit. So are red players
    // on maps that allow it, if the setting is on. Neither is entered in showPlayer3D here.
    if (carriesHero || (Setting3DStatic::showCanAttack && hpBarColor == HPBarColor::Red &&
                        IsMapSupportShowCanAttack()))
        return ShowModel();
    const auto& shown = DisplayMap::mLayerMid->showPlayer3D;
    const int32_t limit = Setting3DStatic::showPlayerNumber;
    // The player doesn't count himself, or a second check could hide one who is already shown.
    // With a limit of 10, a player with 10 others stays, which makes 11, and one with 11 others is
    // hidden. A limit of 0 hides even the first.
    const int32_t others = shown.size() - shown.has(mParam);
    if (limit == 0 || others > limit) {
        shown.remove(mParam);
        HideModel(true);
    } else {
        shown.set(mParam, this);
        ShowModel();
    }
}

void Player3D::OnSettingPlayerActive(bool isShow)
{
    if (playerAnimator)
        playerAnimator->setShown(isShow);
    OnSettingMirrorPlayerActive();
}

void Player3D::OnSettingMountActive(bool isShow)
{
    if (mountAnimator)
        mountAnimator->setShown(isShow);
    OnSettingMirrorWeaponActive();
}

void Player3D::OnSettingWingActive(bool isShow)
{
    if (wingAnimator)
        wingAnimator->setShown(isShow);
    OnSettingMirrorWingActive();
}

void Player3D::OnSettingPetLingchongActive()
{
    OnSettingPetActive();
    OnSettingLingchong();
    // Comes last because the calls above may have shown a pet whose owner is swimming.
    if (mObjectType == InterGhost::GHOST_TYPE_SLAVE)
        hideIfOwnerSwims();
}

void Player3D::OnSettingPetActive()
{
    if (mObjectType != InterGhost::GHOST_TYPE_SLAVE || mIsMainSlave)
        return;
    SetNameInfoShow(!Setting3DStatic::hideOtherAttendants);
    if (Setting3DStatic::hideOtherAttendants)
        HideModel(true);
    else
        ShowModel();
}

void Player3D::OnSettingPetActive(bool show)
{
    const Ref<Player3D> companion = pet();
    if (!companion)
        return;
    companion->SetNameInfoShow(show);
    if (!show)
        return companion->HideModel(false);
    companion->ShowModel();
    // Showing is just a first step: the setting that hides other players' attendants can hide the
    // pet and its name again.
    companion->OnSettingPetActive();
}

void Player3D::OnSettingLingchong()
{
    if (objTuTeng)
        objTuTeng->setActive(dressingTuTengId != 0 && !Setting3DStatic::hideOtherAttendants &&
                             !isSwim);
}

void Player3D::OnSettingWeapon()
{
    if (playerWeapon)
        playerWeapon->InitSetIsMain(mIsMain);
}

void Player3D::OnSettingWeaponActive()
{
    // The weapon is held when none of these states applies. No flag is passed in, so isHide must
    // be up to date before the call.
    if (playerWeapon)
        playerWeapon->setHeld(!(isHide || mIsSitting || mIsCollect || onMount || isDie || isSwim));
    OnSettingMirrorWeaponActive();
}

void Player3D::OnSettingFazhen()
{
    // The assignment is meant: a part without a control stores null, so no control of an earlier
    // node is left behind.
    if ((fazhenEffctControl = prepareEffects(objFaZhen, false)))
        OnSettingFazhenActive(!isHide);
}

void Player3D::OnSettingFazhenActive(bool isShow)
{
    // Hiding is applied at once, but a wish to show is ignored while the whole figure is hidden.
    if (fazhenEffctControl && !(isShow && isHide))
        fazhenEffctControl->EffectLayerControl(isShow);
}

void Player3D::OnSettingYinji()
{
    yinjiEffctControl = prepareEffects(objYinJi, true);
}

void Player3D::OnSettingYinjiActive(bool show)
{
    if (yinjiEffctControl)
        yinjiEffctControl->EffectLayerControl(show);
}

void Player3D::OnSettingGuardEquip()
{
    guardEquipEffctControl = prepareEffects(objReduceGuard, true);
}

void Player3D::OnSettingGuardEquipActive(bool show)
{
    if (guardEquipEffctControl)
        guardEquipEffctControl->EffectLayerControl(show);
}

void Player3D::SetLinghuanActive(bool show)
{
    // Kept even without a ring, because OnLoadLingHuanDone reads it when the ring arrives.
    isShowLinghuan = show;
    if (objLingHuan)
        objLingHuan->setActive(show);
}

void Player3D::SetYinJiEffect(bool isShow)
{
    // The lock works once: the first call finds it set, clears it and returns, and the next call
    // takes effect. It is used up even if there is no part.
    if (std::exchange(lockYinjiEffect, false) || !objYinJi)
        return;
    // The children are switched and not the part itself, which stays active.
    for (int i = 0; i < objYinJi->childCount(); ++i)
        objYinJi->child(i)->setActive(isShow && isNeedShowYinJiEffect);
}

void Player3D::SetFaZhenEffect(bool isShow)
{
    if (!isShow || !isNeedShowFaZhenEffect)
        SceneNodeExpand::BQHide(objFaZhen);
    else
        SceneNodeExpand::BQShow(objFaZhen);
}

void Player3D::SetLingChong(bool isShow)
{
    if (!isShow)
        SceneNodeExpand::BQHide(objTuTeng);
    else
        OnSettingLingchong();
}

Routine Player3D::DelayToHideYinJiImpl()
{
    co_await seconds(1);
    SetYinJiEffect(false);
}

void Player3D::StopHideYinJiCor()
{
    if (objYinJi)
        stopRoutine(corDelayToHideYinJi);
}

bool Player3D::IsMapSupportShowCanAttack() const
{
    const Ref<mapinfoDB> row = world::map() ? JsonDB::Get_mapinfoDB(Global::GetMapID()) : nullptr;
    return row && row->_show_target == 1;
}

void Player3D::showUnlessCovered(const Ref<Node>& part, bool wanted)
{
    // The flags are read just at the time of the call, so a guard refused during a swim needs
    // another call afterwards.
    if (part)
        part->setActive(wanted && !isHide && !isSwim && !isDie);
}

Ref<ParticleEffectControl> Player3D::prepareEffects(const Ref<Node>& part, bool update)
{
    const auto control = part ? part->component<ParticleEffectControl>() : nullptr;
    if (control) {
        // The control starts in the figure's present state, so effects that are loaded for a
        // hidden player don't appear alone.
        control->SetRelateEffect(!isHide);
        control->InitSet(mIsMain, part->layer(), update);
    }
    return control;
}
