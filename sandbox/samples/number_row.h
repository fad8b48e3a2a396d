#pragma once

#include "ui/widgets/infinite_scroll.h"

// A row for lists without data. Its label shows the row's index.
class NumberRow : public QuillScrollItemBase {
public:
    void DataConfig(int32_t index) override;
};
