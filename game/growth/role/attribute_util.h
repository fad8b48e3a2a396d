#pragma once

#include "ui/widgets/selection.h"

// Helpers for scripts that list attributes. The client itself doesn't use them.
class AttributeUtil : public Object {
public:
    // Counts the flags from the end: rightPosition 1 is the last one.
    static bool hasRingEffect(const Text& flags, int32_t rightPosition);

    static inline const Map<int32_t, int32_t> starLevelDictionary{{5, 7},  {6, 8},  {7, 9},
                                                                  {8, 10}, {9, 11}, {10, 12}};
};

// A flickering frame like SelectItemEffect, but the layout names its picture mItemTip.
class AttributeItemTip : public SelectItemEffect {
public:
    Ref<Sprite> mItemTip;

protected:
    void onCreate() override;
};
