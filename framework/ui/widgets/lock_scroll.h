#pragma once

#include "engine/names.h"

namespace engine {
class ScrollBar;
}

// Gives the thumb of its scroll bar the same size for all contents.
class LockScroll : public Component {
public:
    float mScrollSize = 0.2f;  // the thumb's share of the track
    bool mLockingSize = true;  // false: the thumb keeps the size that it begins with

protected:
    void onStart() override;
    void onFrame() override;

private:
    Ref<ScrollBar> Scroll;
};
