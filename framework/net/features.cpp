#include "net/features.h"

#include "core/model_manager.h"
#include "ui/panels/ui_manager.h"

Ref<Object> Features::logic(const Text& className)
{
    return Registry::has(className) ? ModelManager::Get(className) : nullptr;
}

void openPanel(const Text& name, const Value& param)
{
    UIManager::Open(name, param);
}
