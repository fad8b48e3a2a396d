#pragma once

#include "engine/base/fault.h"

#include <vector>

// A queue that hands out its least item first. Unlike the standard heap, it allows that an item's
// key is lowered in place, and equal items always come out in the same order. Both shape the hero's
// paths.
template<class T, class Less>
class BinaryHeap {
public:
    static constexpr size_t DEFAULT_CAPACITY = 128;

    explicit BinaryHeap(size_t capacity = DEFAULT_CAPACITY) { mItems.reserve(capacity); }

    size_t Count() const { return mItems.size(); }
    void Clear() { mItems.clear(); }

    bool Enqueue(T item)  // returns whether the item is the least now
    {
        size_t at = mItems.size();
        mItems.push_back(item);
        for (; at > 0 && mComparer(item, mItems[(at - 1) / 2]); at = (at - 1) / 2)
            mItems[at] = mItems[(at - 1) / 2];
        mItems[at] = item;
        return at == 0;
    }

    T Dequeue()
    {
        if (mItems.empty())
            throw engine::RangeFault("the heap is empty");
        const T least = mItems.front(), last = mItems.back();
        mItems.pop_back();
        if (!mItems.empty())
            siftDown(last);
        return least;
    }

private:
    void siftDown(T item)
    {
        size_t at = 0;
        for (size_t child = 1; child < mItems.size(); at = child, child = 2 * at + 1) {
            child += child + 1 < mItems.size() && mComparer(mItems[child + 1], mItems[child]);
            if (!mComparer(mItems[child], item))
                break;
            mItems[at] = mItems[child];
        }
        mItems[at] = item;
    }

    std::vector<T> mItems;
    Less mComparer;
};
