#pragma once

#include "boot/net_load_data.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/bundle.h"
#include "engine/scene.h"
#include "tests/engine/temporary_folder.h"

// A package for one test, whose bundles the client loads by their names.
class TestPackage {
public:
    // Frames enough for all that was asked for.
    static void load()
    {
        for (int i = 0; i < 20; ++i)
            App::step(0.001);
    }

    TestPackage()
    {
        GameConfigManager::STREAM_PLATFORM_PATH = folder_.path + "/";
        Global::netload = make<InterSource::NetLoadData>();
    }

    void add(const Text& bundle, const std::vector<ResourceFile>& files) const
    {
        const Bytes content = Bundle::write(files);
        folder_.write("ab/" + bundle + ".assetbundle",
                      {reinterpret_cast<const char*>(content.data()), content.size()});
    }
    void addTemplate(const Text& name, const Text& keys) const
    {
        const Text layout = name + ": " + keys;
        add(name, {{name + ".template", {}}, {name + ".yaml", {layout.begin(), layout.end()}}});
    }

private:
    TemporaryFolder folder_;
};
