#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Fills Global::AtlasDic: with the program's own atlases at once, with the others after the update.
class AssetsCacheManager : public Component {
public:
    using OnLoadAltasAssetDone = Callback<Text>;

    static Ref<AssetsCacheManager> _instance();  // none before the start-up has made it

    void LoadAtlas();      // called when the resources are up to date
    void LoadPreAssets();  // loads dependency bundles and sounds once the tables are there

    // Raised with the name of each atlas that arrives.
    static inline Event<Text> onLoadAtlasAssetDone;

protected:
    void onCreate() override;

private:
    void LoadPreHotFixAtlas();
    void InitAtlasDict();
    void OnLoadAtlasDone(const Value& retVal, const Value& param);
    void LuaLoadPreAssets();

    static inline Ref<AssetsCacheManager> instance;
    Map<Text, Text> loadAtlasDict;  // names of atlases by those of their bundles
};
