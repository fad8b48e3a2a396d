/*
 * Moves the pieces of a weapon or effect between its own node and the holders on a body, and shows
 * or hides them with their effects. SetHand hangs the pieces out, and ResetHand brings them back
 * by using the own node as every holder. SetShow changes no piece itself; it decides whether later
 * ToShow calls work.
 */
#include "actors/parts/player3d_hand_point_base.h"

#include "actors/effects/particle_effect_control.h"
#include "actors/models/player3d_model_util.h"
#include "actors/models/renderer_settings.h"
#include "core/scene/transform_helpers.h"

void Player3DHandPointBase::onCreate()
{
    if (!_EffctControl)
        _EffctControl = node()->component<ParticleEffectControl>();
    SetMainShader(false);
}

void Player3DHandPointBase::SetHand(const Ref<Node>& left, const Ref<Node>& right,
                                    const Ref<Node>& centre)
{
    // A missing holder leaves its piece where it is, so SetHand without a centre doesn't move
    // _CenterPoint.
    for (const auto& [piece, holder] :
         {std::pair(_LHand, left), std::pair(_RHand, right), std::pair(_CenterPoint, centre)})
        if (piece && holder)
            Player3DModelUtil::hang(piece, holder);
}

void Player3DHandPointBase::ResetHand()
{
    SetHand(node(), node(), node());
}

void Player3DHandPointBase::DestroyWeapons()
{
    for (Ref<Node>* piece : {&_LHand, &_RHand, &_CenterPoint})
        destroy(std::exchange(*piece, nullptr));
}

void Player3DHandPointBase::ToShow()
{
    // ToHide has no such test, so hiding works even when showing is barred.
    if (!isOpenShow)
        return;
    for (const Ref<Node>& piece : {_LHand, _RHand, _CenterPoint})
        SceneNodeExpand::BQShow(piece);
    OnSettingEffectActive(true);
}

void Player3DHandPointBase::ToHide()
{
    for (const Ref<Node>& piece : {_LHand, _RHand, _CenterPoint})
        SceneNodeExpand::BQHide(piece);
    OnSettingEffectActive(false);
}

void Player3DHandPointBase::SetShow(bool allowed)
{
    isOpenShow = allowed;
}

void Player3DHandPointBase::OnSettingEffectActive(bool shown)
{
    if (_EffctControl)
        _EffctControl->EffectLayerControl(shown);
}

void Player3DHandPointBase::InitSetIsMain(bool main)
{
    isMain = main;
    if (_EffctControl)
        _EffctControl->InitSet(isMain, node()->layer(), false);
}

void Player3DHandPointBase::SetMainShader(bool main)
{
    showThroughWalls(renders, main);
}
