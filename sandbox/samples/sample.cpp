#include "sandbox/samples/sample.h"

#include "engine/registry.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

static bool isSample(const Class& type)
{
    return std::ranges::count(Registry::bases(type), Registry::find(typeid(Sample))) > 0;
}

void Sample::show(const Text& name)
{
    for (const Class* type : Registry::classes())
        if (isSample(*type) && Registry::has(type->name, name)) {
            Registry::callStatic(type->name, name);
            return;
        }
    UIManager::Open(name);
}
