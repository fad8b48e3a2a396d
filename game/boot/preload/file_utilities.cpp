/*
 * Offers file access, text conversion, asset loading and a simple error dialog as methods of
 * NetLoaderMaster. Nearly all of them pass their arguments straight to the helper that does the
 * work, and none touches the loader's counters or its connection.
 */
#include "assets/cache/assets_manager.h"
#include "assets/loader/loader.h"
#include "boot/preload/net_loader_master.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/encodings.h"
#include "core/text/format_text.h"
#include "ui/dialog/system_dialog.h"

namespace InterSource {

std::optional<Bytes> NetLoaderMaster::GetFileByte(const Text& path)
{
    return FileHelper::ReadBytes(path);
}

void NetLoaderMaster::SaveFile(const Text& path, const Bytes& bytes)
{
    FileHelper::WriteBytes(path, bytes);
}

Text NetLoaderMaster::Byte2String(const Bytes& bytes)
{
    return decodeText(bytes);
}

Bytes NetLoaderMaster::String2Byte(const Text& param)
{
    return encodeText(param);
}

bool NetLoaderMaster::FileExists(const Text& path)
{
    return FileHelper::IsFileExists(path);
}

void NetLoaderMaster::DeleteFile(const Text& path)
{
    FileHelper::DeleteFile(path);
}

Text NetLoaderMaster::AddFileHead(const Text& input)
{
    return BrindleEngine::Loader::FileUrl(input);
}

Text NetLoaderMaster::RemoveFileHead(const Text& input)
{
    // The prefix comes from AddFileHead, so the two methods stay in step if the form of file URLs
    // changes. It is removed wherever it occurs in the text, not just at the start.
    return replaceAll(input, AddFileHead(""), "");
}

void NetLoaderMaster::Load(const Text& url, BrindleEngine::WWWEnum kind, int32_t sourceType,
                           const Callback<Value, Value>& callback, bool savefile, bool decode,
                           bool downloadnow, const Value& param)
{
    // The number is cast as it is, so the caller must pass a value that SourceLoderType has.
    AssetsManager::LoadAsset(url, kind, StaticData::SourceLoderType(sourceType), callback, savefile,
                             decode, downloadnow, param);
}

void NetLoaderMaster::ShowError(const Text& desp, const Callback<>& callback)
{
    const auto dialog = systemDialog(Global::GetTip("A_U_G_P_L_10119"), desp,
                                     Global::GetTip("Sure_tip2"), callback);
    dialog->isSystemTip = false;
    showDialog(dialog);
}

}
