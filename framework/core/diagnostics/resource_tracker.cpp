/*
 * Adds to the counts of the current Instance and makes an entry when a name first comes up; a
 * failed load or copy, which arrives as null, isn't counted.
 */
#include "core/diagnostics/resource_tracker.h"

void ResourceTracker::TrackLoad(const Ref<Object>& asset, const Text& path)
{
    if (Instance && Instance->tracks_ && asset)
        ++Instance->use(path).loads;
}

void ResourceTracker::TrackInstantiate(const Ref<Node>& blueprint, const Ref<Node>& copy)
{
    if (Instance && Instance->tracks_ && copy)
        ++Instance->use(blueprint->name()).copies;
}

ResourceTracker::Use& ResourceTracker::use(const Text& name)
{
    if (!uses.has(name))
        uses.set(name, make<Use>());
    return *uses.at(name);
}
