#pragma once

#include "assets/loader/load_info.h"

namespace BrindleEngine {

// Requests that are served one after the other. Each address stands in it once; further requests
// for it wait beside the queue and share the result.
class LoadInfoQueue : public Object {
public:
    void Enqueue(const Ref<LoadInfo>& info);
    void Insert(const Ref<LoadInfo>& info);  // at the head
    Ref<LoadInfo> Dequeue();
    void Remove(const Ref<LoadInfo>& info);
    int32_t Count() const;
    bool Contains(const Text& url) const;  // queued, or being fetched
    bool IsInMiddleWWW() const;

    void Join(const Ref<LoadInfo>& info);  // for an address that it contains
    List<Ref<LoadInfo>> TakeWaiting(const Text& url);
    void Clear();  // of all requests without ClearStillCallback

    bool IsPausing = false;
    bool IsCancelled = false;  // it was cleared during the present fetch
    Text CurrentWWWUrl;        // empty while nothing is fetched

private:
    Ref<LoadInfo> Find(const Text& url) const;

    List<Ref<LoadInfo>> mQueue;
    Map<Text, List<Ref<LoadInfo>>> RestLoadInfo;  // those who wait, by address
};

}
