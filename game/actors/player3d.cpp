/*
 * Hides a figure's loaded body and empties the hero's path.
 */
#include "actors/player3d.h"

void Player3D::HideModel(bool)
{
    isHide = true;
    if (playerAnimator)
        playerAnimator->node()->setActive(false);
}

void Player3DMain::StopAutoMove()
{
    mAStarArray.clear();
}
