/*
 * Brings the client into the village once and lets benchmarks pass its frames by hand. The first
 * call of entered runs enter, which steps the held clock until the road has ended; later calls
 * return the same village.
 */
#pragma once

#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/tour/road.h"
#include "sandbox/world.h"

#include <filesystem>

inline constexpr double frameSeconds = 1.0 / 30;

// Zero or a negative count passes no frame.
inline void passFrames(int count)
{
    while (count-- > 0)
        sandbox::HeldClock::step(frameSeconds);
}

// The whole client, with the veteran in the village, for as long as the program runs.
struct Village : sandbox::Road {
    using Road::part;
    using Road::player;
    using Road::world;

    Routine travel() override { co_await enterAsVeteran(); }

    static Village& entered()
    {
        // If enter throws, the variable stays uninitialized and the next call tries again.
        static Village& village = enter();
        return village;
    }
    static Village& enter()
    {
        // mkdtemp replaces the six X in place, so data then names the new folder.
        Text data = std::filesystem::temp_directory_path() / "client-bench-XXXXXX";
        if (!mkdtemp(data.data()))
            throw Fault("There is no room for " + data);
        Device::setup().dataPath = data;
        std::atexit([] { std::filesystem::remove_all(Device::setup().dataPath); });
        new sandbox::HeldClock;
        const Ref<Village> village = Node::create("Road")->add<Village>();
        keepOnReload(village->node());
        App::useScene(readScene);
        village->begin(new sandbox::World, Device::setup().dataPath + "/village");
        while (!village->hasEnded())
            passFrames(1);
        // The road also ends when it fails, so the end alone doesn't prove the arrival.
        if (!village->failures().empty())
            throw Fault(village->failures().front());
        return *village;
    }
};
