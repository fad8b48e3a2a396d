#pragma once

#include "engine/names.h"

namespace engine {
class Atlas;
class Material;
class Sprite;
class Texture;
}

// What a panel takes along when it goes.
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

// Gives sprites of a template their shared atlases: when the panel is made, or when they arrive.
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

// Gives the sprite of its node the atlas of the items' frames, if that is there.
class BQItemAtlas : public Component {
protected:
    void onStart() override;
};
