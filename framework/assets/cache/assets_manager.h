#pragma once

#include "assets/cache/unpack_assets_data.h"
#include "assets/loader/load_info.h"
#include "assets/loader/source_loader_type.h"

// Knows where each resource is read from (the package, the expansion file, the download cache or
// the resource server) and keeps the records that say so.
class AssetsManager : public Component {
public:
    using FileList = List<Ref<UnpackAssetsData>>;

    static Ref<AssetsManager> _instance();  // made on first use

    // asset_locations.cpp: the places of resources and records.

    // Finds the newest version of a resource. finalPath is its place, and isSave is true if that is
    // the server. For a path that no list knows, this returns none, and finalPath is empty.
    Ref<UnpackAssetsData> CheckAssetUrl(const Text& path, Text& finalPath, bool& isSave);
    Text UrlOf(const Text& path);  // the same for scripts, which get only the place
    bool IsNewerThanPackage(const Text& path) const;  // whether the server has another version
    Text CheckIsUseObb(const Text& path) const;       // the folder that has the resource
    static Text ForceParseCachePath(const Text& path);
    // Returns the address of the cached file, or else of the package's.
    static Text ForceParsePathIngoreServer(const Text& path);
    static void SetAssetsCacheDir(const Text& cacheDir);  // cacheDir: a version of the resources

    // If a digest is given, a file with other content counts as not loaded.
    static void LoadAsset(const Text& url, BrindleEngine::WWWEnum Enum,
                          InterSource::StaticData::SourceLoderType LoderType,
                          const BrindleEngine::LoadCallback& callback, bool savefile = false,
                          bool decode = false, bool downloadnow = false, const Value& param = {},
                          const Text& digest = {});

    static Text GetJsondb();
    static Text GetPatchpath();
    static Text GetChannelassetsDir();
    static Text GetVersionLocalUrl();
    static Text SaveVersionLocalUrl();
    static Text GetAssetsLocalCacheUrl();
    static Text SaveAssetsLocalCacheUrl();
    static Text GetAssetsLocalServerUrl();
    static Text SaveAssetsLocalServerLocalUrl();
    static Text GetAssetsStreamingLocalUrl();
    static Text GetAssetsObbLocalUrl();
    static Text GetChannelAssetsStreamingLocalUrl();
    static Text GetPreLoadConfigLocalUrl();
    static Text GetAssetsUpdateUrl(const Text& md5);  // address of the server's file list

    // assets_manager.cpp: the records. A file whose path would lead out of its folder isn't listed.
    void AddStreamingAssetsUnpackAssetsDic(const FileList& entries);
    void AddObbUnpackAssetsDic(const FileList& entries);
    void AddLocalUnpackAssetsDic(const FileList& entries);
    void AddServerUnpackAssetsDic(const FileList& entries);
    void ClearStreamingUnpackAssetsDic();
    void ClearObbUnpackAssetsDic();
    void ClearLocalUnpackAssetsDic();
    void ClearServerUnpackAssetsDic();
    // Lists a file that is now in the cache.
    void SetLocalUnpackAssetsData(const Ref<UnpackAssetsData>& entry);

    void AddChannelStreamingAssetsDic(const List<Ref<ChannelAssetsConfigData>>& entries);
    void ClearChannelStreamingAssetsDic();
    Ref<ChannelAssetsConfigData> GetChannelAssetsConfig(const Text& name) const;

    static Map<Text, Text> ParsePreLoadConfig(const Text& json);   // a damaged text is a Fault
    void AddPreLoadConfigAssetsDic(const Map<Text, Text>& texts);  // replaces the old texts
    void ClearPreLoadConfigAssetsDic();
    Text GetPreLoadConfigConfig(const Text& name) const;  // empty for an unknown name

    // A record that can't be written stays as it was.
    static bool Save_Local_Version();
    bool Save_Local_Assets_Unpack();
    static bool Save_Server_Assets_Unpack(const Text& serverJson);
    void SaveCacheByTime();  // saves the cache's list, at most every three minutes
    static void DeleteUnnecessaryAssets(const FileList& entries);

    static int64_t CalculateUpdateSize(const FileList& entries);
    static Text ConvertToFileSizeString(int64_t current, int64_t total);  // "1.00 / 2.50 MB"

    // The file lists, by path.
    Map<Text, Ref<UnpackAssetsData>> StreamingAssetsDataDic;  // of the package
    Map<Text, Ref<UnpackAssetsData>> ObbUnpackAssetsDataDic;  // of the expansion file
    Map<Text, Ref<UnpackAssetsData>> LocalUnpackAssetsDataDic;
    Map<Text, Ref<UnpackAssetsData>> ServerUnpackAssetsDataDic;
    Map<Text, Ref<ChannelAssetsConfigData>> ChannelAssetsConfigDataDic;
    // Texts for the screens that show before the tables have loaded.
    Map<Text, Text> PreLoadConfigDataDic;

    static inline bool FinishUpdateProcess = false;  // the login panel has opened
    static inline bool nowExite = false;             // set by scripts that quit without saving
    static constexpr int32_t pivotKB = 1024, pivotMB = 1024 * 1024;

    static inline Text Save_Local_Assets_Name = "unpack.json";
    static inline Text Save_Local_Cache_Assets_Name = "unpackCache.json";
    static inline Text Save_Server_Assets_Name = "unpackServer.json";
    static inline Text Save_Local_Version_Name = "version.txt";
    static inline Text Save_Obb_Assets_Name = "obbunpack.json";
    static inline Text channelassets_dir = "channelassets/";
    static inline Text channelassets_path = "assetsconfig.json";
    static inline Text pre_load_configuration_path = "pre_load_configuration.json";
    static inline Text jsondb_path = "json/jsondb.assetbundle";
    static inline Text patch_path = "patch/patch_p1.lua.txt";

    // The folders of the different kinds of resources.
    static inline Text ab_dir = "ab/";
    static inline Text map_dir = "map/";
    static inline Text data_vdm = "data/vdm/";
    static inline Text data_sfp = "data/sfp/";
    static inline Text data_mmPath = "data/mm/";
    static inline Text data_PlantPath = "data/Plant/";
    static inline Text data_TitleTexturePath = "data/TitleTexture/";
    static inline Text data_GoodIconPath = "data/i/";
    static inline Text data_SkillIcon = "data/i/";
    static inline Text data_CommonTexPath = "data/CommonTex/";
    static inline Text data_zpcjPath = data_CommonTexPath;
    static inline Text data_loginbjPath = data_CommonTexPath;
    static inline Text data_huodongL = data_CommonTexPath;
    static inline Text data_huodong = data_CommonTexPath;
    static inline Text data_huodong_yue = data_CommonTexPath;
    static inline Text data_huodong_bigbg = data_CommonTexPath;
    static inline Text data_rmbranking = data_CommonTexPath;
    static inline Text data_ancientruins = data_CommonTexPath;
    static inline Text data_shizhuang = data_CommonTexPath;
    static inline Text data_libao = data_CommonTexPath;

protected:
    void onPause(bool paused) override;
    void onQuit() override;

private:
    static Text ParseLocalUrl(const Text& name, bool cacheP);
    Routine SaveCacheTime();
    static void RunOnStart();
    static bool WantsToQuit();

    static inline Ref<AssetsManager> instance;
    bool cansave = true;
};
