/*
 * Holds the lists of files, the channel's settings and the early texts in memory, and writes the
 * records of the download cache to disk. File lists arrive parsed and pass through enter(), which
 * drops empty entries and those that isSafe rejects, and files the others by path. SaveCacheByTime
 * limits how often it writes the cache's list, while pausing and quitting write it regardless of
 * that interval. The records are written through save(), which logs the outcome and returns it.
 */
#include "assets/cache/assets_manager.h"

#include "assets/config.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/json.h"
#include "core/text/preload_text.h"
#include "engine/base/files.h"
#include "engine/scene/scene.h"

#include <fmt/format.h>

#include <cmath>
#include <mutex>

Ref<AssetsManager> AssetsManager::_instance()
{
    if (!instance) {
        LoggerHelper::Debug("AssetsManager Instance");
        instance = Node::create("AssetsManager")->add<AssetsManager>();
        // call_once registers the quit request a single time, even if the manager has to be made
        // again.
        static std::once_flag started;
        std::call_once(started, RunOnStart);
    }
    return instance;
}

// File lists.

// Whether the file that an entry names stays in its folder. Files of the lists are written and
// deleted.
static bool isSafe(const UnpackAssetsData& entry)
{
    if (staysInside(entry.p) && (entry.a.empty() || staysInside(entry.a)))
        return true;
    LoggerHelper::Error("a listed file would lie outside its folder: \"" + entry.p + "\"");
    return false;
}

static void enter(const Map<Text, Ref<UnpackAssetsData>>& table,
                  const AssetsManager::FileList& entries)
{
    // Entries add to what the table already has, and for a repeated path the last one wins. A
    // caller that wants just the new list clears the table first.
    for (const Ref<UnpackAssetsData>& entry : entries)
        if (entry && isSafe(*entry))
            table.set(entry->p, entry);
}

void AssetsManager::AddStreamingAssetsUnpackAssetsDic(const FileList& entries)
{
    enter(StreamingAssetsDataDic, entries);
}

void AssetsManager::AddObbUnpackAssetsDic(const FileList& entries)
{
    enter(ObbUnpackAssetsDataDic, entries);
}

void AssetsManager::AddLocalUnpackAssetsDic(const FileList& entries)
{
    enter(LocalUnpackAssetsDataDic, entries);
}

void AssetsManager::AddServerUnpackAssetsDic(const FileList& entries)
{
    enter(ServerUnpackAssetsDataDic, entries);
}

void AssetsManager::ClearStreamingUnpackAssetsDic()
{
    StreamingAssetsDataDic.clear();
}

void AssetsManager::ClearObbUnpackAssetsDic()
{
    ObbUnpackAssetsDataDic.clear();
}

void AssetsManager::ClearLocalUnpackAssetsDic()
{
    LocalUnpackAssetsDataDic.clear();
}

void AssetsManager::ClearServerUnpackAssetsDic()
{
    ServerUnpackAssetsDataDic.clear();
}

void AssetsManager::SetLocalUnpackAssetsData(const Ref<UnpackAssetsData>& entry)
{
    enter(LocalUnpackAssetsDataDic, {entry});
}

void AssetsManager::DeleteUnnecessaryAssets(const FileList& entries)
{
    // These entries come straight from the caller and not from a table, so isSafe is applied here
    // too. Only the files are removed; the tables stay as they are.
    for (const Ref<UnpackAssetsData>& entry : entries)
        if (entry && isSafe(*entry)) {
            LoggerHelper::Debug("删除多余文件: " + entry->GetCachePath());
            FileHelper::DeleteFile(entry->GetCachePath());
        }
}

int64_t AssetsManager::CalculateUpdateSize(const FileList& entries)
{
    // The sum has 64 bits because 32-bit sizes can overflow together: three files of 1073741824
    // bytes make 3221225472.
    int64_t size = 0;
    for (const Ref<UnpackAssetsData>& entry : entries)
        size += entry ? entry->s : 0;
    return size;
}

Text AssetsManager::ConvertToFileSizeString(int64_t current, int64_t total)
{
    // 1 of 3 bytes gives "33%". A total of zero gives "0%" instead of a division by zero.
    if (Game::showsDownloadsInPercent())
        return fmt::format("{}%",
                           total > 0 ? std::lrint(100.0 * double(current) / double(total)) : 0);
    // The total picks the unit for both numbers. 1048576 of 2621440 bytes gives "1.00 / 2.50 MB".
    // Below a megabyte, integer division drops the remainder, so 1536 of 2560 bytes gives "1 / 2
    // KB".
    if (total >= pivotMB)
        return fmt::format("{:.2f} / {:.2f} MB", float(current) / pivotMB, float(total) / pivotMB);
    if (total >= pivotKB)
        return fmt::format("{} / {} KB", current / pivotKB, total / pivotKB);
    return fmt::format("{} / {} B", current, total);
}

