#include "boot/net_load_data.h"

#include "core/game_config.h"
#include "engine/bundle.h"
#include "engine/files.h"
#include "engine/log.h"

namespace InterSource {

static Ref<Object> firstOf(const Text& url)
{
    const Text path = GameConfigManager::STREAM_PLATFORM_PATH + url;
    const auto content = staysInside(url) ? readFile(path) : std::nullopt;
    if (!content) {
        engine::Log::error("can't read the bundle " + path);
        return nullptr;
    }
    const Ref<Bundle> bundle = Bundle::read(*content, path);
    const List<Text> names = bundle ? bundle->names() : List<Text>();
    return names.empty() ? nullptr : bundle->get(names[0]);
}

void NetLoadData::LoadPanelAsset(const Text& url, const LoadCallback& loadCompleted,
                                 const Value& param, const Text&, bool)
{
    inNextFrame([=] { loadCompleted(firstOf(url), param); });
}

void NetLoadData::LoadGameAsset(const Text& url, const LoadCallback& loadCompleted,
                                const Value& param, const Text& manageTag, bool, bool needDecode,
                                SourceLoderType)
{
    LoadPanelAsset(AssetsManager::ab_dir + url + ".assetbundle", loadCompleted, param, manageTag,
                   needDecode);
}

void NetLoadData::LoadGameAudioAsset(const Text& url, const LoadCallback& loadCompleted,
                                     const Value& param, const Text& manageTag, bool DontDestroy,
                                     bool needDecode, SourceLoderType sourceLoderType)
{
    LoadGameAsset(url, loadCompleted, param, manageTag, DontDestroy, needDecode, sourceLoderType);
}

}
