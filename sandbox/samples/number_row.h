#pragma once

#include "ui/widgets/infinite_scroll.h"

// A row for lists without data: the label on its node shows its index.
class NumberRow : public QuillScrollItemBase {
public:
    void DataConfig(int32_t index) override;
};
