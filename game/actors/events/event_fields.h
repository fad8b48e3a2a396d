#pragma once

#include "world/map/current_map.h"
#include "world/map/display_map.h"

// Reads the named values of an event of the world. A missing number is 0.
class EventFields {
public:
    explicit EventFields(const ValueMap& values) : values_(values) {}

    int64_t amount(const char* name) const
    {
        const Value* const value = values_.find(name);
        return value ? value->to<int64_t>() : 0;
    }
    int32_t number(const char* name) const { return int32_t(amount(name)); }
    // Some ids come as signed numbers.
    uint32_t id(const char* name) const { return uint32_t(amount(name)); }
    Text text(const char* name) const { return values_.get(name, "").to<Text>(); }

    Ref<Player3D> model(const char* name) const { return world::model(id(name)); }
    bool isCell(const char* x, const char* y) const
    {
        return DisplayMap::mayBeCell(number(x), number(y));
    }

private:
    const ValueMap& values_;
};
