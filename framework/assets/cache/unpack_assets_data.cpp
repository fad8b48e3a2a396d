/*
 * Turns the JSON lists of resource files and channel settings into objects, and builds the paths
 * of their files. The parsers keep the order and any duplicates and don't check paths;
 * AssetsManager does that for file lists when it enters them into its tables.
 */
#include "assets/cache/unpack_assets_data.h"

#include "assets/cache/assets_manager.h"
#include "core/game_config.h"
#include "core/text/json.h"

Text UnpackAssetsData::GetCachePath() const
{
    // Nothing is put between the parts, so any slash that is needed has to be in them already.
    return GameConfigManager::APP_PATH_D + GameConfigManager::ASSET_CACHE_NAME_D + p;
}

List<Ref<UnpackAssetsData>> UnpackAssetsData::ParseList(const Text& json)
{
    List<Ref<UnpackAssetsData>> entries;
    for (const JsonData& object : parseJson(json).exact<ValueList>()) {
        const auto entry = make<UnpackAssetsData>();
        entry->n = JsonCastHelper::JsonDataGetString(object, "n");
        entry->m = JsonCastHelper::JsonDataGetString(object, "m");
        entry->p = JsonCastHelper::JsonDataGetString(object, "p");
        entry->a = JsonCastHelper::JsonDataGetString(object, "a");
        entry->f = BQJsonUtil::GetInt(object, "f");
        entry->s = BQJsonUtil::GetInt(object, "s");
        entries.add(entry);
    }
    return entries;
}

Text ChannelAssetsConfigData::GetPath() const
{
    // Of use only where path names a file; for a switch with a value such as "1", read path
    // itself.
    return GameConfigManager::STREAM_PATH_D + AssetsManager::GetChannelassetsDir() + path;
}

List<Ref<ChannelAssetsConfigData>> ChannelAssetsConfigData::ParseList(const Text& json)
{
    List<Ref<ChannelAssetsConfigData>> entries;
    for (const JsonData& object : parseJson(json).exact<ValueList>()) {
        const auto entry = make<ChannelAssetsConfigData>();
        entry->name = JsonCastHelper::JsonDataGetString(object, "name");
        entry->path = JsonCastHelper::JsonDataGetString(object, "path");
        entry->effect = JsonCastHelper::JsonDataGetString(object, "effect");
        entries.add(entry);
    }
    return entries;
}
