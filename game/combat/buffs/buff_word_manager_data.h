#pragma once

#include "engine/names.h"

// The word that announces a new buff of the hero.
class BuffWordManagerData : public Component {
public:
    struct PlayParam : Object {
        int32_t buffID = 0;
        int32_t time = 0;  // seconds
    };
};
