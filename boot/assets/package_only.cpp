/*
 * Replaces the loader and the asset manager, then fills the new manager's lists from local
 * records.
 */
#include "boot/assets/package_only.h"

#include "boot/loader/loader.h"
#include "boot/net_load_data.h"
#include "core/file_helper.h"
#include "core/game_config.h"
#include "core/global.h"

// A record without text counts as missing, and the caller's empty list or object lets the parser
// find no entries.
static Text readRecord(const Text& path, const Text& missing)
{
    const Text text = FileHelper::GetFileText(path);
    return text.empty() ? missing : text;
}

void usePackageOnly()
{
    destroyNow(BrindleEngine::Loader::Instance());
    destroyNow(AssetsManager::_instance()->node());
    GameConfigManager::FindFolders();
    GameConfigManager::InitLoader();
    Global::netload = make<InterSource::NetLoadData>();

    // Fetched only now, because a reference from before would point to the destroyed manager.
    AssetsManager& assets = *AssetsManager::_instance();
    assets.AddStreamingAssetsUnpackAssetsDic(
        UnpackAssetsData::ParseList(readRecord(assets.GetAssetsStreamingLocalUrl(), "[]")));
    assets.AddChannelStreamingAssetsDic(ChannelAssetsConfigData::ParseList(
        readRecord(assets.GetChannelAssetsStreamingLocalUrl(), "[]")));
    assets.AddPreLoadConfigAssetsDic(
        assets.ParsePreLoadConfig(readRecord(assets.GetPreLoadConfigLocalUrl(), "{}")));
}
