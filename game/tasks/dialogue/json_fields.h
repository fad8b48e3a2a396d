#pragma once

#include "engine/names.h"

// An object in what the server wrote for a dialogue. Whatever is none has no members, and every
// member is read by its text.
class JsonFields {
public:
    JsonFields(const Value& json);

    bool has(const char* key) const;
    JsonFields operator[](const char* key) const;
    std::vector<JsonFields> all(const char* key) const;  // its one object, or those of its array
    Text text(const char* key) const;
    int32_t number(const char* key, int32_t missing = 0) const;  // 0 for what is no number
    int32_t pixels(const char* key, int32_t missing = 0) const;  // a length that a screen can show
    Vec3 place() const;                                          // "x" and "y"

private:
    ValueMap members_;
};
