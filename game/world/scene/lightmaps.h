#pragma once

#include "engine/names.h"
#include "engine/render/renderer.h"
#include "engine/render/surroundings.h"

// A terrain may come with its light baked, and with a second bundle of sharper textures. These
// records are values, so that each copy of a terrain has its own records, which name its own
// renderers.

// The lightmap of a renderer, and the renderer's part of it.
struct RendererLightmapInfo {
    Ref<Renderer> renderer;
    int32_t lightmapIndex = 0;
    Vec4 lightmapOffsetScale{1, 1, 0, 0};
};

struct RendererFogInfo {
    bool fogOpen = false;
    Color fogColor;
    FogMode fogMode = FogMode::Linear;
    float fogStartDistance = 0, fogEndDistance = 0, fogDensity = 0;
    int32_t ambientMode = 0;
    Color ambientModeColor, equatorColor, groudColor;
};

// A material that can take sharper textures.
struct Map3dHDMaterialData {
    int32_t mMaterialGUID = 0;
    Ref<Material> mMainMateria;
    List<Text> mShaderProNames;
};

// One use of a sharp texture.
struct Map3dMaterialData {
    int32_t mMaterialGUID = 0;
    Text mMaterialName, mShaderProName;
};

struct Map3dHDTextureData {
    int32_t mTextureGUID = 0;
    Ref<Texture> mMainTexture;
    List<Map3dMaterialData> mMap3dMatData;
};

// Belongs to a terrain. While it lives, its lightmaps are in the scene's list. It also sets the fog
// and the surrounding light.
class BlueprintLightmapData : public Component {
public:
    RendererFogInfo m_RendererFogInfo;
    List<RendererLightmapInfo> m_RendererInfo;
    List<Ref<Texture>> m_Lightmaps, m_allMapTexs;
    List<Map3dHDMaterialData> m_Map3dHDInfo;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    static List<Ref<BlueprintLightmapData>> placed;
    int32_t firstLightmap = 0;  // the place of its first lightmap in the scene's list
};

// Belongs to the bundle of sharper textures. The renderers of that bundle use the terrain's
// lightmaps.
class BlueprintLightmapDataItem : public Component {
public:
    void Init(const Ref<BlueprintLightmapData>& data);
    static void ApplyRendererInfo(const List<RendererLightmapInfo>& infos,
                                  int32_t lightmapOffsetIndex);
    void DestroyMapTexs();

    List<RendererLightmapInfo> m_RendererInfo;
    List<Ref<Texture>> m_Lightmaps, m_allMapTexs;
    List<Map3dHDMaterialData> m_Map3dHDInfo;

protected:
    void onDestroy() override;
};

// Belongs to the same bundle, and holds its textures with the materials that they are for.
class Map3DHDTextures : public Component {
public:
    // Throws a KeyFault if two materials have the same id.
    static void ApplyHDMapTexs(const List<Map3dHDTextureData>& mMap3dHDTextureData,
                               const List<Map3dHDMaterialData>& map3dHDInfo);
    void DestroyMapTexs();

    List<Map3dHDTextureData> mMap3dHDTextureData;

protected:
    void onDestroy() override;
};
