/*
 * Puts a tracker in ResourceTracker::Instance when the component starts.
 */
#include "boot/main.h"

#include "core/diagnostics/resource_tracker.h"

void Main::onStart()
{
    ResourceTracker::Instance = make<ResourceTracker>(true);
}

void Main::onFrame() {}
