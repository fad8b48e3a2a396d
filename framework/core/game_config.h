#pragma once

#include "engine/names.h"

// The folders that the client reads and writes, and the switches of test builds.
class GameConfigManager : public Component {
public:
    static Ref<GameConfigManager> _instance();  // made on first use

    static bool IS_BQ_DEMO();
    static void SET_BQ_DEMO(bool state);
    static bool IS_Intranet();
    static void SET_Intranet(bool state);

    static Text GetOs();
    // Whether the Marl platform has chosen the server already. Only a script can say so.
    static bool IsMarlSDK();

    static void FindFolders();  // sets the paths below to the device's folders
    static void InitLoader();
    static void SaveLoaderPath();
    static void SetServerPath();

    // For developers: the first two return folders that GameConfig.txt in the package folder names,
    // the third logs the names of all files in a folder.
    static Text GetExportJsonPath();
    static Text GetExcelConfigPath();
    void GetAllFile(const Text& dirPath);

    static inline bool isUseObb = false;
    static inline bool UsePlatformTextureFormat = true;
    static inline bool AudioAssetBundleUseUnloadFalse = false;
    static inline bool BQ_DEMO = false;  // a demo build, which writes debug lines
    static inline bool isIntranet = false;
    static inline Text PLATFORM_PATH;
    static inline Text PLATFORM_SERVER_PATH;  // goes behind the addresses of the resource servers
    static inline Text APP_PATH_D;  // the writable folder; each of these paths ends in "/"
    static inline Text STREAM_PLATFORM_PATH_D;
    static inline Text STREAM_PATH_D;
    static inline Text STREAM_PLATFORM_PATH;
    static inline Text ASSET_CACHE_NAME_D = "cache/";
    static inline Text DEFAULT_ASSET_CACHE_NAME = "cache";
    static inline Text OBB_PLATFORM_PATH_D;

    Text configName;
    bool isUseInsideUI = false;
    bool isUseInsideGameAsset = false;
    bool isCanWriteAndroidOutLog = false;  // keeps the engine's log in outLog.txt too
    Text Editor_ChannelID;
    Text Editor_Domain;

protected:
    void onCreate() override;

private:
    static inline Ref<GameConfigManager> instance;
};
