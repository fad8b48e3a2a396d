/*
 * Defines members of Player3D that have no effect: the void ones are empty and the other two
 * return a constant, so callers need no test before calling them.
 */
#include "actors/actor/player3d.h"

void Player3D::InitShadow() {}
void Player3D::UpdateShadow() {}
void Player3D::ReleaseShadow() {}
void Player3D::SetFlatShadowState(bool) {}
void Player3D::Dead() {}
void Player3D::DelayToHideYinJi() {}
void Player3D::ForceRenderChangeByMap() {}
void Player3D::ForceSetMirrorID() {}
void Player3D::DressLongShenTest() {}
void Player3D::ShowInjureEffect() {}
void Player3D::PlayTPEffect() {}

float Player3D::CalAngleValue(float)
{
    return 1;
}

int32_t Player3D::DebugModelAni(int32_t, int32_t)
{
    return 0;
}
