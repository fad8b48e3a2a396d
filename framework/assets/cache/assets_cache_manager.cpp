/*
 * Puts atlases into Global::AtlasDic, where they are found by name. Two built-in ones go in as
 * soon as the component is created; LoadAtlas later requests the others through Global::netload,
 * which has to exist by then. The answers come back to OnLoadAtlasDone, which stores the atlas and
 * raises onLoadAtlasAssetDone.
 */
#include "assets/cache/assets_cache_manager.h"

#include "assets/net_load_data.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/render/graphics.h"

Ref<AssetsCacheManager> AssetsCacheManager::_instance()
{
    return instance;
}

void AssetsCacheManager::onCreate()
{
    instance = this;
    LoadPreHotFixAtlas();
}

void AssetsCacheManager::LoadPreHotFixAtlas()
{
    for (const Text name : {"PreHotFixAtlas", "RenderQSCAtlas"})
        Global::AtlasDic.set(name, builtin<Atlas>("CommonAtlas/" + name));
}

void AssetsCacheManager::LoadAtlas()
{
    InitAtlasDict();
    for (const auto& entry : loadAtlasDict)
        Global::netload->LoadGameAsset(entry.key, {this, &AssetsCacheManager::OnLoadAtlasDone},
                                       entry.value, {}, false, true,
                                       InterSource::StaticData::SourceLoderType::ATLAS);
}

void AssetsCacheManager::InitAtlasDict()
{
    // Assigning the whole map means that a second LoadAtlas starts from the same twelve entries.
    // Each key is its value in lower case.
    loadAtlasDict = {
        {"rvmq_atlas1", "RVMQ_Atlas1"},
        {"rvmq_atlas1_1", "RVMQ_Atlas1_1"},
        {"rvmq_atlas1_2", "RVMQ_Atlas1_2"},
        {"rvmq_atlas2", "RVMQ_Atlas2"},
        {"rvmq_atlas2_1", "RVMQ_Atlas2_1"},
        {"rvmq_atlas3", "RVMQ_Atlas3"},
        {"rvmq_atlas4", "RVMQ_Atlas4"},
        {"rvmq_atlas4_1", "RVMQ_Atlas4_1"},
        {"rvmq_atlas5", "RVMQ_Atlas5"},
        {"itemquaa1", "ItemQuaA1"},
        {"bossheadiconatlas", "BossHeadIconAtlas"},
        {"createcharatlas", "CreateCharAtlas"},
    };
}

void AssetsCacheManager::OnLoadAtlasDone(const Value& retVal, const Value& param)
{
    // An answer without an atlas raises no event, so a listener can't rely on getting twelve.
    if (!retVal.is<Ref<Atlas>>() || !param)
        return;
    // Stored before the event is raised, so that a listener can already find the atlas by the name
    // it gets.
    Global::AtlasDic.set(param.to<Text>(), retVal.to<Ref<Atlas>>());
    onLoadAtlasAssetDone(param.to<Text>());
}

void AssetsCacheManager::LoadPreAssets()
{
    LoggerHelper::Debug("加载依赖包");
    Game::preloadDependencies();
    LuaLoadPreAssets();
}

void AssetsCacheManager::LuaLoadPreAssets() {}
