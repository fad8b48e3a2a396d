#pragma once

#include "assets/loader/load_info.h"

namespace BrindleEngine {

// Requests that are served one after the other. Each address is in the queue once; further requests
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

    void Join(const Ref<LoadInfo>& info);  // adds a request for an address that the queue contains
    List<Ref<LoadInfo>> TakeWaiting(const Text& url);
    void Clear();  // drops all requests without ClearStillCallback

    bool IsPausing = false;
    bool IsCancelled = false;  // the queue was cleared during the present fetch
    Text CurrentWWWUrl;        // the address that is being fetched, if any

private:
    Ref<LoadInfo> Find(const Text& url) const;

    List<Ref<LoadInfo>> mQueue;
    Map<Text, List<Ref<LoadInfo>>> RestLoadInfo;  // the requests that share a result, by address
};

}