// Settings and texts of the channel.

void AssetsManager::AddChannelStreamingAssetsDic(const List<Ref<ChannelAssetsConfigData>>& entries)
{
    for (const Ref<ChannelAssetsConfigData>& entry : entries)
        ChannelAssetsConfigDataDic.set(entry->name, entry);
}

void AssetsManager::ClearChannelStreamingAssetsDic()
{
    ChannelAssetsConfigDataDic.clear();
}

Ref<ChannelAssetsConfigData> AssetsManager::GetChannelAssetsConfig(const Text& name) const
{
    return ChannelAssetsConfigDataDic.get(name);
}

Map<Text, Text> AssetsManager::ParsePreLoadConfig(const Text& json)
{
    Map<Text, Text> texts;
    // A member such as "tip": {"content": "Wait"} becomes the text "Wait" under the key "tip".
    for (const auto& member : parseJson(json).exact<ValueMap>())
        texts.set(member.key.to<Text>(),
                  JsonCastHelper::JsonDataGetString(member.value, "content"));
    return texts;
}

void AssetsManager::AddPreLoadConfigAssetsDic(const Map<Text, Text>& texts)
{
    PreLoadConfigDataDic = texts;
}

void AssetsManager::ClearPreLoadConfigAssetsDic()
{
    PreLoadConfigDataDic = {};
}

Text AssetsManager::GetPreLoadConfigConfig(const Text& name) const
{
    return PreLoadConfigDataDic.get(name);
}

Text preloadText(const Text& key)
{
    return AssetsManager::_instance()->GetPreLoadConfigConfig(key);
}

// Saving the records.

static bool save(const Text& record, const Text& path, const Text& content)
{
    if (!replaceFile(path, content)) {
        LoggerHelper::Error(record + "(失败)----->>>>" + path + "     error:can't write the file");
        return false;
    }
    LoggerHelper::Debug(record + "(成功)----->>>>" + path);
    return true;
}

bool AssetsManager::Save_Local_Version()
{
    LoggerHelper::Debug("Save_Local_Version-->" + config::assetsVersion);
    return save("Save_Local_Version", SaveVersionLocalUrl(), config::assetsVersion);
}

bool AssetsManager::Save_Local_Assets_Unpack()
{
    // Just the entries are written, as each holds its path p, from which enter() can build the
    // keys again.
    return save("Save_Local_Assets", SaveAssetsLocalCacheUrl(),
                JsonParse::toJson(LocalUnpackAssetsDataDic.values()));
}

bool AssetsManager::Save_Server_Assets_Unpack(const Text& serverJson)
{
    return save("Save_Server_Assets_Unpack", SaveAssetsLocalServerLocalUrl(), serverJson);
}

void AssetsManager::SaveCacheByTime()
{
    // A call during the wait is dropped, not put off. What has changed by then reaches the disk
    // with the next call after the wait, or on a pause or quit.
    if (!cansave)
        return;
    startRoutine(SaveCacheTime());
    Save_Local_Assets_Unpack();
}

Routine AssetsManager::SaveCacheTime()
{
    cansave = false;
    co_await seconds(180);
    cansave = true;
}

void AssetsManager::onPause(bool paused)
{
    LoggerHelper::Debug("OnApplicationPause---------------->>>>>" + textOf(paused));
    // Mobile systems may end a paused app without a quit event, so this can be the last chance to
    // save.
    if (paused)
        Save_Local_Assets_Unpack();
}

void AssetsManager::onQuit()
{
    LoggerHelper::Debug("OnApplicationQuit---------------->>>>>");
    // With nowExite set, both the save and Game::prepareToQuit are skipped.
    if (nowExite)
        return;
    LoggerHelper::Debug("OnApplicationQuit----------------call sdkRelease>>>>>");
    Save_Local_Assets_Unpack();
    Game::prepareToQuit();
}

void AssetsManager::RunOnStart()
{
    App::addQuitRequest(WantsToQuit);
}

bool AssetsManager::WantsToQuit()
{
    LoggerHelper::Debug("OnApplicationQuit WantsToQuit ------------>nowExite=" + textOf(nowExite));
    return true;
}
