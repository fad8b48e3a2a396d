#pragma once

#include "engine/names.h"

// The red shine at the screen's edges, for low health and for a player's blow.
class LessLifeWarn : public Component {
public:
    void TellGetHurt();
    void StopHurtState();
    void CloseRedShine();

    static inline bool couldShow = false;  // not before the map has loaded
    static inline int64_t lastHp = 0;
    bool isGetHurt = false;
};
