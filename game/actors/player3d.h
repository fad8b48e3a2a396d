#pragma once

#include "engine/base/math.h"
#include "world/map/display_pixes_object.h"

// Drives the animations of the model on its node.
class Player3DAnimator : public Component {};

// The body of a player, monster, pet or other figure on the map.
class Player3D : public DisplayPixesObject {
public:
    void HideModel(bool show_substitute);

    Ref<Player3DAnimator> playerAnimator;  // none until the body is loaded
};

// The own character.
class Player3DMain : public Player3D {
public:
    void StopAutoMove();

    List<Vec2> mAStarArray;  // the cells of the path that it follows by itself
    Ref<DisplayPixesObject> AttackTarget;
};
