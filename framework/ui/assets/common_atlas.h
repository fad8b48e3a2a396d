#pragma once

#include "engine/names.h"

namespace engine {
class Atlas;
class Material;
class Sprite;
class Texture;
}

// Assets that are unloaded when the panel that uses them is destroyed.
struct CommonUnLoadAtlas {
    Text name;
    Ref<Texture> texture;
    Ref<Material> material;

    void Release() const;
};

struct CommonAtlasData {
    Text atlasName, path;
    List<Ref<Sprite>> SpriteList;
};

// Gives sprites of a template their shared atlases: when the panel is created, or as soon as the
// atlases have loaded.
class CommonAtlas : public Component {
public:
    List<CommonAtlasData> AtlasDataList;
    List<CommonUnLoadAtlas> UnloadAsset;
    bool AutoRelease = true;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    static Ref<Atlas> LoadAtlas(const Text& atlasName, const Text& path);
    void OnLoadAtlasAssetDone(const Text& atlasName);
    void StopWaiting();

    int32_t loadedAtlasNum = 0;
};

// Gives sprites the atlas of the menus.
class PublicAtlaSet : public Component {
public:
    List<Ref<Sprite>> sprites;

protected:
    void onStart() override;
};

// Gives the sprite of its node the atlas of the items' frames, if that has loaded.
class BQItemAtlas : public Component {
protected:
    void onStart() override;
};
