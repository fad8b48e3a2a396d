#include "combat/revival/less_life_warn.h"

void LessLifeWarn::TellGetHurt()
{
    if (!std::exchange(isGetHurt, true))
        callLater("StopHurtState", 0.2f);
}

void LessLifeWarn::StopHurtState()
{
    isGetHurt = false;
}

void LessLifeWarn::CloseRedShine()
{
    StopHurtState();
}
