#pragma once

#include "actors/parts/player3d_hand_point_base.h"

// A weapon that a figure carries. It stands on the root of the weapon's model.
class Player3DWeapon : public Player3DHandPointBase {
public:
    static Ref<Player3DWeapon> copyOf(const Ref<Node>& model);  // for a figure on the map

    void SetBodyShadow(bool isUseShadow);
    void setHeld(bool held);  // shown in the hands, or put away
    void discard();           // destroys it with the pieces that a body holds

    // For scripts: a weapon doesn't fade by itself.
    void ToSolid();
    void ToAlpha();

private:
    // The renderers' own layer while they cast a shadow, else -1.
    int32_t mCacheLayer = -1;
    bool mIsUseShadow = false;
};
