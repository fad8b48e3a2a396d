/*
 * Hangs a resting and a moving effect on a swimmer, shows one of them by animation index, and
 * takes them back before the node returns to its pool. BindBone comes first, since it finds the
 * hand point that the other methods use.
 */
#include "actors/effects/swim_effect_control.h"

#include "actors/animation/player3d_animator.h"
#include "actors/models/player3d_model_util.h"
#include "actors/parts/player3d_hand_point_base.h"
#include "assets/pools/pool_manager.h"

void SwimEffectControl::BindBone(const Ref<Player3DAnimator>& body)
{
    if (_idleEffect)
        Player3DModelUtil::hang(_idleEffect, body->node());
    if (_runEffect) {
        Player3DHandPointRunl = _runEffect->component<Player3DHandPointBase>();
        Player3DModelUtil::SetSwimRunEffect(_runEffect, body);
    }
}

void SwimEffectControl::ToShow(int32_t aniIndex)
{
    // Any other index leaves both effects as they are.
    if (aniIndex == 0 || aniIndex == 1)
        show(aniIndex == 0, aniIndex == 1);
}

void SwimEffectControl::ToHide()
{
    show(false, false);
}

void SwimEffectControl::Relycle()
{
    // BindBone has hung this effect on the body, so without this step it wouldn't go back to the
    // pool with its node.
    if (_idleEffect)
        _idleEffect->setParent(node());
    if (Player3DHandPointRunl)
        Player3DHandPointRunl->ResetHand();
    PoolManager::Instance()->Recycle(pool, node());
}

void SwimEffectControl::show(bool still, bool moving)
{
    if (_idleEffect)
        _idleEffect->setActive(still);
    if (_runEffect)
        _runEffect->setActive(moving);
    if (Player3DHandPointRunl)
        moving ? Player3DHandPointRunl->ToShow() : Player3DHandPointRunl->ToHide();
}
