#pragma once

#include "engine/names.h"

// Gives the objects of the map their name plates and speech bubbles.
class SceneUIManager {
public:
    static void Init();
};
