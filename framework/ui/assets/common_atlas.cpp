/*
 * Hands out atlases from Global::AtlasDic to sprites. CommonAtlas serves at once the entries whose
 * atlas is there, then listens to AssetsCacheManager for the rest until loadedAtlasNum reaches the
 * number of entries. The two small components at the end look once, when they start, and do not
 * wait.
 */
#include "ui/assets/common_atlas.h"

#include "assets/cache/assets_cache_manager.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/widgets/widget.h"

void CommonUnLoadAtlas::Release() const
{
    // The texture decides for both: without it the material is not removed either.
    if (!texture)
        return;
    Global::RemoveTexResoure(texture, true);
    Global::RemoveTexResoure(material, true);
}

static void giveAtlas(const List<Ref<Sprite>>& sprites, const Ref<Atlas>& atlas)
{
    for (const Ref<Sprite>& sprite : sprites)
        if (sprite)
            sprite->setAtlas(atlas);
}

void CommonAtlas::onCreate()
{
    // Several entries may share an atlas. OnLoadAtlasAssetDone serves all of them at once, so it
    // must run only once for each atlas.
    List<Text> served;
    for (const CommonAtlasData& data : AtlasDataList)
        if (LoadAtlas(data.atlasName, data.path) && !served.contains(data.atlasName)) {
            served.add(data.atlasName);
            OnLoadAtlasAssetDone(data.atlasName);
        }
    if (loadedAtlasNum < AtlasDataList.size())
        AssetsCacheManager::onLoadAtlasAssetDone.add({this, &CommonAtlas::OnLoadAtlasAssetDone});
}

Ref<Atlas> CommonAtlas::LoadAtlas(const Text& atlasName, const Text&)
{
    return Global::AtlasDic.get(atlasName);
}

// Also called for atlases that no entry names; these change nothing. The count is of entries, not
// atlases: if two of three entries share an atlas, its arrival adds 2.
void CommonAtlas::OnLoadAtlasAssetDone(const Text& atlasName)
{
    for (const CommonAtlasData& data : AtlasDataList)
        if (data.atlasName == atlasName) {
            giveAtlas(data.SpriteList, Global::AtlasDic.get(atlasName));
            ++loadedAtlasNum;
        }
    if (loadedAtlasNum >= AtlasDataList.size())
        StopWaiting();
}

void CommonAtlas::StopWaiting()
{
    AssetsCacheManager::onLoadAtlasAssetDone.remove({this, &CommonAtlas::OnLoadAtlasAssetDone});
}

void CommonAtlas::onDestroy()
{
    // The event must not reach a component that is gone, and some atlases may never have come.
    StopWaiting();
    if (AutoRelease)
        for (const CommonUnLoadAtlas& assets : UnloadAsset)
            assets.Release();
    UnloadAsset.clear();
}

void PublicAtlaSet::onStart()
{
    giveAtlas(sprites, builtin<Atlas>("BqMenu/BqMenu"));
}

void BQItemAtlas::onStart()
{
    if (const Ref<Atlas> atlas = Global::AtlasDic.get("ItemQuaA1"))
        giveAtlas({node()->component<Sprite>()}, atlas);
}
