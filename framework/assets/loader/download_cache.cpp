/*
 * Decides where a download lies on the device, and writes and deletes the files there.
 * UrlToCachePath is the common mapping from address to path: the loader asks it before a fetch to
 * look for a saved copy, and SaveFile asks it afterwards to store one. The result depends on the
 * save folder and the server addresses, so a change of either sends later look-ups elsewhere.
 */
#include "assets/loader/addresses.h"
#include "assets/loader/loader.h"
#include "core/diagnostics/log.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/md5.h"
#include "engine/base/files.h"
#include "engine/base/letter_case.h"
#include "engine/platform/bridge.h"
#include "engine/platform/device.h"

namespace BrindleEngine {

Text Loader::SavePath() const
{
    return mSavePath;
}

void Loader::SetSavePath(const Text& savePath)
{
    // Paths are made by plain appending, so without the slash "cache" and "a.png" would become
    // "cachea.png".
    mSavePath = savePath.ends_with('/') ? savePath : savePath + "/";
}

void Loader::SetServerPath(const Text& gp, const Text& gp2)
{
    serverPath = withSingleSlashes(gp);
    serverPath2 = withSingleSlashes(gp2);
}

Text Loader::FileUrl(const Text& path)
{
    return (Device::platform() == Platform::IPhone ? "file://" : "file:///") + path;
}

Text Loader::LocalUrl(const Text& path) const
{
    return mIsWebGL ? path : FileUrl(path);
}

Text Loader::GetLocalPathFromUrl(const Text& url) const
{
    return UrlToCachePath(url);
}

// Whether a path stays in the cache, also when it is read as a server reads it, to whom "%2e%2e%2f"
// is "../".
static bool staysInCache(Text path)
{
    path.erase(0, path.find_first_not_of('/'));
    // Lower case comes first, so that "%2E" is found too. "a/%2E%2E%2Fb" becomes "a/../b" and is
    // refused, although it would end up inside.
    path = lowerCase(path);
    return staysInside(replaceAll(replaceAll(withoutLastQuery(path), "%2e", "."), "%2f", "/")) &&
           path.find("/../") == Text::npos;
}

Text Loader::UrlToCachePath(const Text& url) const
{
    // Without a server address to cut off, the name is the digest's first eight hex digits as a
    // decimal number: "0000001f" gives "31".
    if (!isWebAddress(url) || serverPath.empty())
        return mSavePath + std::to_string(std::stoul(md5(url).substr(0, 8), nullptr, 16));
    Text rest = replaceAll(url, serverPath, "");
    if (!serverPath2.empty())
        rest = replaceAll(rest, serverPath2, "");
    return staysInCache(rest) ? mSavePath + rest : Text();
}

void Loader::SaveFile(const Party& party, const Bytes& bytes)
{
    const LoadInfo& info = *party.front();
    const auto wantsSaving = [](const Ref<LoadInfo>& one) { return one->IsSaveFile; };
    // One request that wants saving is enough to save for the whole party.
    if (info.AssetBundleFromLocalFile || std::ranges::none_of(party.view(), wantsSaving))
        return;

    const Text path = UrlToCachePath(info.Url);
    if (path.empty())
        BQUtil::LoggerHelper2::Error("!!! not saved, it would leave the cache: " +
                                     forLog(info.Url));
    if (path.empty() || !FileHelper::WriteBytes(withoutLastQuery(path), bytes)) {
        for (const Ref<LoadInfo>& one : party)
            one->SaveFailed();
    } else if (mIsWebGL)
        Bridge::find("HostPage")->call("SyncFiles", {});
}

// Deletes a damaged copy from the cache, so that the next request downloads the file again.
void Loader::DropSavedCopy(const Text& url)
{
    // An empty cache path would be a prefix of every path, so it must rule out the deletion.
    const Text path = localPath(url), cache = localPath(mSavePath);
    std::error_code problem;
    if (!cache.empty() && path.starts_with(cache) && staysInCache(path.substr(cache.size())))
        std::filesystem::remove(path, problem);
}

}
