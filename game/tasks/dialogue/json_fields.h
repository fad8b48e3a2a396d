#pragma once

#include "engine/names.h"

// A JSON object in the server's description of a dialogue. Any other value counts as an object
// without members. Numbers may be written as texts.
class JsonFields {
public:
    JsonFields(const Value& json);

    bool has(const char* key) const;
    JsonFields operator[](const char* key) const;
    // The member itself if it is an object, or the objects in its array.
    std::vector<JsonFields> all(const char* key) const;
    Text text(const char* key) const;
    int32_t number(const char* key, int32_t missing = 0) const;  // 0 if the member isn't a number
    int32_t pixels(const char* key, int32_t missing = 0) const;  // a length in pixels, at most 4096
    Vec3 place() const;                                          // the point given by "x" and "y"

private:
    ValueMap members_;
};
