#pragma once

#include "ui/widgets/infinite_scroll.h"

// A row that knows its entry, in a list that knows how often it has filled one.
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
