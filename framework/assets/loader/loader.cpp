/*
 * Takes requests from Load to their callbacks. Load first looks for a saved copy or a kept result,
 * then puts the request into a queue by category, or starts it at once with DownloadNow. Each
 * queue has a routine that serves it in order, from memory, a file or the network. All fetched
 * bytes end in Complete, which has them opened, sends failed downloads back through Load while
 * tries are left, and otherwise calls back and keeps tagged results.
 */
#include "assets/loader/loader.h"

#include "assets/loader/addresses.h"
#include "assets/loader/load_info_queue.h"
#include "core/diagnostics/log.h"
#include "core/engine_root.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/md5.h"
#include "engine/base/files.h"

namespace BrindleEngine {

using BQUtil::LoggerHelper2;

// In one frame a queue reads local files until it has bytesPerFrame of them. Each file counts as
// leastWeight at least, which also ends a frame in which a failed load is requested again and
// again.
static constexpr size_t bytesPerFrame = 2 << 20, leastWeight = 64 << 10;

Ref<Loader> Loader::Instance()
{
    if (!instance) {
        Engine& root = Engine::Instance();
        if (!root.IsInitialed())
            root.Init();
        instance = root.GetSceneNode()->add<Loader>();
    }
    return instance;
}

bool Loader::Init(const Text& savePath, bool isWebGL)
{
    if (mInitialed) {
        LoggerHelper2::Error("!!! Loader Init can Only be called once");
        return false;
    }
    SetSavePath(savePath);
    mIsWebGL = isWebGL;
    mInitialed = true;
    return true;
}

Value Loader::Load(const Ref<LoadInfo>& info)
{
    // Negative numbers are the keys of the download queues, such as ~3 = -4 for category 3, so a
    // caller may not pass one.
    if (!mInitialed || info->Category < 0) {
        LoggerHelper2::Error(mInitialed ? "!!! Category must >= 0"
                                        : "!!! Loader Init is Not be called");
        return {};
    }
    info->Url = withSingleSlashes(info->Url);
    // An address that is already queued keeps its form and its queue, so that the request can join
    // there. Otherwise a saved copy may replace the address, which has to happen before
    // DownloadNow is handled.
    if (!info->ForceLoadOriginURL && !IsUrlHandled(*info))
        ProcessLocalExist(*info);
    if (info->DownloadNow) {
        ProcessImmediateWWW(info);
        return {};
    }

    const Ref<LoadInfoQueue> queue = SpawnTasklet(info->Category);
    if (const Ref<ManageInfo> kept = FindManaged(info->Url))
        return kept->data;
    // The address may also be under way in another category. Joining there avoids a second fetch,
    // but the request then follows that queue's pauses and clearing.
    if (const Ref<LoadInfoQueue> holder = queue->Contains(info->Url) ? queue : QueueOf(info->Url))
        holder->Join(info);
    else if (info->InsertQueue)
        queue->Insert(info);
    else
        queue->Enqueue(info);
    return {};
}

// If the address is already in one of its category's two queues, the request moves to that queue.
bool Loader::IsUrlHandled(LoadInfo& info)
{
    for (const int32_t key : {info.Category, ~info.Category})
        if (const Ref<LoadInfoQueue> queue = mLoadQueues.get(key);
            queue && queue->Contains(info.Url)) {
            info.Category = key;
            return true;
        }
    return false;
}

void Loader::ProcessLocalExist(LoadInfo& info)
{
    if (!isWebAddress(info.Url))
        return;
    const Text path = info.TakesSavedCopy ? UrlToCachePath(info.Url) : "";
    if (FileHelper::IsFileExists(path)) {
        // From here on this is a request for a local file. It stays in the local queue, and there
        // is nothing left to save.
        info.Url = LocalUrl(path);
        info.IsSaveFile = false;
    } else if (info.IsChangeCategory)
        info.Category = ~info.Category;
}

Ref<LoadInfoQueue> Loader::SpawnTasklet(int32_t key)
{
    if (!mLoadQueues.has(key)) {
        mLoadQueues.add(key, make<LoadInfoQueue>());
        // The queue must be in the map before the routine starts, because the routine looks it up
        // and ends if it finds none.
        startRoutine(RoutineUpdate(key));
    }
    return mLoadQueues.at(key);
}

Ref<LoadInfoQueue> Loader::QueueOf(const Text& url) const
{
    for (const auto& entry : mLoadQueues)
        if (entry.value->Contains(url))
            return entry.value;
    return nullptr;
}

Routine Loader::RoutineUpdate(int32_t key)
{
    const Ref<LoadInfoQueue> queue = mLoadQueues.get(key);
    if (!queue) {
        LoggerHelper2::Error("!!! RoutineUpdate Error category = " + std::to_string(key));
        co_return;
    }
    for (;;) {
        // Waiting first means that a new queue serves nothing before the next frame, so Load
        // returns before the callback comes.
        co_await nextFrame();
        // The budget is 2,097,152 bytes and the least weight 65,536, so a frame serves at most 32
        // small files. A file of 3 MiB is still read whole and then ends the frame.
        for (size_t work = 0; work < bytesPerFrame && queue->Count() > 0 && !queue->IsPausing;) {
            const Ref<LoadInfo> info = queue->Dequeue();
            // The kept results are asked again here, since an earlier request may have brought
            // this one while it was queued.
            if (isWebAddress(info->Url) && !info->AssetBundleFromLocalFile &&
                !FindManaged(info->Url))
                co_await Download(queue, info);
            else
                work += std::max(ServeAtHand(*queue, info), leastWeight);
        }
    }
}

static List<Ref<LoadInfo>> partyOf(const Ref<LoadInfo>& info, LoadInfoQueue& queue)
{
    // This also removes the waiting requests from the queue, so it may be called only once per
    // answer. The served request goes first, because its settings count for all.
    const List<Ref<LoadInfo>> party = queue.TakeWaiting(info->Url);
    party.insert(0, info);
    return party;
}

static std::optional<Bytes> readLocal(const Text& url)
{
    std::optional<Bytes> bytes = readFile(localPath(url));
    if (!bytes)
        LoggerHelper::Warning("can't read " + forLog(url), {}, false);
    return bytes;
}

// Answers a request from memory or from a file. Returns the number of bytes read.
size_t Loader::ServeAtHand(LoadInfoQueue& queue, const Ref<LoadInfo>& info)
{
    if (const Ref<ManageInfo> kept = FindManaged(info->Url)) {
        if (kept->type == info->Type)
            InvokeAll(partyOf(info, queue), kept->data);
        return 0;
    }
    const bool isNoBundle = info->Type == WWWEnum::BYTES || info->Type == WWWEnum::TEXT;
    // A plain bundle file can't be delivered as bytes or text. Such a request isn't read and gets
    // none.
    std::optional<Bytes> bytes =
        info->AssetBundleFromLocalFile && isNoBundle ? std::nullopt : readLocal(info->Url);
    // The size has to be taken before the bytes are moved away.
    const size_t size = bytes ? bytes->size() : 0;
    Complete(partyOf(info, queue), std::move(bytes));
    return size;
}

// A file with a known digest may be redirected to an unencrypted address, since the digest shows
// that it is the right one.
static Ref<WebRequest> send(const LoadInfo& info)
{
    return info.Form ? WebRequest::post(info.Url, *info.Form)
                     : WebRequest::get(info.Url, {.staysEncrypted = !isMd5(info.ExpectedDigest)});
}

static std::optional<Bytes> received(WebRequest& transfer, const List<Ref<LoadInfo>>& party)
{
    // The whole party hears of the redirection, even if the transfer then turns out to have
    // failed.
    if (transfer.isRedirected())
        for (const Ref<LoadInfo>& info : party)
            info->Redirected();
    if (transfer.error().empty())
        return transfer.takeBytes();
    LoggerHelper::Warning("can't load " + forLog(party.front()->Url) + ": " + transfer.error(), {},
                          false);
    return std::nullopt;
}

Routine Loader::Download(Ref<LoadInfoQueue> queue, Ref<LoadInfo> info)
{
    // This resets what a Clear during an earlier download left behind.
    queue->IsCancelled = false;
    queue->CurrentWWWUrl = info->Url;
    const Ref<WebRequest> transfer = send(*info);
    // The transfer is polled every frame instead of awaited, so that a pause can end the wait.
    while (!transfer->done() && !queue->IsPausing)
        co_await nextFrame();
    // This must happen before Complete. A callback or a new try may load the same address again,
    // and it would otherwise join a fetch that is already over and wait for nothing.
    queue->CurrentWWWUrl.clear();
    if (queue->IsPausing)
        co_return;

    const Party party = partyOf(info, *queue);
    // Clear has already sorted out the waiting requests, so only the fetched one is checked here.
    // Requests that stayed or joined after the clearing still get the result.
    if (queue->IsCancelled && !info->ClearStillCallback)
        party.removeAt(0);
    if (!party.empty())
        Complete(party, received(*transfer, party));
}

void Loader::ProcessImmediateWWW(const Ref<LoadInfo>& info)
{
    const Ref<ManageInfo> kept = FindManaged(info->Url);
    if (!kept)
        startRoutine(DoProcessImmediateWWW(info));
    else if (kept->type == info->Type)
        InvokeAll({info}, kept->data);
}

Routine Loader::DoProcessImmediateWWW(Ref<LoadInfo> info)
{
    // With this off, a bundle goes the common way, where scrambled data is recognised and undone.
    info->AssetBundleFromLocalFile = false;
    if (isWebAddress(info->Url)) {
        const Ref<WebRequest> transfer = send(*info);
        co_await request(transfer);
        Complete({info}, received(*transfer, {info}));
    } else {
        // A file could be read at once, but the callback is not to come while the caller is still
        // inside Load.
        co_await nextFrame();
        Complete({info}, readLocal(info->Url));
    }
}

void Loader::Complete(const Party& party, std::optional<Bytes> bytes)
{
    Value result;
    if (bytes)
        guard("the opening of a resource", [&] { result = MakeResult(party, std::move(*bytes)); });
    // Bytes that didn't come and bytes that couldn't be opened are treated alike. While a new try
    // is under way nobody is called back.
    if (!result && tryAgain(party))
        return;
    InvokeAll(party, result);
    ProcessManagerTag(*party.front(), result);
}

bool Loader::tryAgain(const Party& party)
{
    // This is a copy, because the loop overwrites the first request's address and the others still
    // need the old one.
    const Text url = party.front()->Url;
    // The first request's count holds for the party. With TriesLeft 2 the next tries carry 1 and
    // 0, so there are three downloads at most; with 0 there is no second one.
    const int32_t left = party.front()->TriesLeft - 1;
    if (left < 0 || !isWebAddress(url))
        return false;
    for (const Ref<LoadInfo>& info : party) {
        info->Url = onOtherServer(url);
        info->TriesLeft = left;
        // Load refuses negative categories, so -3 goes back to 2 first. Load then picks the queue
        // anew.
        if (info->Category < 0)  // a negative category is the queue for downloads
            info->Category = ~info->Category;
        Load(info);
    }
    return true;
}

Text Loader::onOtherServer(const Text& url) const
{
    // With only one server known, the new try goes to the same address.
    if (serverPath.empty() || serverPath2.empty())
        return url;
    // With servers A and B, "A/x" becomes "B/x" and on the next try "A/x" again. An address on
    // neither stays as it is.
    return url.starts_with(serverPath2) ? serverPath + url.substr(serverPath2.size())
                                        : replaceAll(url, serverPath, serverPath2);
}

static bool isDestroyed(const Value& value)
{
    // Such a value still counts as a reference but no longer yields an object. InvokeAll then
    // leaves out the callback, and FindManaged treats the kept result as missing.
    return value.kind() == Kind::Reference && !value.is<Ref<Object>>();
}

void Loader::InvokeAll(const Party& party, const Value& result)
{
    // The try block is inside the loop, so an exception in one callback doesn't keep the result
    // from the others.
    for (const Ref<LoadInfo>& info : party)
        try {
            if (!isDestroyed(info->Param))
                info->Callback(result, info->Param);
        } catch (const std::exception& problem) {
            LoggerHelper2::Error(Text("!!! InvokeCallback ") + problem.what());
        }
}

// Keeps the result of a request that has a tag. A saved download is kept under the address of its
// file, because later requests will ask for that.
void Loader::ProcessManagerTag(const LoadInfo& info, const Value& result)
{
    // Failures aren't kept, so a later request tries again.
    if (info.ManageTag.empty() || !result)
        return;
    const auto kept = make<ManageInfo>();
    kept->manageTag = info.ManageTag;
    kept->data = result;
    kept->type = info.Type;
    kept->dontDestroy = info.DontDestroy;
    const Text file = info.IsSaveFile && isWebAddress(info.Url) ? UrlToCachePath(info.Url) : "";
    mManageDict.set(withoutLastQuery(file.empty() ? info.Url : LocalUrl(file)), kept);
}

Ref<Loader::ManageInfo> Loader::FindManaged(const Text& url) const
{
    const Ref<ManageInfo> kept = mManageDict.get(url);
    return kept && !isDestroyed(kept->data) ? kept : nullptr;
}

void Loader::ClearQueue(int32_t category)
{
    // Callers give the plain category, and both its queues are meant: 3 stands for 3 and -4.
    for (const int32_t key : {category, ~category})
        if (const Ref<LoadInfoQueue> queue = mLoadQueues.get(key))
            queue->Clear();
}

void Loader::ClearAllQueues()
{
    for (const auto& entry : mLoadQueues)
        entry.value->Clear();
}

void Loader::SetQueuePauseState(int32_t category, bool isPause)
{
    for (const int32_t key : {category, ~category})
        if (const Ref<LoadInfoQueue> queue = mLoadQueues.get(key))
            queue->IsPausing = isPause;
}

void Loader::ClearManagedByTag(const Text& tag, bool isCleanDontDestroy)
{
    // The loop runs over a clone, because it removes entries from the map itself.
    for (const auto& entry : mManageDict.clone())
        if (entry.value->manageTag == tag && (isCleanDontDestroy || !entry.value->dontDestroy))
            mManageDict.remove(entry.key);
}

void Loader::ClearAllManaged(bool isCleanDontDestroy)
{
    for (const auto& entry : mManageDict.clone())
        if (isCleanDontDestroy || !entry.value->dontDestroy)
            mManageDict.remove(entry.key);
}

}
