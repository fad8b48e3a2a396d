/*
 * Sets up the client's folders and its resource loader when the component is created, and keeps
 * the switches and paths that go with them. The order matters: FindFolders fills the paths from
 * which InitLoader builds the cache folder. The state is static, so the static methods work on it
 * without an object.
 */
#include "core/game_config.h"

#include "assets/config.h"
#include "assets/loader/loader.h"
#include "core/diagnostics/log.h"
#include "core/text/format_text.h"
#include "core/text/query.h"
#include "core/text/trim.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "engine/reflection/registry.h"

#include <sstream>

Ref<GameConfigManager> GameConfigManager::_instance()
{
    return instance ? instance : Node::create("GameConfigManager")->add<GameConfigManager>();
}

bool GameConfigManager::IS_BQ_DEMO()
{
    return BQ_DEMO;
}

void GameConfigManager::SET_BQ_DEMO(bool state)
{
    BQ_DEMO = state;
}

bool GameConfigManager::IS_Intranet()
{
    return isIntranet;
}

void GameConfigManager::SET_Intranet(bool state)
{
    isIntranet = state;
    // The loader learns of the new suffix only when SetServerPath runs again.
    PLATFORM_SERVER_PATH = state ? "and/" : "";
}

Text GameConfigManager::GetOs()
{
    switch (Device::platform()) {
    case Platform::Windows: return "windows";
    case Platform::IPhone:
    case Platform::Mac: return "ios";
    case Platform::Android: return "android";
    default: return "unknown";
    }
}

bool GameConfigManager::IsMarlSDK()
{
    return false;
}

void GameConfigManager::onCreate()
{
    // Stored before the other steps, so that a call of _instance from one of them finds this
    // object and doesn't make a second.
    instance = this;
    LoggerHelper::Debug("GameConfigManager----------> created");
    FindFolders();

    isUseObb = Registry::callStatic("GameSdkManager", "GetIsUseObb").to<bool>();
    OBB_PLATFORM_PATH_D = Registry::callStatic("GameSdkManager", "GetObbDecoPath").to<Text>();
    engine::Log::plain("GameConfigManager------------------->>>>isUseObb:" + textOf(isUseObb) +
                       "    OBB_PLATFORM_PATH_D:" + OBB_PLATFORM_PATH_D);

    guard("the loader's start", [] { InitLoader(); });
    guard("the loading of the settings",
          [] { Registry::callStatic("Setting3DStatic", "LoadData"); });
}

void GameConfigManager::FindFolders()
{
    const auto folder = [](const char* name, Text path) {
        LoggerHelper::Debug(name + Text("----------> ") + path);
        return path;
    };
    PLATFORM_PATH = "and/";
    APP_PATH_D = folder("APP_PATH_D", Device::dataPath() + "/");
    STREAM_PATH_D = folder("STREAM_PATH_D", Device::packagePath() + "/");
    // Needs STREAM_PATH_D from the line above: a package path "/pkg" gives "/pkg/" there and
    // "/pkg/and/" here.
    STREAM_PLATFORM_PATH_D = folder("STREAM_PLATFORM_PATH_D", STREAM_PATH_D + PLATFORM_PATH);
    STREAM_PLATFORM_PATH = folder("STREAM_PLATFORM_PATH", STREAM_PLATFORM_PATH_D);
}

void GameConfigManager::InitLoader()
{
    // Before FindFolders has run, APP_PATH_D is empty and this would be a relative path.
    const Text folder = APP_PATH_D + ASSET_CACHE_NAME_D;
    LoggerHelper::Debug("InitLoader缓存目录: " + folder);
    BrindleEngine::Loader::Instance()->Init(folder, false);
}

void GameConfigManager::SaveLoaderPath()
{
    LoggerHelper::Debug("SaveLoaderPath缓存目录: " + APP_PATH_D + ASSET_CACHE_NAME_D);
}

void GameConfigManager::SetServerPath()
{
    const Text server = config::assetsURL + PLATFORM_SERVER_PATH;
    LoggerHelper::Debug("服务器地址: " + urlForLog(server));
    BrindleEngine::Loader::Instance()->SetServerPath(server,
                                                     config::assetsURL2 + PLATFORM_SERVER_PATH);
}

// Returns one line of GameConfig.txt, counted from 0, as a folder. A missing file is read as an
// empty text, so it gives an empty result just as a file with too few lines does.
static Text folderNamed(size_t line)
{
    const std::optional<Bytes> file = readFile(Device::packagePath() + "/GameConfig.txt");
    std::istringstream lines(file ? Text(file->begin(), file->end()) : Text());
    Text folder;
    for (size_t i = 0; i <= line; ++i)
        if (!std::getline(lines, folder))
            return {};
    // Cuts off a comment. Without a '#', find returns npos, which erase would reject by throwing;
    // min turns it into the text's length, and nothing is cut. "D:\out # json" ends up as
    // "D:/out".
    folder.erase(std::min(folder.find('#'), folder.size()));
    std::ranges::replace(folder, '\\', '/');
    return Text(trimmed(folder));
}

Text GameConfigManager::GetExportJsonPath()
{
    return folderNamed(0);
}

Text GameConfigManager::GetExcelConfigPath()
{
    return folderNamed(2);
}

void GameConfigManager::GetAllFile(const Text& dirPath)
{
    if (Device::platform() != Platform::Android)
        return;
    // Lists the folder's direct entries, subfolders included, but not what is inside those. A
    // folder that doesn't exist makes the iterator throw.
    for (const auto& file : std::filesystem::directory_iterator(STREAM_PATH_D + dirPath))
        LoggerHelper::Error("fileName: " + file.path().filename().string());
}
