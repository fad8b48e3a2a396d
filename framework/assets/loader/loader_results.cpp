#include "assets/loader/addresses.h"
#include "assets/loader/loader.h"
#include "core/diagnostics/log.h"
#include "core/text/encodings.h"
#include "core/text/md5.h"
#include "engine/assets/bundle.h"
#include "engine/assets/voucher.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/render/graphics.h"

#include <strings.h>

namespace BrindleEngine {

using BQUtil::LoggerHelper2;

static constexpr auto AssetBundleOriginBytes = Bundle::signature;

static bool isBundleKind(const LoadInfo& info)
{
    return info.Type == WWWEnum::ASSETBUNDLE || info.Type == WWWEnum::MAIN_ASSET;
}

static bool hasExpectedDigest(const List<Ref<LoadInfo>>& party, const Bytes& bytes)
{
    Text digest;
    for (const Ref<LoadInfo>& info : party) {
        if (!isMd5(info->ExpectedDigest))
            continue;
        if (digest.empty())
            digest = md5(asText(bytes));
        if (strcasecmp(digest.c_str(), info->ExpectedDigest.c_str()) != 0) {
            LoggerHelper2::Error("!!! wrong digest: " + forLog(info->Url) + " has " + digest +
                                 ", not " + info->ExpectedDigest);
            return false;
        }
    }
    return true;
}

static Value firstAsset(const LoadInfo& info, Bundle& bundle)
{
    const List<Text> names = bundle.names();
    if (names.empty())
        LoggerHelper2::Error("assetBundle " + forLog(info.Url) + " has NO asset");
    const Voucher voucher(info.IsVouchedFor);
    const Ref<Object> asset = names.empty() ? nullptr : bundle.get(names.front());
    if (info.AssetBundleUnloadFalse)
        bundle.unload(true);
    return asset;
}

// Makes the result of a request from the bytes that came. They are saved only after they have
// proved to be what was asked for.
Value Loader::MakeResult(const Party& party, Bytes bytes)
{
    const LoadInfo& info = *party.front();
    const bool isRaw = info.Type == WWWEnum::BYTES || info.Type == WWWEnum::TEXT;
    const bool isSound = hasExpectedDigest(party, bytes) && !Is3GLoadFail(info, bytes);
    if (isSound && isRaw)
        return MakeRawResult(party, std::move(bytes));

    const bool isPicture =
        !isBundleKind(info) && !info.NeedDecode && !info.AssetBundleFromLocalFile;
    Ref<Object> opened;
    if (isSound)
        opened = isPicture ? OpenPicture(party, bytes) : OpenBundle(party, std::move(bytes));
    if (!opened) {
        DropSavedCopy(info.Url);
        return {};
    }
    const Ref<Bundle> bundle = opened.as<Bundle>();
    return bundle && info.Type != WWWEnum::ASSETBUNDLE ? firstAsset(info, *bundle) : Value(opened);
}

Value Loader::MakeRawResult(const Party& party, Bytes bytes)
{
    const LoadInfo& info = *party.front();
    const bool isScrambled = info.NeedDecode && info.Type == WWWEnum::BYTES;
    if (isScrambled && bytes.size() < AssetBundleOriginBytes.size())
        return {};
    SaveFile(party, bytes);
    if (info.Type == WWWEnum::TEXT)
        return decodeText(bytes);
    if (isScrambled)
        DecryptDataNoAlloc(bytes);
    return make<Stream>(std::move(bytes));
}

Ref<Object> Loader::OpenPicture(const Party& party, const Bytes& bytes)
{
    const LoadInfo& info = *party.front();
    const Voucher voucher(info.IsVouchedFor);
    const Ref<Texture> picture = Texture::fromImage(bytes, info.TextureFormat, forLog(info.Url));
    if (picture)
        SaveFile(party, bytes);
    return picture;
}

Ref<Object> Loader::OpenBundle(const Party& party, Bytes bytes)
{
    LoadInfo& info = *party.front();
    const Text name = forLog(info.Url);
    CheckIsDecrypt(info, bytes);
    const bool isPlainFile = info.AssetBundleFromLocalFile;
    const bool isScrambled = info.NeedDecode && !isPlainFile;
    if (isScrambled)
        DecryptDataNoAlloc(bytes);
    if (!Bundle::isWhole(bytes, name)) {
        LoggerHelper2::Error(
            (isScrambled || isPlainFile ? "!!! assetBundle error: " : "www.assetBundle is null! ") +
            name);
        return nullptr;
    }

    // The file is saved as it came, scrambled or not, and before the bundle takes over the bytes.
    if (isScrambled)
        EncryptDataNoAlloc(bytes);
    SaveFile(party, bytes);
    if (isScrambled)
        DecryptDataNoAlloc(bytes);
    return Bundle::read(std::move(bytes), name);
}

void Loader::CheckIsDecrypt(LoadInfo& info, const Bytes& bytes)
{
    if (isBundleKind(info))
        info.NeedDecode = !std::ranges::equal(
            std::span(bytes).first(std::min(bytes.size(), AssetBundleOriginBytes.size())),
            AssetBundleOriginBytes);
}

// Whether the mobile carrier has answered with a page of its own instead of a bundle.
bool Loader::Is3GLoadFail(const LoadInfo& info, const Bytes& bytes)
{
    const bool fails =
        isBundleKind(info) && !IsBytesValid(bytes) && Device::network() == Network::Carrier;
    if (fails)
        LoggerHelper2::Error("!!! no bundle came for " + forLog(info.Url));
    return fails;
}

// Whether the bytes begin with a bundle's signature, plain or scrambled. Scrambling shifts all
// bytes of the signature alike.
bool Loader::IsBytesValid(const Bytes& bytes)
{
    if (bytes.size() < AssetBundleOriginBytes.size())
        return false;
    for (size_t i = 1; i < AssetBundleOriginBytes.size(); ++i)
        if (bytes[i] - AssetBundleOriginBytes[i] != bytes[0] - AssetBundleOriginBytes[0])
            return false;
    return true;
}

// Scrambling lowers the first bytes of a file: the signature by a constant, the others also by
// their position times the scrambled first byte. It is no protection against anybody who wants to
// read the file.
static constexpr size_t scrambledLength = 256;
static constexpr uint8_t scrambleConstant = 43;

static void shift(Bytes& bytes, uint8_t key, int direction)
{
    for (size_t i = std::min(bytes.size(), scrambledLength); i-- > 0;) {
        const size_t amount = scrambleConstant + (i < AssetBundleOriginBytes.size() ? 0 : i * key);
        bytes[i] = uint8_t(bytes[i] + direction * int(amount));
    }
}

void Loader::EncryptDataNoAlloc(Bytes& bytes)
{
    if (!bytes.empty())
        shift(bytes, uint8_t(bytes[0] - scrambleConstant), -1);
}

void Loader::DecryptDataNoAlloc(Bytes& bytes)
{
    if (!bytes.empty())
        shift(bytes, bytes[0], 1);
}

}
