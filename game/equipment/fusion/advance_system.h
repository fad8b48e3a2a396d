#pragma once

#include "engine/names.h"

// A step that advances a piece, as a script gives it. There its needs are written "id;count".
struct AdvanceSystem : Object {
    explicit AdvanceSystem(const ValueMap& json);

    int32_t id = 0;
    int32_t need_item_id = 0, need_item_num = 0;
    int32_t need_equip_id = 0, need_equip_num = 0;
    int32_t next_equip_id = 0;
};

// A step that raises the quality of a piece, as a script's data gives it.
struct ImproveSystem : Object {
    explicit ImproveSystem(const ValueMap& json);

    int32_t id = 0;
    int32_t need_item_id = 0, need_item_num = 0;
    int32_t next_equip_id = 0;
};
