/*
 * Keeps the scene's one list of lightmaps in step with the terrains that exist, and joins a
 * terrain with its bundle of sharper textures. A terrain appends its lightmaps when it is created
 * and removes them when it is destroyed, and renderers find theirs by an index that is shifted to
 * the terrain's place in the list. ApplyMap3DHDTextures waits for both bundles, then passes on the
 * light and sets the textures by material id.
 */
#include "world/scene/lightmaps.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

List<Ref<BlueprintLightmapData>> BlueprintLightmapData::placed;

static void useAir(const RendererFogInfo& air)
{
    Surroundings& scene = surroundings();
    scene.ambientMode = air.ambientMode;
    scene.ambientLight = air.ambientModeColor;
    scene.ambientEquator = air.equatorColor;
    scene.ambientGround = air.groudColor;
    scene.fog = air.fogOpen;
    scene.fogMode = air.fogMode;
    scene.fogColor = air.fogColor;
    scene.fogStart = air.fogStartDistance;
    scene.fogEnd = air.fogEndDistance;
    scene.fogDensity = air.fogDensity;
}

// Gives the terrain its sharper textures. The terrain and the textures arrive in any order, so this
// is called after each, and acts once when both are there.
void DisplayGround::ApplyMap3DHDTextures()
{
    // The exchange stands last, so the flag is set only when both nodes are there. ResetMapState
    // clears it for the next map.
    if (!mHdTextureSceneNode || !mBlueprintLightmapData ||
        std::exchange(mCurrentIsUseHdTexture, true))
        return;
    if (const auto item = mHdTextureSceneNode->component<BlueprintLightmapDataItem>()) {
        mBlueprintLightmapDataItem.add(item);
        SetMapLightmap(mHdTextureSceneNode);
    }
    // A bundle may bring only renderers and no textures; the light set above then stands alone.
    const auto sharp = mHdTextureSceneNode->component<Map3DHDTextures>();
    if (!sharp)
        return;
    LoggerHelper::Debug("LoadSubMapHDTextureDone------------mMap3DHDTexturesitem>> ");
    mMap3DHDTextures.add(sharp);
    // Doubled material ids throw. The fault ends here, so the loading goes on with the textures
    // that were set before it.
    try {
        sharp->ApplyHDMapTexs(sharp->mMap3dHDTextureData, mBlueprintLightmapData->m_Map3dHDInfo);
        for (const Ref<BlueprintLightmapDataItem>& item : mBlueprintLightmapDataItem)
            sharp->ApplyHDMapTexs(sharp->mMap3dHDTextureData, item->m_Map3dHDInfo);
    } catch (const Fault&) {
        LoggerHelper::Error("LoadSubMapHDTextureDone error!" + DisplayMap::mMapName);
    }
}

void DisplayGround::SetMapLightmap(const Ref<Node>& go)
{
    const auto item = go ? go->component<BlueprintLightmapDataItem>() : nullptr;
    if (item && mBlueprintLightmapData)
        item->Init(mBlueprintLightmapData);
}

void BlueprintLightmapData::onCreate()
{
    // Such a terrain adds nothing to the scene and isn't entered in `placed`, so onDestroy has
    // nothing to undo.
    if (m_RendererInfo.empty())
        return;
    // Taken before the lightmaps are added, so it is the index of the first of them. With 3 in the
    // list, the terrain's own index 1 becomes 4.
    firstLightmap = surroundings().lightmaps.size();
    surroundings().lightmaps.addAll(m_Lightmaps);
    BlueprintLightmapDataItem::ApplyRendererInfo(m_RendererInfo, firstLightmap);
    placed.add(this);
    useAir(m_RendererFogInfo);
}

// Takes the terrain's lightmaps out of the scene's list. The next terrain may be there already,
// with its lightmaps behind these, so they get new places.
void BlueprintLightmapData::onDestroy()
{
    if (!placed.remove(this))
        return;
    const List<Ref<Texture>>& scene = surroundings().lightmaps;
    // The list closes up after each removal, so the same index is removed again and again. The
    // check of the size ends the loop if the list is shorter than expected.
    for (int32_t left = m_Lightmaps.size(); left > 0 && firstLightmap < scene.size(); --left)
        scene.removeAt(firstLightmap);
    for (const Ref<BlueprintLightmapData>& later : placed)
        if (later && later->firstLightmap > firstLightmap) {
            // If 3 lightmaps at place 0 go, a terrain that began at 3 now begins at 0. Its
            // renderers must be told, or they would show the wrong light.
            later->firstLightmap -= m_Lightmaps.size();
            BlueprintLightmapDataItem::ApplyRendererInfo(later->m_RendererInfo,
                                                         later->firstLightmap);
        }
}

void BlueprintLightmapDataItem::Init(const Ref<BlueprintLightmapData>& data)
{
    if (m_RendererInfo.empty())
        return;
    m_Lightmaps = data->m_Lightmaps;
    ApplyRendererInfo(m_RendererInfo, 0);
}

void BlueprintLightmapDataItem::ApplyRendererInfo(const List<RendererLightmapInfo>& infos,
                                                  int32_t lightmapOffsetIndex)
{
    for (const RendererLightmapInfo& info : infos)
        if (info.renderer) {
            // Worked out from the record and not from the renderer's present index, so a repeated
            // call with a new offset doesn't add up.
            info.renderer->lightmapIndex = lightmapOffsetIndex + info.lightmapIndex;
            info.renderer->lightmapScaleOffset = info.lightmapOffsetScale;
        }
}

void BlueprintLightmapDataItem::DestroyMapTexs()
{
    // The list is emptied as it is taken, so a second call releases nothing twice.
    for (const Ref<Texture>& texture : std::exchange(m_allMapTexs, nullptr))
        Global::RemoveTexResoure(texture, true);
}

void BlueprintLightmapDataItem::onDestroy()
{
    DestroyMapTexs();
}

void Map3DHDTextures::ApplyHDMapTexs(const List<Map3dHDTextureData>& mMap3dHDTextureData,
                                     const List<Map3dHDMaterialData>& map3dHDInfo)
{
    const Map<int32_t, Ref<Material>> materials;
    // All materials are entered before the first texture is set, so doubled ids throw before this
    // call has changed any material.
    for (const Map3dHDMaterialData& info : map3dHDInfo)
        materials.add(info.mMaterialGUID, info.mMainMateria);
    for (const Map3dHDTextureData& texture : mMap3dHDTextureData)
        for (const Map3dMaterialData& use : texture.mMap3dMatData)
            if (materials.has(use.mMaterialGUID))
                materials.at(use.mMaterialGUID)
                    ->setTexture(use.mShaderProName, texture.mMainTexture);
}

void Map3DHDTextures::DestroyMapTexs()
{
    for (const Map3dHDTextureData& texture : mMap3dHDTextureData)
        Global::RemoveTexResoure(texture.mMainTexture, true);
}

void Map3DHDTextures::onDestroy()
{
    DestroyMapTexs();
}
