#include "social/gifts/flower_system_logic.h"

#include "core/global.h"

void LogicLibrary::FlowerSystemLogic::OnFlowerResult(const Text& effect)
{
    constexpr float duration = 5;
    Global::ShowUIEffectPanel(effect, duration);
}
