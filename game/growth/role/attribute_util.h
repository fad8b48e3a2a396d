#pragma once

#include "ui/widgets/selection.h"

// For scripts that list attributes.
class AttributeUtil : public Object {
public:
    static bool hasRingEffect(const Text& flags, int32_t rightPosition);  // 1: the last flag

    static inline const Map<int32_t, int32_t> starLevelDictionary{{5, 7},  {6, 8},  {7, 9},
                                                                  {8, 10}, {9, 11}, {10, 12}};
};

// Flickers on a picture of its own.
class AttributeItemTip : public SelectItemEffect {
public:
    Ref<Sprite> mItemTip;

protected:
    void onCreate() override;
};
