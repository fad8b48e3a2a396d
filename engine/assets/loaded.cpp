#include "engine/assets/loaded.h"

#include "engine/scene/node.h"
#include "engine/assets/resource.h"

namespace engine {

namespace {

struct Entry {
    int32_t origin;
    Text name;
    Ref<Object> resource;
};

std::vector<Entry>& entries()
{
    static std::vector<Entry>& entries = *new std::vector<Entry>;  // outlives all who use it
    return entries;
}

void unload(const Ref<Object>& resource)
{
    if (const auto asset = resource.as<Asset>())
        unloadAsset(asset);
    else
        destroyNow(resource);
}

// Unloading may end objects that unload others, so what goes leaves the list first.
template<class Goes>
void unloadWhere(Goes goes)
{
    std::vector<Entry>& all = entries();
    const auto leaving = std::stable_partition(all.begin(), all.end(),
                                               [&](const Entry& entry) { return !goes(entry); });
    const std::vector<Entry> gone(std::make_move_iterator(leaving),
                                  std::make_move_iterator(all.end()));
    all.erase(leaving, all.end());
    for (const Entry& entry : gone)
        unload(entry.resource);
}

}

Ref<Object> Loaded::find(int32_t origin, const Text& name)
{
    for (const Entry& entry : entries())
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
    unloadWhere([=](const Entry& entry) { return entry.origin == origin; });
}

void Loaded::unloadUnused()
{
    unloadWhere([](const Entry& entry) { return !entry.resource || entry.resource.isLast(); });
}

}
