#pragma once

#include "assets/config.h"
#include "core/text/md5.h"
#include "engine/base/log.h"
#include "sandbox/server/web_service.h"
#include "tests/boot/test_package.h"

#include <gmock/gmock.h>

#include <thread>

namespace {  // keeps the tests out of the registry, which can't make them by name

// A client with an empty package and an empty cache, and a real resource server.
struct ResourceServer : testing::Test {
    using Trouble = sandbox::WebService::Trouble;

    TestPackage package;
    sandbox::Accounts accounts;
    sandbox::WebService server{accounts};
    BrindleEngine::Loader& loader = *BrindleEngine::Loader::Instance();
    AssetsManager& assets = *AssetsManager::_instance();
    Text log;

    ResourceServer()
    {
        config::assetsURL = server.url() + "/files/";
        GameConfigManager::SetServerPath();
        server.setStall(600);
        engine::Log::deliver();
        engine::Log::received().add(collect_);
    }
    ~ResourceServer() override
    {
        server.mend();
        engine::Log::received().remove(collect_);
        config::assetsURL.clear();
    }

    // Returns a bundle whose only asset is this text.
    static Bytes bundleOf(const Text& text)
    {
        return Bundle::write(std::vector<ResourceFile>{{"note.txt", {text.begin(), text.end()}}});
    }
    // Puts a file on the server and into the client's copy of the file list, as the update does.
    Ref<UnpackAssetsData> publish(const Text& path, const Bytes& content)
    {
        server.publish(path, content);
        const auto entry = make<UnpackAssetsData>();
        entry->p = path;
        entry->m = md5(asText(content));
        assets.AddServerUnpackAssetsDic({entry});
        return entry;
    }

    template<class Condition>
    void runUntil(Condition isMet)
    {
        for (int i = 0; i < 60'000 && !isMet(); ++i) {
            App::step(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        engine::Log::deliver();
        ASSERT_TRUE(isMet());
    }
    // Returns all files of the writable folder, without those of the package.
    std::vector<Text> written() const
    {
        namespace fs = std::filesystem;
        std::vector<Text> names;
        for (const auto& file : fs::recursive_directory_iterator(package.folder.path))
            if (const Text name = file.path().lexically_relative(package.folder.path);
                !file.is_directory() && !name.starts_with("and/"))
                names.push_back(name);
        std::ranges::sort(names);
        return names;
    }

private:
    Callback<Text, Text, LogType> collect_ = [this](const Text& line) { log += line + "\n"; };
};

}
