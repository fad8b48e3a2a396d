#pragma once

#include "assets/loader/load_info.h"

namespace BrindleEngine {

class LoadInfoQueue;

// Everything that the client fetches or opens comes through here. A category has one queue for
// local files and one for downloads, so no file on the device waits for the network. Features ask
// NetLoadData, which knows where their resources lie.
class Loader : public Component {
public:
    static Ref<Loader> Instance();  // made on first use

    bool Init(const Text& savePath, bool isWebGL);  // only once
    Text SavePath() const;                          // folder of the download cache; ends in "/"
    void SetSavePath(const Text& savePath);
    void SetServerPath(const Text& gp, const Text& gp2);  // addresses of the two resource servers

    // Returns a result that is kept under a tag, and then doesn't call the callback. Otherwise it
    // returns none, and the callback gets the result later. With DownloadNow the callback also gets
    // a kept result, at once.
    Value Load(const Ref<LoadInfo>& info);

    void ClearQueue(int32_t category);
    void ClearAllQueues();
    // A pause drops the download under way.
    void SetQueuePauseState(int32_t category, bool isPause);

    // These forget kept results; the engine frees them when nobody else uses them.
    void ClearManagedByTag(const Text& tag, bool isCleanDontDestroy);
    void ClearAllManaged(bool isCleanDontDestroy);

    // Returns where a download is saved, or an empty text if that would lead out of the cache.
    Text GetLocalPathFromUrl(const Text& url) const;
    static Text FileUrl(const Text& path);

    // Scramble the bytes of a resource, and undo that. Both change the bytes in place.
    static void EncryptDataNoAlloc(Bytes& bytes);
    static void DecryptDataNoAlloc(Bytes& bytes);

private:
    struct ManageInfo : Object {
        Text manageTag;
        Value data;
        WWWEnum type = WWWEnum::BYTES;
        bool dontDestroy = false;
    };
    // Requests that one fetch answers. The settings of the first one count.
    using Party = List<Ref<LoadInfo>>;

    // loader.cpp: from the request to its bytes, and the answer.
    bool IsUrlHandled(LoadInfo& info);
    void ProcessLocalExist(LoadInfo& info);
    Ref<LoadInfoQueue> SpawnTasklet(int32_t key);
    Ref<LoadInfoQueue> QueueOf(const Text& url) const;
    Routine RoutineUpdate(int32_t key);
    size_t ServeAtHand(LoadInfoQueue& queue, const Ref<LoadInfo>& info);
    Routine Download(Ref<LoadInfoQueue> queue, Ref<LoadInfo> info);
    void ProcessImmediateWWW(const Ref<LoadInfo>& info);
    Routine DoProcessImmediateWWW(Ref<LoadInfo> info);
    void Complete(const Party& party, std::optional<Bytes> bytes);
    bool tryAgain(const Party& party);
    Text onOtherServer(const Text& url) const;
    static void InvokeAll(const Party& party, const Value& result);
    void ProcessManagerTag(const LoadInfo& info, const Value& result);
    Ref<ManageInfo> FindManaged(const Text& url) const;

    // loader_results.cpp: from the bytes to the result.
    Value MakeResult(const Party& party, Bytes bytes);
    Value MakeRawResult(const Party& party, Bytes bytes);
    Ref<Object> OpenPicture(const Party& party, const Bytes& bytes);
    Ref<Object> OpenBundle(const Party& party, Bytes bytes);
    static void CheckIsDecrypt(LoadInfo& info, const Bytes& bytes);
    static bool Is3GLoadFail(const LoadInfo& info, const Bytes& bytes);
    static bool IsBytesValid(const Bytes& bytes);

    // download_cache.cpp
    Text UrlToCachePath(const Text& url) const;
    Text LocalUrl(const Text& path) const;
    void SaveFile(const Party& party, const Bytes& bytes);
    void DropSavedCopy(const Text& url);

    static inline Ref<Loader> instance;

    Map<Text, Ref<ManageInfo>> mManageDict;        // kept results by address
    Map<int32_t, Ref<LoadInfoQueue>> mLoadQueues;  // by category; those for downloads by ~category
    Text mSavePath, serverPath, serverPath2;
    bool mIsWebGL = false;
    bool mInitialed = false;
};

}
