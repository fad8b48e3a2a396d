#pragma once

#include "assets/cache/package_only.h"
#include "assets/loader/loader.h"
#include "assets/net_load_data.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/assets/bundle.h"
#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"

// A package for one test, whose files the client loads by their names. Its folder is also the one
// that the client writes to.
class TestPackage {
public:
    // Runs enough frames to load all that was asked for.
    static void load()
    {
        for (int i = 0; i < 20; ++i)
            App::step(0.001);
    }

    TestPackage() { usePackageOnly(); }

    // The path is one like "data/i/1.bytes".
    void addFile(const Text& path, std::string_view content) const
    {
        folder.write("and/" + path, content);
        const auto entry = make<UnpackAssetsData>();
        entry->p = path;
        AssetsManager::_instance()->AddStreamingAssetsUnpackAssetsDic({entry});
    }
    void add(const Text& bundle, const std::vector<ResourceFile>& files) const
    {
        addFile("ab/" + bundle + ".assetbundle", asText(Bundle::write(files)));
    }
    void addTemplate(const Text& name, const Text& keys) const
    {
        const Text layout = name + ": " + keys;
        add(name, {{name + ".template", {}}, {name + ".yaml", {layout.begin(), layout.end()}}});
    }

private:
    struct Forgetting {  // is destroyed after the folder, when the real package is back
        ~Forgetting()
        {
            destroyNow(BrindleEngine::Loader::Instance());
            destroyNow(AssetsManager::_instance()->node());
            GameConfigManager::FindFolders();
        }
    } forgetting_;

public:
    TemporaryFolder folder;
};
