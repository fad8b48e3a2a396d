#pragma once

#include "engine/names.h"

// A step of advancing, as a script's data gives it; what it needs is written "id;count".
struct AdvanceSystem : Object {
    explicit AdvanceSystem(const ValueMap& json);

    int32_t id = 0;
    int32_t need_item_id = 0, need_item_num = 0;
    int32_t need_equip_id = 0, need_equip_num = 0;
    int32_t next_equip_id = 0;
};

// One of rising in quality.
struct ImproveSystem : Object {
    explicit ImproveSystem(const ValueMap& json);

    int32_t id = 0;
    int32_t need_item_id = 0, need_item_num = 0;
    int32_t next_equip_id = 0;
};
