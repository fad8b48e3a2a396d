#pragma once

#include "engine/names.h"

class DisplayGround;
class DisplayLayer;
class Player3DMain;

// What is on show of the world; all of it is none outside the game.
class DisplayMap {
public:
    static inline Ref<DisplayGround> mGround;
    static inline Ref<DisplayLayer> mLayerMid;  // the objects of the map
    static inline Ref<Player3DMain> mTarget;    // the own character
};
