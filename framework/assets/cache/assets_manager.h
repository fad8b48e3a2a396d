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

    // asset_locations.cpp: where things lie.

    // The place of a resource's newest version; isSave where that is the server. None, with an
    // empty finalPath, for a path that no list knows.
    Ref<UnpackAssetsData> CheckAssetUrl(const Text& path, Text& finalPath, bool& isSave);
    bool IsNewerThanPackage(const Text& path) const;  // the server lists another version
    Text CheckIsUseObb(const Text& path) const;       // the folder that has it
    static Text ForceParseCachePath(const Text& path);
    static Text ForceParsePathIngoreServer(const Text& path);  // the cache's, else the package's
    static void SetAssetsCacheDir(const Text& cacheDir);       // takes a resource version

    // With the digest of its list entry, a file of other content counts as not loaded.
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
    static Text GetAssetsUpdateUrl(const Text& md5);  // of the server's list for that version

    // assets_manager.cpp: the records. Entries whose path would leave its folder are left out.
    void AddStreamingAssetsUnpackAssetsDic(const FileList& entries);
    void AddObbUnpackAssetsDic(const FileList& entries);
    void AddLocalUnpackAssetsDic(const FileList& entries);
    void AddServerUnpackAssetsDic(const FileList& entries);
    void ClearStreamingUnpackAssetsDic();
    void ClearObbUnpackAssetsDic();
    void ClearLocalUnpackAssetsDic();
    void ClearServerUnpackAssetsDic();
    void SetLocalUnpackAssetsData(const Ref<UnpackAssetsData>& entry);  // its file is in the cache

    void AddChannelStreamingAssetsDic(const List<Ref<ChannelAssetsConfigData>>& entries);
    void ClearChannelStreamingAssetsDic();
    Ref<ChannelAssetsConfigData> GetChannelAssetsConfig(const Text& name) const;

    static Map<Text, Text> ParsePreLoadConfig(const Text& json);   // a Fault for a damaged one
    void AddPreLoadConfigAssetsDic(const Map<Text, Text>& texts);  // in the place of the old ones
    void ClearPreLoadConfigAssetsDic();
    Text GetPreLoadConfigConfig(const Text& name) const;  // empty for an unknown one

    // A record that can't be written stays as it was.
    static bool Save_Local_Version();
    bool Save_Local_Assets_Unpack();
    static bool Save_Server_Assets_Unpack(const Text& serverJson);
    void SaveCacheByTime();  // at most every three minutes
    static void DeleteUnnecessaryAssets(const FileList& entries);

    static int64_t CalculateUpdateSize(const FileList& entries);
    static Text ConvertToFileSizeString(int64_t current, int64_t total);  // "1.00 / 2.50 MB"

    // The file lists, by path.
    Map<Text, Ref<UnpackAssetsData>> StreamingAssetsDataDic;  // of the package
    Map<Text, Ref<UnpackAssetsData>> ObbUnpackAssetsDataDic;  // of the expansion file
    Map<Text, Ref<UnpackAssetsData>> LocalUnpackAssetsDataDic;
    Map<Text, Ref<UnpackAssetsData>> ServerUnpackAssetsDataDic;
    Map<Text, Ref<ChannelAssetsConfigData>> ChannelAssetsConfigDataDic;
    Map<Text, Text> PreLoadConfigDataDic;  // texts for the screens before the tables

    static inline bool FinishUpdateProcess = false;  // the login panel has opened
    static inline bool nowExite = false;             // scripts may ask to quit without saving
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

    // The folders of the kinds of resources.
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
