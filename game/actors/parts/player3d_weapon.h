#pragma once

#include "actors/parts/player3d_hand_point_base.h"

// On the root of a weapon's model.
class Player3DWeapon : public Player3DHandPointBase {
public:
    static Ref<Player3DWeapon> copyOf(const Ref<Node>& model);  // for the world

    void SetBodyShadow(bool isUseShadow);
    void setHeld(bool held);  // shown in the hands, or put away
    void discard();           // destroys it with the pieces that a body holds

    // For scripts: a weapon doesn't fade by itself.
    void ToSolid();
    void ToAlpha();

private:
    int32_t mCacheLayer = -1;  // of the renderers, while they cast a shadow
    bool mIsUseShadow = false;
};
