#pragma once

#include "boot/update/server_list.h"
#include "core/events/event_handler.h"
#include "core/text/json.h"

struct UnpackAssetsData;

// Leads from the start of the program to the login: local records, the operator's configuration,
// the update, the patch, the tables. Each step is started by the answer to the one before, or by a
// dialog's button. Afterwards it keeps what the operator's service said.
class GameHttpManager : public Component, public Listener {
public:
    using FileList = List<Ref<UnpackAssetsData>>;

    GameHttpManager();
    static Ref<GameHttpManager> _instance();  // made on first use

    // local_records.cpp: reads what the package and earlier runs left, then calls back.
    void Init(const Callback<>& initCallback);
    static FileList ParseAssetsUpdateFileJson(const Text& jsonStr);  // none if it can't be read

    // init_query.cpp: the operator's addresses, switches, servers and versions.
    static Text GetDomainName();  // empty if the channel names none
    Text GetInitHttpUrl();
    void Get_Http_InitInfo();       // asks the operator's service, and goes on to the update
    void Get_Http_InitInfoAgain();  // only brings the servers and switches up to date
    // If the reply is an error message of the service, shows it and returns true. The dialog's
    // button repeats the query.
    bool CheckPHPIsFaile(const Text& jsonStr, const Callback<>& again = {});
    bool ParseHttpInitJson(const Text& jsonStr);
    bool GetPHPSwitchListState(const Text& key);
    bool CheckIsIosAuditing();  // an app store is reviewing this build
    bool CheckIosAuditShowConfirm();
    bool CheckIosAuditShowPercent();

    // server_list.cpp
    Ref<ServerItem> FindRecommendServer();
    Ref<ServerItem> FindServer(int32_t serverid);  // by its own id or that of its cross server
    bool CheckShowServerItem(const Ref<ServerItem>& item);
    // Whether the server lets the player in now. If not, and showLog is true, a notice tells him
    // why.
    bool CheckNeedOpen(const Ref<ServerItem>& item, bool showLog);
    static bool IsIpValid(const Text& ip);
    static bool IsPortValid(int32_t port);

    // version_checks.cpp: each is true when an update is due.
    bool CheckVersion(const Text& currentVersion, const Text& serverVersion);
    bool CheckAssetsVersion(const Text& currentVersion, const Text& serverVersion);
    // If an update is due, these two also show a dialog, whose button ends the program.
    bool CheckResVersionUpdateByVerifyLogin(const Text& _serverVersion);
    bool CheckApkVersionUpdateByVerifyLogin(const Text& _serverVersion);

    // game_http_manager.cpp: from current resources to the login.
    void LoadPatch();
    void LoadJsonsDB();
    void LoadUILongstandingWindow();
    void LuaCallFun();  // for scripts, just before the login panel opens
    static Text get_uft8(const Text& unicodeString);

    static inline List<Ref<ServerInfo>> ServerInfoList;
    Map<Text, Ref<ServerPageData>> serverPageDic;  // by name
    Ref<GamePackageInfo> packageInfo;
    List<int32_t> roleServerIdList;  // the servers on which the account has characters
    Text server_record_url;          // the address that tells roleServerIdList

    // The last init reply and its parts. A part that the reply didn't have is none.
    JsonData serverAllJson, param_listJson, switch_listJson, server_infoJson, version_infoJson;
    JsonData package_infoJson, assets_infoJson, pay_infoJson, page_server_infoJson;

protected:
    void onCreate() override;

private:
    // local_records.cpp
    void readRecords(size_t first);
    void GetAssetsLocalServerFile();

    // init_query.cpp
    void R_Get_Http_InitInfo();
    void sendInitQuery(const Text& url, const Callback<Value, Value>& answered);
    void Http_InitInfo_Callback(const Value& retValue);
    void Http_InitInfoAgain_Callback(const Value& retValue);
    void readParameters();
    bool readVersions();

    // server_list.cpp
    void readPages();
    bool ParseServerListInfo();
    List<Ref<ServerInfo>> ParseServerArea();
    bool ParsePackageInfoInfo();
    Ref<GamePackageInfo> ParsePackageInfo();

    // version_checks.cpp
    void HttpInitSucceed();
    bool CheckApkVersionUpdate();
    bool CheckAssetsVersionUpdate();
    bool isPackageOlderThan(const Text& version);

    // resource_update.cpp
    void Get_Http_AssetsUpdateFile();
    void R_Get_Http_AssetsUpdateFile();
    void Http_AssetsUpdateFile_Callback(const Value& retValue);
    void CheckAssetsUpdate();
    void startDownloads();
    void NetLoadAsset(Ref<UnpackAssetsData> downloadI);
    void NetAssetsLoadDown(const Value& retValue, const Value& param);
    void downloadFailed(const Ref<UnpackAssetsData>& file);
    void AssetsUpdateComplete();
    void UpdateFinish();

    // game_http_manager.cpp
    void PatchLoaderDown(const Value& retValue, const Value& isPackaged);
    void LoadDone(const Value& retval);
    void ShowError(const Text& desp, const Callback<>& callback);
    void LoadDepeAbCallback();
    void OpenLogin();
    static Text textIn(const Value& loaded);  // empty where the load failed
    static void tell(const Text& text);       // shows a text on the loading panel
    // Shows the system dialog. Its texts are given by their keys in the channel's preload texts.
    static void ask(const Text& title, const Text& text, const Text& button,
                    const Callback<>& action);

    static inline Ref<GameHttpManager> instance;
    Callback<> InitCallback;
    Text default_url, init_url;  // the address of the init query, without its parameters
    Text answerer;               // who alone could answer the init query when it was sent

    Text phpAssetsVersion;  // the version of the resources after this update
    Text listDigest;        // SHA-256 of the list of resources, if the operator has surely sent it
    bool isListSafe = false;  // the list has that digest, or comes over HTTPS
    // The setting that keeps the digest of the last safe list.
    static constexpr const char* safeListKey = "safe_resource_list";
    Text assetsUnpack;  // the list of resources, if it was fetched in this run
    FileList needDown;
    int64_t TotalUpdateSize = 0, CurrentUpdateSize = 0;  // bytes
    int32_t curerntUpdateAssetsCount = 0, maxAssetsCount = 0;
    int32_t update_retry_times = 0;      // failures of the present file in a row
    int32_t update_retry_times_max = 4;  // after more failures a dialog asks the player
};
