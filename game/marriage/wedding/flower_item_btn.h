#pragma once

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "ui/dialog/tip_param.h"

// One kind of flower that a guest may throw.
class FlowerItemBtnData : public Component {
public:
    void Init(int32_t flower, int32_t mood);  // the item type, and the mood that one brings
    void ItemClick();

    Ref<Node> item_tf;

private:
    bool isHeld() const;
    std::optional<Question> offer() const;
    void give();

    int32_t itemId = 0, qifenValue = 0;
};
