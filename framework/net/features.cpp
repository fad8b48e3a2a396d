/*
 * Gets a model by its class name, or null for unregistered names.
 */
#include "net/features.h"

#include "core/model_manager.h"

Ref<Object> Features::logic(const Text& className)
{
    return Registry::has(className) ? ModelManager::Get(className) : nullptr;
}
