#include "engine/assets/loaded.h"

#include "engine/assets/resource.h"
#include "engine/scene/node.h"

namespace engine {

namespace {

struct LoadedResource {
    int32_t origin;
    Text name;
    Ref<Object> resource;
};

std::vector<LoadedResource>& entries()
{
    // This list is never destroyed, because other static objects use it until the program's end.
    static std::vector<LoadedResource>& entries = *new std::vector<LoadedResource>;
    return entries;
}

void unload(const Ref<Object>& resource)
{
    if (const auto asset = resource.as<Asset>())
        unloadAsset(asset);
    else
        destroyNow(resource);
}

// Unloads the resources for which `goes` is true. They leave the list first, because unloading one
// may destroy objects that unload others.
template<class Goes>
void unloadWhere(Goes goes)
{
    std::vector<LoadedResource>& all = entries();
    const auto leaving = std::stable_partition(
        all.begin(), all.end(), [&](const LoadedResource& entry) { return !goes(entry); });
    const std::vector<LoadedResource> gone(std::make_move_iterator(leaving),
                                           std::make_move_iterator(all.end()));
    all.erase(leaving, all.end());
    for (const LoadedResource& entry : gone)
        unload(entry.resource);
}

}

Ref<Object> Loaded::find(int32_t origin, const Text& name)
{
    for (const LoadedResource& entry : entries())
        if (entry.origin == origin && entry.name == name && entry.resource)
            return entry.resource;
    return nullptr;
}

void Loaded::add(int32_t origin, const Text& name, const Ref<Object>& resource)
{
    if (resource)
        entries().push_back({origin, name, resource});
}

void Loaded::unloadAll(int32_t origin)
{
    unloadWhere([=](const LoadedResource& entry) { return entry.origin == origin; });
}

void Loaded::unloadUnused()
{
    unloadWhere(
        [](const LoadedResource& entry) { return !entry.resource || entry.resource.isLast(); });
}

}
