/*
 * Sets the client up from the package alone. usePackageOnly discards the loader and the asset
 * manager, prepares loading again and fills a new manager with three of the package's records.
 * usePackagedTables reads the tables from a bundle, and addInterface puts up the scene's
 * interface.
 */
#include "assets/cache/package_only.h"

#include "assets/loader/loader.h"
#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/templates/template.h"

static Text readRecord(const Text& path, const Text& missing)
{
    const Text text = FileHelper::GetFileText(path);
    // The text in missing must have the shape that the parser wants, "[]" for the lists and "{}"
    // for the texts, so that an empty record yields no entries.
    return text.empty() ? missing : text;
}

void usePackageOnly()
{
    // The old manager goes before the new one is filled, so its lists don't carry over. The new
    // one's lists for the expansion file, cache and server aren't filled here.
    destroyNow(BrindleEngine::Loader::Instance());
    destroyNow(AssetsManager::_instance()->node());
    GameConfigManager::FindFolders();
    GameConfigManager::InitLoader();
    Global::netload = make<InterSource::NetLoadData>();

    AssetsManager& assets = *AssetsManager::_instance();
    assets.AddStreamingAssetsUnpackAssetsDic(
        UnpackAssetsData::ParseList(readRecord(assets.GetAssetsStreamingLocalUrl(), "[]")));
    assets.AddChannelStreamingAssetsDic(ChannelAssetsConfigData::ParseList(
        readRecord(assets.GetChannelAssetsStreamingLocalUrl(), "[]")));
    assets.AddPreLoadConfigAssetsDic(
        assets.ParsePreLoadConfig(readRecord(assets.GetPreLoadConfigLocalUrl(), "{}")));
}

void usePackagedTables()
{
    const Text path = Device::packagePath() + "/and/" + AssetsManager::GetJsondb();
    const std::optional<Bytes> tables = readFile(path);
    if (!tables)
        throw Fault("can't read " + path);
    JsonDB::Init(Bundle::read(*tables, path)->get("jsondb").as<ClientConfigDB>());
}

Ref<Node> addInterface()
{
    const List<Ref<Node>> nodes = readScene();
    nodes.removeIf([](const Ref<Node>& node) { return node->name() != "UI"; });
    // The scene has to hold a node named "UI" for nodes[0] to exist.
    const Ref<Node> root = instantiate(nodes[0]);
    root->setName("UI");
    return root;
}
