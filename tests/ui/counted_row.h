#pragma once

#include "ui/widgets/infinite_scroll.h"

// A row of a list that remembers which entry it shows. `fills` counts how often any row was filled.
class CountedRow : public QuillScrollItemBase {
public:
    void DataConfig(int32_t index) override
    {
        entry = index;
        ++fills;
    }

    int32_t entry = -1;
    static inline int fills = 0;
};
