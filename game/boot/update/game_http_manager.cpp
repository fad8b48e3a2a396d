/*
 * Loads the script patch and the configuration tables when the client starts, and opens the login
 * once the dependencies are loaded. LoadPatch leads through PatchLoaderDown to LoadJsonsDB and
 * LoadDone, each begun when the one before is finished. The message UPDATE_LOAD_DEP_COMPLETE later
 * leads through LoadDepeAbCallback to OpenLogin. Both downloads get their address and digest from
 * locate.
 */
#include "boot/update/game_http_manager.h"

#include "assets/cache/assets_cache_manager.h"
#include "assets/net_load_data.h"
#include "boot/preload/net_loader_master.h"
#include "boot/project_root.h"
#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "core/text/encodings.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "engine/assets/voucher.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/dialog/system_dialog.h"

namespace {

// Where the newest version of a resource lies. It is empty for a resource that no list knows.
struct Location {
    Text url, digest;
    bool isPackaged = false;
};
Location locate(const Text& path)
{
    Location place;
    bool isOnServer = false;
    AssetsManager& assets = *AssetsManager::_instance();
    if (const auto file = assets.CheckAssetUrl(path, place.url, isOnServer)) {
        place.digest = file->m;
        // The file is the package's own if the entry found equals the one in the package's list.
        place.isPackaged = file == assets.StreamingAssetsDataDic.get(path);
    }
    return place;
}

}

// Creates the component at the first call. The result of add isn't needed, because onCreate stores
// the component in instance; this relies on onCreate having run when add returns.
Ref<GameHttpManager> GameHttpManager::_instance()
{
    if (!instance) {
        LoggerHelper::Debug("GameHttpManager Instance");
        Node::create("GameHttpManager")->add<GameHttpManager>();
    }
    return instance;
}

// This component decides whose scripts may run. So a template may bring it only if the template's
// own scripts may run.
GameHttpManager::GameHttpManager()
{
    if (!Voucher::isThere())
        throw Fault("nobody vouches for a template that would vouch for scripts");
}

void GameHttpManager::onCreate()
{
    instance = this;
    listen(LocalMsgType::UPDATE_LOAD_DEP_COMPLETE, &GameHttpManager::LoadDepeAbCallback);
}

// The patch runs before the tables are read, so that it can change everything that follows.
void GameHttpManager::LoadPatch()
{
    LoggerHelper::Debug("LoadPatch---->>加载补丁文件!");
    const auto [url, digest, isPackaged] = locate(AssetsManager::GetPatchpath());
    LoggerHelper::Debug("----------------->>>>>>>>>>" + urlForLog(url));
    // isPackaged travels with the request and comes back as the second argument of
    // PatchLoaderDown.
    Global::netload->LoadUrl(url, {this, &GameHttpManager::PatchLoaderDown}, isPackaged, digest);
}

// A missing patch only leaves a warning. The tables are loaded next in either case, so the start
// doesn't depend on a patch.
void GameHttpManager::PatchLoaderDown(const Value& retValue, const Value& isPackaged)
{
    if (const Text patch = textIn(retValue); patch.empty())
        LoggerHelper::Warning("找不到补丁文件!");
    else
        guard("the patch", [&] {
            // Set before PatchScript gets the patch. For a patch from elsewhere trustedPatch stays
            // as it is.
            if (isPackaged.to<bool>())  // the package's own patch needs no digest from the operator
                NewLuaManager::trustedPatch = NewLuaManager::DigestOf(patch);
            if (NewLuaManager::Instance()->PatchScript(patch, "patch1"))
                LoggerHelper::Warning("补丁文件应用成功!");
        });
    LoadJsonsDB();
}

void GameHttpManager::LoadJsonsDB()
{
    LoggerHelper::Debug("LoadJsonsDB---->>加载配置文件!");
    const auto [url, digest, isPackaged] = locate(AssetsManager::GetJsondb());
    LoggerHelper::Debug("LoadJsonsDB------>Path:" + urlForLog(url));
    // The channel hears "startcdn" here and "endcdn" at the end of LoadDone, after the tables have
    // been taken over.
    GameSdkManager::_instance()->CommonUToS("sdkupevent", "startcdn");
    AssetsManager::LoadAsset(url, BrindleEngine::WWWEnum::MAIN_ASSET,
                             InterSource::StaticData::SourceLoderType::ASSET,
                             {this, &GameHttpManager::LoadDone}, /*savefile*/ false,
                             /*decode*/ false, /*downloadnow*/ true, {}, digest);
}

void GameHttpManager::LoadDone(const Value& retval)
{
    // Anything but a ClientConfigDB counts as damaged. The start then ends with the dialog, before
    // JsonDB is touched.
    if (!retval.is<Ref<ClientConfigDB>>()) {
        // If the damaged tables are the cache's copy, the next start downloads them again.
        AssetsManager& assets = *AssetsManager::_instance();
        // The result of remove tells whether the cache had an entry for the tables, and only then
        // is the list saved.
        if (assets.LocalUnpackAssetsDataDic.remove(AssetsManager::GetJsondb()))
            assets.Save_Local_Assets_Unpack();
        return ShowError(preloadText("Config_Error"), {});
    }
    JsonDB::Init(retval.exact<Ref<ClientConfigDB>>());
    InterSource::NetLoaderMaster::SetDBGlobalDic();
    Global::JsonSetGlobalText();
    LoggerHelper::Debug("配置解析完成!");
    AssetsCacheManager::_instance()->LoadPreAssets();
    GameSdkManager::_instance()->CommonUToS("sdkupevent", "endcdn");
}

// The texts come from preloadText because this dialog is also needed when the tables couldn't be
// loaded.
void GameHttpManager::ShowError(const Text& desp, const Callback<>& callback)
{
    const auto dialog = systemDialog(preloadText("Title_Tip"), desp, preloadText("Sure"), callback);
    dialog->isSystemTip = false;
    showDialog(dialog);
}

void GameHttpManager::LoadDepeAbCallback()
{
    LoggerHelper::Debug("依赖包加载完成!");
    LoadUILongstandingWindow();
    OpenLogin();
}

void GameHttpManager::LoadUILongstandingWindow()
{
    ProjectRoot::_instance()->LoadLongstandingWindow();
}

// Announces the end of the update before the login panel opens, and sets up the managers after it.
// uiMsgReceive has to exist by now.
void GameHttpManager::OpenLogin()
{
    LoggerHelper::Debug("发送检测完更新资源流程");
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
    LuaCallFun();
    LoggerHelper::Debug("打开登陆界面--------->>>>>>  接下来就是sdk登陆等流程了");
    Global::uiMsgReceive->OpenLoginPanel();
    Global::uiMsgReceive->InitManagersProxy(1);
}

void GameHttpManager::LuaCallFun() {}

// Passes the bytes of the text on unchanged, and decodeText makes a new text of them.
Text GameHttpManager::get_uft8(const Text& unicodeString)
{
    return decodeText(Bytes(unicodeString.begin(), unicodeString.end()));
}

// Gives an empty text for whatever isn't a text, so a caller like PatchLoaderDown needs only the
// test for empty.
Text GameHttpManager::textIn(const Value& loaded)
{
    return loaded.is<Text>() ? loaded.exact<Text>() : Text();
}

void GameHttpManager::tell(const Text& text)
{
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_LOADING_TIP, text);
}

// Title, text and button are keys for preloadText. ShowError differs in this, since its desp is
// shown as given.
void GameHttpManager::ask(const Text& title, const Text& text, const Text& button,
                          const Callback<>& action)
{
    showSystemDialog(preloadText(title), preloadText(text), preloadText(button), action);
}
