#pragma once

#include "core/global.h"
#include "engine/widgets/widget.h"

struct DBVector2;

// One kind of flower that a guest may throw.
class FlowerItemBtnData : public Component {
public:
    void Init(const DBVector2& flower);  // its item type, and the mood that one brings
    void ItemClick();

    Ref<Node> item_tf;

private:
    void give(int32_t buysIt) const;

    int32_t itemId = 0, qifenValue = 0;
};
