#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// One tier of a growth system's suit: how many pieces it needs, and what they give.
class FourSysSuitAttrItemData : public Component {
public:
    // `attr` lists attributes and values, such as "1;500#2;40". Returns the fight power of them.
    int64_t Init(int32_t has_num, int32_t need_num, const Text& attr, int32_t font_size,
                 const Text& default_color);

    Ref<Label> num_lbl, attr_lbl;
};
