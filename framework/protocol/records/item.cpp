/*
 * Keeps an item's count and its new mark in step, and copies items.
 */
#include "protocol/records/item.h"

namespace InterMsg {

int32_t InterItem::show_flags() const
{
    return show_flags_;
}

void InterItem::setShow_flags(int32_t count)
{
    show_flags_ = count;
    // A count of 0 clears the mark again.
    mIsNewGet = count > 0;
}

Ref<InterItem> InterItem::Clone() const
{
    const Ref<InterItem> copy = make<InterItem>(*this);
    copy->mRefineIds = mRefineIds.clone();
    return copy;
}

bool InterTask::IsMainTask(int32_t taskId)
{
    return taskId == mainTask;
}

}
