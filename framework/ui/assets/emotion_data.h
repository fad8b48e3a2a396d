#pragma once

#include "engine/names.h"

// One emoticon in the text of a label.
struct EmotionData : Object {
    int32_t start_index = 0, end_index = 0;  // where its code stands in the text
    Text atlas_name, sprite_name;
    float sprite_width = 0;
    int32_t line_index = 0;
    Vec3 pos;
    Ref<Node> go;  // its picture
};
