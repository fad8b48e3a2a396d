/*
 * Sets the bar's size again in each frame unless mLockingSize is false.
 */
#include "ui/widgets/lock_scroll.h"

#include "engine/widgets/controls.h"

void LockScroll::onStart()
{
    Scroll = node()->component<ScrollBar>();
}

void LockScroll::onFrame()
{
    if (mLockingSize)
        Scroll->setBarSize(mScrollSize);
    Scroll->Bram_IsChange = true;
}
