/*
 * Keeps the order in which requests are served, and beside it those that wait for an address
 * already on its way. The loader calls Join for an address that the queue contains, and otherwise
 * Enqueue or Insert; later it takes a request with Dequeue and its sharers with TakeWaiting. It
 * sets CurrentWWWUrl during a download, so a request that has left the queue still counts as
 * contained.
 */
#include "assets/loader/load_info_queue.h"

namespace BrindleEngine {

void LoadInfoQueue::Enqueue(const Ref<LoadInfo>& info)
{
    mQueue.add(info);
}

void LoadInfoQueue::Insert(const Ref<LoadInfo>& info)
{
    mQueue.insert(0, info);
}

Ref<LoadInfo> LoadInfoQueue::Dequeue()
{
    // There is no check for an empty queue, so callers must see a Count above 0 first.
    const Ref<LoadInfo> head = mQueue.front();
    mQueue.removeAt(0);
    return head;
}

void LoadInfoQueue::Remove(const Ref<LoadInfo>& info)
{
    mQueue.remove(info);
}

int32_t LoadInfoQueue::Count() const
{
    return mQueue.size();
}

bool LoadInfoQueue::Contains(const Text& url) const
{
    // Between downloads CurrentWWWUrl is empty, and an empty address would match it.
    return !url.empty() && (url == CurrentWWWUrl || Find(url));
}

bool LoadInfoQueue::IsInMiddleWWW() const
{
    return !CurrentWWWUrl.empty();
}

Ref<LoadInfo> LoadInfoQueue::Find(const Text& url) const
{
    for (const Ref<LoadInfo>& queued : mQueue.view())
        if (queued->Url == url)
            return queued;
    return nullptr;
}

static void shareKeeping(const LoadInfo& from, LoadInfo& to)
{
    // Keeping is only ever switched on, and an empty tag doesn't erase an earlier one.
    to.DontDestroy |= from.DontDestroy;
    if (!from.ManageTag.empty())
        to.ManageTag = from.ManageTag;
}

void LoadInfoQueue::Join(const Ref<LoadInfo>& info)
{
    if (const Ref<LoadInfo> queued = Find(info->Url); queued && info->InsertQueue) {
        shareKeeping(*info, *queued);
        Remove(queued);
        Insert(queued);
    }
    const List<Ref<LoadInfo>> waiting = RestLoadInfo[info->Url];
    for (const Ref<LoadInfo>& earlier : waiting)
        shareKeeping(*info, *earlier);
    waiting.add(info);
}

List<Ref<LoadInfo>> LoadInfoQueue::TakeWaiting(const Text& url)
{
    const List<Ref<LoadInfo>> waiting = RestLoadInfo.get(url);
    RestLoadInfo.remove(url);
    return waiting;
}

void LoadInfoQueue::Clear()
{
    const auto isDropped = [](const Ref<LoadInfo>& info) { return !info->ClearStillCallback; };
    // The request being fetched is no longer in mQueue, so Download reads this flag at its end to
    // drop it.
    IsCancelled = IsInMiddleWWW();
    mQueue.removeIf(isDropped);
    mQueue.reverse();

    // Requests that remain may have waited for one that is gone. The first of them takes its place
    // in the queue.
    for (const auto& entry : RestLoadInfo) {
        const List<Ref<LoadInfo>>& waiting = entry.value;
        waiting.removeIf(isDropped);
        // If the address is still being fetched, the remaining requests stay here and share that
        // result.
        if (!waiting.empty() && !Contains(entry.key)) {
            Enqueue(waiting.front());
            waiting.removeAt(0);
        }
    }
}

}
