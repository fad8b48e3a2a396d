#include "social/gifts/flower_system_logic.h"

#include "core/global.h"
#include "settings/setting3d_static.h"

void LogicLibrary::FlowerSystemLogic::OnFlowerResult(const Text& effect)
{
    constexpr float duration = 5;
    if (!Setting3DStatic::hideFlowerEffect)
        Global::ShowUIEffectPanel(effect, duration);
}
